/** `npm test`: every check, every test, and a shopper's journeys in a real browser. `npm test -- <path>` runs just that. */
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { check } from './check.mjs';
import { findChromium } from './chromium.mjs';
import { bin, buildForBrowser, buildForStandIn, CONCEPTS, install, quietly, root, run } from './project.mjs';

install();
const chromium = findChromium();

/** Shows a Jest run and resolves with its counts; a suite that could not run counts as one failure. */
async function jest(project, env = {}, paths = []) {
  const report = path.join(root, '.build', `${project}.json`);
  rmSync(report, { force: true });
  mkdirSync(path.dirname(report), { recursive: true });
  const { output } = await run(
    bin('jest'),
    [...paths, '--selectProjects', project, '--json', `--outputFile=${report}`, '--silent'],
    { env: { ...quietly, ...env } },
  );
  console.log(output.replace(/^\{"num.*\n?/m, ''));
  try {
    const { numPassedTests, numFailedTests, numRuntimeErrorTestSuites } = JSON.parse(readFileSync(report));
    return { passed: numPassedTests, failed: numFailedTests + numRuntimeErrorTestSuites };
  } catch {
    return { passed: 0, failed: 1 };
  }
}

async function buildShops() {
  for (const concept of CONCEPTS) await buildForBrowser(concept);
  for (const platform of ['android', 'ios']) await buildForStandIn('auralis', platform);
}

const paths = process.argv.slice(2);
if (paths.length) {
  const areJourneys = paths.some((place) => place.startsWith('e2e'));
  if (areJourneys) await buildShops();
  const { failed } = await jest(areJourneys ? 'journeys' : 'app', { CHROME_PATH: chromium }, paths);
  process.exit(failed ? 1 : 0);
}

const building = buildShops();
const results = [
  await check(),
  await jest('app'),
  await building.then(() => jest('journeys', { CHROME_PATH: chromium })),
];
const total = (what) => results.reduce((sum, counts) => sum + counts[what], 0);
console.log(`${total('passed')} passed, ${total('failed')} failed`);
process.exit(total('failed') ? 1 : 0);
