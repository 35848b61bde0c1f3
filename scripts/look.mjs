/**
 * `npm run look -- ios /in/en/p/110011`: saves a screenshot of a page as a phone shows it, and prints the errors that
 * occurred there. Width, height and font scale may follow, for example `360 640 1.5`.
 */
import path from 'node:path';
import { findChromium } from './chromium.mjs';
import { buildForSimulatedPhone, exitWithError, getConcept, installPackages, root } from './project.mjs';

const concept = getConcept();
const [platform, page, width, height, fontScale] = process.argv.slice(2);
if (platform !== 'android' && platform !== 'ios')
  exitWithError('Name a platform, "android" or "ios", and a page: npm run look -- ios /in/en/p/110011');

installPackages();
process.env.CHROME_PATH = findChromium();
await buildForSimulatedPhone(concept, platform);
const { require: load } = await import('tsx/cjs/api');
const { closeAll } = load('../e2e/browser.ts', import.meta.url);
const { withPhone } = load('../e2e/phone/phone.ts', import.meta.url);
const sizes = Object.entries({ width, height, fontScale }).filter(([, value]) => value);
const options = Object.fromEntries(sizes.map(([name, value]) => [name, Number(value)]));
const file = path.join(root, '.build', `${concept}-${platform}.png`);
await withPhone({ platform, concept, path: page, ...options }, async (phone) => {
  // Waits until the splash screen has gone and the images have loaded.
  await phone.page.waitForTimeout(5000);
  await phone.page.screenshot({ path: file });
  console.log(file);
}).catch(({ message }) => console.log(message));
await closeAll();
