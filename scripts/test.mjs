/**
 * `npm test`: every check, every test, and a shopper's journeys in a real browser. `npm test -- <path>` runs only the
 * tests in that file or folder. Options for Jest may follow, such as `--watch`.
 */
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { runChecks } from './check.mjs';
import { findOrInstallChromium } from './chromium.mjs';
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
  const resultFile = path.join(root, '.build', `${project}.json`);
  rmSync(resultFile, { force: true });
  mkdirSync(path.dirname(resultFile), { recursive: true });
  const isWatching = args.some((arg) => arg.startsWith('--watch'));
  const { output } = await runScript(
    getToolScript('jest'),
    [...args, '--selectProjects', project, '--json', `--outputFile=${resultFile}`, '--silent'],
    {
      env: {
        ...toolEnv,
        ...BROWSER_ENV,
        // The tests expect the first shop.
        BUILD_CONCEPT: CONCEPTS[0],
        // If CI is set, Jest ignores the keyboard in watch mode.
        ...(isWatching && { CI: undefined }),
        ...env,
      },
      printsOutput: isWatching,
    },
  );
  const outputWithoutJson = output.replace(/^\{"num.*\n?/m, '');
  console.log(outputWithoutJson);
  try {
    const { numPassedTests, numFailedTests, numRuntimeErrorTestSuites } = JSON.parse(
      readFileSync(resultFile),
    );
    return { passed: numPassedTests, failed: numFailedTests + numRuntimeErrorTestSuites };
  } catch {
    return { passed: 0, failed: 1 };
  }
}

/**
 * Makes the path of a test relative to the project, and leaves other arguments as they are. npm runs this script in the
 * project's root, even if the command was typed in another folder.
 */
function toProjectPath(arg) {
  const file = path.resolve(process.env.INIT_CWD ?? '', arg);
  const projectPath = existsSync(file) ? path.relative(root, file) : arg;
  return path.normalize(projectPath).replaceAll(path.sep, '/');
}

/** Paths of the tests to run, and options for Jest. Without any, all tests run. */
const args = process.argv.slice(2).map(toProjectPath);
const areTestsRequested = (pathPattern) => !args.length || args.some((arg) => pathPattern.test(arg));

/** Returns whether the requested journeys may use a shop. All use the first one, and some files mention others. */
function isUsedByJourneys(concept) {
  if (!args.length || concept === CONCEPTS[0]) return true;
  return args.some((arg) => {
    const isSingleFile = arg.endsWith('.ts');
    return !isSingleFile || readFileSync(path.join(root, arg), 'utf8').includes(concept);
  });
}

/** The journeys on simulated phones only use this shop. */
const PHONE_JOURNEY_CONCEPT = 'auralis';

/** Builds the apps that the requested journeys need. */
async function buildApps() {
  // Matches the folder "e2e" and everything in it except "e2e/phone".
  const needsBrowserVersions = areTestsRequested(/^e2e(?!\/phone)/);
  // Matches the folder "e2e", because it contains "e2e/phone", and everything in "e2e/phone".
  const needsSimulatedPhones = areTestsRequested(/^e2e(\/?$|\/phone)/);
  if (needsBrowserVersions) {
    for (const concept of CONCEPTS.filter(isUsedByJourneys)) await buildForBrowser(concept);
  }
  if (needsSimulatedPhones) {
    for (const platform of ['android', 'ios']) await buildForSimulatedPhone(PHONE_JOURNEY_CONCEPT, platform);
  }
}

const needsBrowser = areTestsRequested(/^e2e/);
const browserEnv = needsBrowser ? { CHROME_PATH: findOrInstallChromium() } : {};
const building = buildApps();
if (args.length) {
  await building;
  const { failed } = await runJest(needsBrowser ? 'journeys' : 'app', browserEnv, args);
  process.exit(failed ? 1 : 0);
}

const results = [
  await runChecks(),
  await runJest('app'),
  await building.then(() => runJest('journeys', browserEnv)),
];
const countTests = (outcome) => results.reduce((total, counts) => total + counts[outcome], 0);
console.log(`${countTests('passed')} passed, ${countTests('failed')} failed`);
process.exit(countTests('failed') ? 1 : 0);
