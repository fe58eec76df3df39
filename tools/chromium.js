import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './install.js';

/** Chromium without its window, which runs the end-to-end tests in about half the time. */
const headlessShell = 'chromium-headless-shell';
const names = [headlessShell, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function findOnPath(name) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, name)).find((path) => existsSync(path));
}

/** Returns the path in the setting CHROMIUM_PATH, or else the first Chromium on PATH, preferably the headless shell. */
export function findChromium() {
  return process.env.CHROMIUM_PATH || names.map(findOnPath).find(Boolean);
}

function findPlaywrightChromium() {
  const code = `import('@playwright/test').then(({ chromium }) => console.log(chromium.executablePath()))`;
  const path = execFileSync(process.execPath, ['--input-type=module', '-e', code], { encoding: 'utf8' }).trim();
  return existsSync(path) ? path : undefined;
}

async function installDebianPackage(name) {
  console.log(`Installing Debian's ${name} …`);
  const quiet = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } };
  await run('apt-get', ['update'], quiet);
  await run('apt-get', ['install', '-y', '--no-install-recommends', name], quiet);
}

/**
 * Installs the headless shell where Debian's packages can be installed. Elsewhere it finds any Chromium, or downloads Playwright's. Returns
 * its path, or undefined if there is none in the end.
 */
export async function installChromium() {
  const canInstall = process.getuid?.() === 0 && existsSync('/etc/debian_version');
  if (canInstall && !process.env.CHROMIUM_PATH && !findOnPath(headlessShell)) await installDebianPackage(headlessShell);
  const find = () => findChromium() ?? findPlaywrightChromium();
  if (canInstall && !find()) await installDebianPackage('chromium');
  if (find()) return find();
  console.log("Downloading Playwright's Chromium …");
  await run(process.execPath, ['node_modules/@playwright/test/cli.js', 'install', 'chromium']);
  return findPlaywrightChromium();
}
