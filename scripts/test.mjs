/** `npm test`: every check, every test, and a shopper's journeys in a real browser. `npm test -- <path>` runs just that. */
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { check } from './check.mjs';
import { findChromium } from './chromium.mjs';
import { bin, buildForBrowser, buildForStandIn, CONCEPTS, install, quietly, root, run } from './project.mjs';

install();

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

const paths = process.argv.slice(2).map((one) => path.normalize(one).replaceAll(path.sep, '/'));
const isAskedFor = (place) => !paths.length || paths.some((one) => place.test(one));

/** Journeys take place in the first shop, and in those that their files name. */
const isVisited = (concept, at) =>
  at === 0 ||
  !paths.length ||
  paths.some((one) => !one.endsWith('.ts') || readFileSync(path.join(root, one), 'utf8').includes(concept));

async function build() {
  const shops = isAskedFor(/^e2e(?!\/phone)/) ? CONCEPTS.filter(isVisited) : [];
  const phones = isAskedFor(/^e2e(\/?$|\/phone)/) ? ['android', 'ios'] : [];
  for (const concept of shops) await buildForBrowser(concept);
  for (const platform of phones) await buildForStandIn('auralis', platform);
}

const areJourneys = isAskedFor(/^e2e/);
const browser = areJourneys ? { CHROME_PATH: findChromium() } : {};
const building = build();
if (paths.length) {
  await building;
  const { failed } = await jest(areJourneys ? 'journeys' : 'app', browser, paths);
  process.exit(failed ? 1 : 0);
}

const results = [await check(), await jest('app'), await building.then(() => jest('journeys', browser))];
const total = (what) => results.reduce((sum, counts) => sum + counts[what], 0);
console.log(`${total('passed')} passed, ${total('failed')} failed`);
process.exit(total('failed') ? 1 : 0);
