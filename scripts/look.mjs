/**
 * `npm run look -- ios /in/en/p/110011`: a picture of a page as a phone shows it, and what goes wrong there. A width, a
 * height and how much larger letters are may follow.
 */
import path from 'node:path';
import { findChromium } from './chromium.mjs';
import { buildForStandIn, chosenConcept, install, root, stop } from './project.mjs';

const concept = chosenConcept();
const [platform, page, width, height, fontScale] = process.argv.slice(2);
if (platform !== 'android' && platform !== 'ios') stop('Which phone? npm run look -- ios /in/en/p/110011');

install();
process.env.CHROME_PATH = findChromium();
await buildForStandIn(concept, platform);
const { require: load } = await import('tsx/cjs/api');
const { closeAll } = load('../e2e/browser.ts', import.meta.url);
const { withPhone } = load('../e2e/phone/phone.ts', import.meta.url);
const sizes = Object.entries({ width, height, fontScale }).filter(([, value]) => value);
const choice = Object.fromEntries(sizes.map(([name, value]) => [name, Number(value)]));
const file = path.join(root, '.build', `${concept}-${platform}.png`);
await withPhone({ platform, concept, path: page, ...choice }, async (phone) => {
  // Long enough for the splash and the pictures.
  await phone.page.waitForTimeout(5000);
  await phone.page.screenshot({ path: file });
  console.log(file);
}).catch(({ message }) => console.log(message));
await closeAll();
