import { spawn } from 'node:child_process';
import { existsSync, lstatSync, readFileSync } from 'node:fs';

const packages = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;

/** Tells whether node_modules has every package of the lock file in the right version. */
function isInstalled() {
  if (!existsSync('node_modules/.package-lock.json')) return false;
  const there = packages('node_modules/.package-lock.json');
  return Object.entries(packages('package-lock.json')).every(
    ([name, { version, optional, devOptional, peer }]) =>
      !name || optional || devOptional || (peer && !there[name]) || there[name]?.version === version,
  );
}

/** Runs a program and resolves with its exit code. */
export function run(command, args, options = {}) {
  return new Promise((resolve) => {
    const child = spawn(command, args, { stdio: 'inherit', ...options });
    child.on('error', (error) => {
      console.error(`${command}: ${error.message}`);
      resolve(127);
    });
    child.on('close', (code) => resolve(code ?? 1));
  });
}

/** Installs the packages that are missing. Every command begins with this, and ends here if its folder has an unusable sign in its name. */
export async function installPackages(unusable = /[#%]/) {
  const [sign] = unusable.exec(process.cwd()) ?? [];
  if (sign) {
    console.error(`This doesn't work below a folder with "${sign}" in its name. Please rename or move it: ${process.cwd()}`);
    process.exit(1);
  }
  // A linked node_modules belongs to another checkout, and `npm ci` would empty it.
  if (existsSync('node_modules') && lstatSync('node_modules').isSymbolicLink()) return;
  if (isInstalled()) return;
  console.log('Installing packages …');
  // With NODE_ENV=production, npm would otherwise leave out the packages for builds and tests.
  const code = await run('npm', ['ci', '--include=dev', '--loglevel=error']);
  if (code) {
    console.error('The packages could not be installed.');
    process.exit(code);
  }
}
