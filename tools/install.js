import { spawn } from 'node:child_process';
import { existsSync, lstatSync, readFileSync } from 'node:fs';

const packages = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;

/** Whether every package that the lock file names stands in node_modules in that version. */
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

/** Installs the packages that are missing. */
export async function installPackages() {
  // A linked node_modules belongs to another checkout: `npm ci` here would empty it.
  if (existsSync('node_modules') && lstatSync('node_modules').isSymbolicLink()) return;
  if (isInstalled()) return;
  console.log('Installing packages …');
  // Without the flag NODE_ENV=production would leave out what builds and tests need.
  const code = await run('npm', ['ci', '--include=dev', '--loglevel=error']);
  if (code) {
    console.error('The packages could not be installed.');
    process.exit(code);
  }
}
