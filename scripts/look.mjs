/**
 * `npm run look -- ios /in/en/p/110011`: saves a screenshot of a page as a phone shows it, and prints the errors that
 * occurred there. The phone's width, height and font scale may follow, for example `360 640 1.5`.
 */
import path from 'node:path';
import { findOrInstallChromium } from './chromium.mjs';
import { buildForSimulatedPhone, exitWithError, getConcept, installPackages, root } from './project.mjs';

const concept = getConcept();
const [platform, page, width, height, fontScale] = process.argv.slice(2);
if (platform !== 'android' && platform !== 'ios')
  exitWithError('Name a platform, "android" or "ios", and a page: npm run look -- ios /in/en/p/110011');

installPackages();
process.env.CHROME_PATH = findOrInstallChromium();
await buildForSimulatedPhone(concept, platform);
const { require: requireTypeScript } = await import('tsx/cjs/api');
const { stopBrowserAndSandbox } = requireTypeScript('../e2e/browser.ts', import.meta.url);
const { withPhone } = requireTypeScript('../e2e/phone/phone.ts', import.meta.url);
const givenSizes = Object.entries({ width, height, fontScale }).filter(([, size]) => size);
const sizes = Object.fromEntries(givenSizes.map(([name, size]) => [name, Number(size)]));
const file = path.join(root, '.build', `${concept}-${platform}.png`);
await withPhone({ platform, concept, path: page, ...sizes }, async (phone) => {
  // Waits until the splash screen has gone and the images have loaded.
  await phone.page.waitForTimeout(5000);
  await phone.page.screenshot({ path: file });
  console.log(file);
}).catch(({ message }) => console.log(message));
await stopBrowserAndSandbox();
