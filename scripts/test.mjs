/**
 * `npm test`: every check, every test, and a shopper's journeys in a real browser. `npm test -- <path>` runs only the
 * tests in that file or folder. Options for Jest may follow, such as `--watch`.
 */
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { check } from './check.mjs';
import { findChromium } from './chromium.mjs';
import {
  BROWSER_ENV,
  buildForBrowser,
  buildForSimulatedPhone,
  CONCEPTS,
  getToolScript,
  installPackages,
  root,
  runScript,
  toolEnv,
} from './project.mjs';

installPackages();

/** Runs Jest, prints its output and resolves with the test counts. A suite that can't run counts as one failure. */
async function runJest(project, env = {}, args = []) {
  const report = path.join(root, '.build', `${project}.json`);
  rmSync(report, { force: true });
  mkdirSync(path.dirname(report), { recursive: true });
  const isWatching = args.some((arg) => arg.startsWith('--watch'));
  const { output } = await runScript(
    getToolScript('jest'),
    [...args, '--selectProjects', project, '--json', `--outputFile=${report}`, '--silent'],
    {
      // The tests expect the first shop. In watch mode, Jest ignores the keyboard if CI is set.
      env: {
        ...toolEnv,
        ...BROWSER_ENV,
        BUILD_CONCEPT: CONCEPTS[0],
        ...(isWatching && { CI: undefined }),
        ...env,
      },
      show: isWatching,
    },
  );
  console.log(output.replace(/^\{"num.*\n?/m, ''));
  try {
    const { numPassedTests, numFailedTests, numRuntimeErrorTestSuites } = JSON.parse(readFileSync(report));
    return { passed: numPassedTests, failed: numFailedTests + numRuntimeErrorTestSuites };
  } catch {
    return { passed: 0, failed: 1 };
  }
}

/** Makes an existing path relative to the project. npm runs this in the project's root, not where it was typed. */
function toProjectPath(arg) {
  const file = path.resolve(process.env.INIT_CWD ?? '', arg);
  const projectPath = existsSync(file) ? path.relative(root, file) : arg;
  return path.normalize(projectPath).replaceAll(path.sep, '/');
}

const args = process.argv.slice(2).map(toProjectPath);
const isRequested = (pattern) => !args.length || args.some((arg) => pattern.test(arg));

/** Journeys use the first shop, and any other shop that their file mentions. */
const isShopNeeded = (concept, index) =>
  index === 0 ||
  !args.length ||
  args.some((arg) => !arg.endsWith('.ts') || readFileSync(path.join(root, arg), 'utf8').includes(concept));

async function buildApps() {
  const concepts = isRequested(/^e2e(?!\/phone)/) ? CONCEPTS.filter(isShopNeeded) : [];
  const platforms = isRequested(/^e2e(\/?$|\/phone)/) ? ['android', 'ios'] : [];
  for (const concept of concepts) await buildForBrowser(concept);
  for (const platform of platforms) await buildForSimulatedPhone('auralis', platform);
}

const needsBrowser = isRequested(/^e2e/);
const browserEnv = needsBrowser ? { CHROME_PATH: findChromium() } : {};
const building = buildApps();
if (args.length) {
  await building;
  const { failed } = await runJest(needsBrowser ? 'journeys' : 'app', browserEnv, args);
  process.exit(failed ? 1 : 0);
}

const results = [
  await check(),
  await runJest('app'),
  await building.then(() => runJest('journeys', browserEnv)),
];
const sum = (key) => results.reduce((total, counts) => total + counts[key], 0);
console.log(`${sum('passed')} passed, ${sum('failed')} failed`);
process.exit(sum('failed') ? 1 : 0);
