import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './install.js';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The path of a Chromium: the setting CHROMIUM_PATH, else the first on PATH. */
export function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find((path) => existsSync(path));
}

function ownChromiumOfPlaywright() {
  const code = `import('@playwright/test').then(({ chromium }) => console.log(chromium.executablePath()))`;
  const path = execFileSync(process.execPath, ['--input-type=module', '-e', code], { encoding: 'utf8' }).trim();
  return existsSync(path) ? path : undefined;
}

/** Finds a Chromium or installs one: Debian's package where that is allowed, else the test tool's own download. */
export async function installChromium() {
  const found = findChromium() ?? ownChromiumOfPlaywright();
  if (found) return found;
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    console.log("Installing Debian's Chromium …");
    const quiet = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } };
    await run('apt-get', ['update'], quiet);
    await run('apt-get', ['install', '-y', '--no-install-recommends', 'chromium'], quiet);
    if (findChromium()) return findChromium();
  }
  console.log("Downloading the test tool's own Chromium …");
  await run(process.execPath, ['node_modules/@playwright/test/cli.js', 'install', 'chromium']);
  const own = ownChromiumOfPlaywright();
  if (!own) {
    console.error('No Chromium was found and none could be installed. Install one, or name its path in CHROMIUM_PATH.');
    process.exit(1);
  }
  return own;
}
