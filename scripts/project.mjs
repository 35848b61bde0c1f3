/**
 * Functions that the npm commands share. They only use Node.js itself, because some run before the packages are
 * installed.
 */
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = path.dirname(path.dirname(fileURLToPath(import.meta.url)));
export const CONCEPTS = ['auralis', 'torvo', 'nesterra', 'pemmi'];

/**
 * Environment variables for the tools that these commands run: no internet access, no questions, and no NODE_ENV,
 * because each tool chooses the right one itself.
 */
export const toolEnv = {
  ...process.env,
  NODE_ENV: undefined,
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  CI: '1',
};

/** Browser versions always use the sandbox, whatever SETTINGS says for phones. */
export const BROWSER_ENV = { SETTINGS: 'sandbox' };

export function exitWithError(message) {
  console.error(message);
  process.exit(1);
}

export function getConcept() {
  const { BUILD_CONCEPT = 'auralis' } = process.env;
  if (!CONCEPTS.includes(BUILD_CONCEPT)) {
    exitWithError(
      `There is no shop "${BUILD_CONCEPT}". Set BUILD_CONCEPT to one of: ${CONCEPTS.join(', ')}.`,
    );
  }
  return BUILD_CONCEPT;
}

export function getPort() {
  const { PORT = '8080' } = process.env;
  const port = Number(PORT);
  if (!Number.isInteger(port) || port < 1 || port > 65535)
    exitWithError(`PORT is "${PORT}", but must be a number from 1 to 65535.`);
  return port;
}

function requireNodeVersion() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    exitWithError(`Node.js 20.19 or later is required. This is ${process.versions.node}.`);
  }
}

const readPackages = (lockFile) => JSON.parse(readFileSync(path.join(root, lockFile), 'utf8')).packages;

/**
 * Returns whether all packages are installed in the right version. Compares versions and not the dates of the lock
 * files, because switching branches changes these dates.
 */
function arePackagesInstalled({ withSdks }) {
  const installedLockFile = 'node_modules/.package-lock.json';
  if (!existsSync(path.join(root, installedLockFile))) return false;
  const installedPackages = readPackages(installedLockFile);
  return Object.entries(readPackages('package-lock.json')).every(
    ([folder, { version, optional, peer: isSdk }]) => {
      const isProjectItself = folder === '';
      // Some optional packages are for other operating systems.
      if (isProjectItself || optional || (isSdk && !withSdks)) return true;
      // The folder may be missing all the same, after an `npm ci` that was interrupted.
      return installedPackages[folder]?.version === version && existsSync(path.join(root, folder));
    },
  );
}

/**
 * Installs the packages if some are missing or have another version than in the lock file. The outside SDKs for phones
 * are peer dependencies, so that `npm start` can leave out their 180 MB.
 */
export function installPackages({ withSdks = true } = {}) {
  requireNodeVersion();
  // If the last `npm ci` was interrupted, npm may still be deleting packages while the next one installs them. Then a
  // second attempt installs what is missing.
  for (let attempt = 1; attempt <= 2 && !arePackagesInstalled({ withSdks }); attempt++) {
    console.log('Installing packages…');
    const options = withSdks ? [] : ['--omit=peer'];
    const { status, stdout, stderr } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', ...options], {
      cwd: root,
      encoding: 'utf8',
      shell: process.platform === 'win32',
    });
    if (status !== 0) exitWithError(`The packages could not be installed.\n${stdout}${stderr}`);
  }
}

/**
 * Scripts to run with Node.js instead of the commands in `node_modules/.bin`. Windows needs a shell for those, which
 * fails if the project's path contains a space.
 */
const TOOL_SCRIPTS = {
  biome: '@biomejs/biome/bin/biome',
  expo: 'expo/bin/cli',
  jest: 'jest/bin/jest.js',
  tsc: 'typescript/bin/tsc',
};
export const getToolScript = (tool) => path.join(root, 'node_modules', TOOL_SCRIPTS[tool]);

/**
 * Runs a script with Node.js. Resolves with its exit code and its output. With `printsOutput`, the output goes to the
 * terminal instead, and the script can read from the keyboard.
 */
export function runScript(script, args = [], { env = toolEnv, printsOutput = false } = {}) {
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [script, ...args], {
      cwd: root,
      env,
      stdio: printsOutput ? 'inherit' : ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    child.stdout?.on('data', (text) => {
      output += text;
    });
    child.stderr?.on('data', (text) => {
      output += text;
    });
    child.on('error', (error) => resolve({ code: 1, output: error.message }));
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

/** Files and folders that builds are made from. */
const BUILD_INPUTS = [
  'src',
  'assets',
  'settings',
  'public',
  'app.config.ts',
  'metro.config.js',
  'package-lock.json',
];

/** Returns a file itself, or all files in a folder and its subfolders. */
function listFiles(name) {
  const fullPath = path.join(root, name);
  if (!existsSync(fullPath)) return [];
  if (!statSync(fullPath).isDirectory()) return [name];
  return readdirSync(fullPath)
    .sort()
    .flatMap((child) => listFiles(path.join(name, child)));
}

function hashBuildInputs() {
  const hash = createHash('sha256');
  for (const file of BUILD_INPUTS.flatMap(listFiles))
    hash.update(file).update(readFileSync(path.join(root, file)));
  return hash.digest('hex');
}

/**
 * Adds the splash screen to the HTML page, so that it is visible before any script runs. The app shows the same splash
 * screen when it has started.
 */
function addSplashScreen(folder, concept) {
  const page = path.join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  const imageFolder = `assets/assets/${concept}`;
  const logo = readdirSync(path.join(folder, imageFolder)).find((name) => name.startsWith('splash-logo.'));
  const svg = encodeURIComponent(readFileSync(path.join(folder, imageFolder, logo), 'utf8'));
  const [, color] = html.match(/name="theme-color" content="(.+?)"/);
  const splashScreen = `<link rel="preload" as="image" href="/${imageFolder}/${logo}">
<style>body { background: ${color} url("data:image/svg+xml,${svg}") center / 200px no-repeat }</style>`;
  writeFileSync(page, html.replace('</head>', `${splashScreen}\n</head>`));
}

/**
 * Chooses the names of local variables again, now for whole scripts. Metro chooses them for each module, so the same code
 * looks different in two modules. With equal names, the first load is 12 KB smaller when it is compressed.
 */
async function renameVariablesInScripts(folder) {
  const { minify } = await import('terser');
  const scriptFolder = path.join(folder, '_expo/static/js/web');
  for (const name of readdirSync(scriptFolder)) {
    const file = path.join(scriptFolder, name);
    const { code } = await minify(readFileSync(file, 'utf8'), { compress: false });
    writeFileSync(file, code);
  }
}

/** Runs an Expo command that bundles a shop's app. If it fails, prints its output and exits. */
async function bundleApp(concept, target, expoArgs, env) {
  const { code, output } = await runScript(getToolScript('expo'), expoArgs, {
    env: { ...toolEnv, ...env, BUILD_CONCEPT: concept },
  });
  if (code !== 0) exitWithError(`${concept} could not be built for ${target}.\n${output}`);
}

/**
 * Calls `build` with a new folder, which replaces the old one when the build is complete. So the last good build is kept
 * if the new one fails or is interrupted.
 */
async function replaceBuild(folder, build) {
  const newFolder = `${folder}.${process.pid}`;
  const oldFolder = `${newFolder}.old`;
  // Deletes the files of a failed build, because that ends the process.
  process.once('exit', () => rmSync(newFolder, { recursive: true, force: true }));
  await build(newFolder);
  if (existsSync(folder)) renameSync(folder, oldFolder);
  renameSync(newFolder, folder);
  rmSync(oldFolder, { recursive: true, force: true });
  return folder;
}

/** Builds only if the sources have changed since the last build. A file in the build's folder contains their hash. */
async function buildIfChanged(folder, build) {
  const getHashFile = (buildFolder) => path.join(buildFolder, '.source-hash');
  const hash = hashBuildInputs();
  const isUpToDate = existsSync(getHashFile(folder)) && readFileSync(getHashFile(folder), 'utf8') === hash;
  if (isUpToDate) return folder;
  return replaceBuild(folder, async (newFolder) => {
    await build(newFolder);
    writeFileSync(getHashFile(newFolder), hash);
  });
}

/** Builds a shop's browser version and returns its folder. */
export const buildForBrowser = (concept) =>
  buildIfChanged(path.join(root, '.build/web', concept), async (folder) => {
    await bundleApp(concept, 'browsers', ['export', '-p', 'web', '--output-dir', folder], BROWSER_ENV);
    await renameVariablesInScripts(folder);
    addSplashScreen(folder, concept);
  });

/** Builds a shop's bundles for Android and iOS and returns their folder. */
export const buildForPhones = (concept, settingsName = process.env.SETTINGS ?? 'sandbox') =>
  replaceBuild(path.join(root, '.build/phones', settingsName, concept), (folder) => {
    const args = ['export', '-p', 'android', '-p', 'ios', '--output-dir', folder];
    return bundleApp(concept, 'phones', args, { SETTINGS: settingsName });
  });

/**
 * Builds the bundle that the simulated phone in `e2e/phone` runs, and returns its folder. It is a development build,
 * because only those keep the names of components.
 */
export const buildForSimulatedPhone = (concept, platform) =>
  buildIfChanged(path.join(root, '.build/simulated-phones', `${concept}-${platform}`), (folder) => {
    const outputArgs = ['--bundle-output', path.join(folder, 'bundle.js'), '--assets-dest', folder];
    const args = ['export:embed', '--platform', platform, '--entry-file', 'src/index.ts', ...outputArgs];
    return bundleApp(concept, platform, [...args, '--dev', 'true', '--minify', 'false'], BROWSER_ENV);
  });

/**
 * Starts the sandbox's server, and resolves with its process and its port when it accepts requests. If the server can't
 * start, exits.
 */
export function startSandbox(env) {
  return new Promise((resolve) => {
    const sandbox = spawn(process.execPath, ['--import', 'tsx', 'sandbox/server.ts'], {
      cwd: root,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
    });
    const exit = (code) => process.exit(code ?? 1);
    sandbox.once('exit', exit);
    sandbox.once('message', ({ port }) => {
      sandbox.off('exit', exit);
      resolve(Object.assign(sandbox, { port }));
    });
    process.once('exit', () => sandbox.kill());
  });
}
