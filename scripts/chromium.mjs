/** Finds Chrome or Chromium for the browser tests. As root on Debian, installs Chromium if there is none. */
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import path from 'node:path';
import { exitWithError } from './project.mjs';

const COMMAND_NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Where macOS and Windows install Chrome. It isn't in PATH there. */
const CHROME_PATHS = {
  darwin: ['/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'],
  win32: ['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'].map((folder) =>
    path.join(process.env[folder] ?? '', 'Google/Chrome/Application/chrome.exe'),
  ),
};

const findInstalledBrowser = () =>
  (process.env.PATH ?? '')
    .split(path.delimiter)
    .flatMap((folder) => COMMAND_NAMES.map((name) => path.join(folder, name)))
    .concat(CHROME_PATHS[process.platform] ?? [])
    .find((file) => existsSync(file));

/** Returns the path of the browser's program file. Exits if there is none and it can't be installed. */
export function findOrInstallChromium() {
  const { CHROME_PATH } = process.env;
  if (CHROME_PATH) {
    if (!existsSync(CHROME_PATH)) exitWithError(`CHROME_PATH is "${CHROME_PATH}", which doesn't exist.`);
    return CHROME_PATH;
  }
  const browser = findInstalledBrowser();
  if (browser) return browser;

  const canInstall = existsSync('/usr/bin/apt-get') && process.getuid?.() === 0;
  if (canInstall) {
    console.log('Installing Chromium…');
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    spawnSync('apt-get', ['update'], { env });
    spawnSync('apt-get', ['install', '-y', '--no-install-recommends', 'chromium'], { env });
  }
  return (
    findInstalledBrowser() ??
    exitWithError('Chrome or Chromium was not found. Install it, or set CHROME_PATH to its program file.')
  );
}
