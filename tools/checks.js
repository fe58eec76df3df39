import { spawn } from 'node:child_process';
import { stripVTControlCharacters } from 'node:util';

/** The arguments that run the tests of the sandbox and of these tools. */
export const nodeTests = [
  ...['--import', './tools/test-date.js', '--import', 'tsx'],
  ...['--test', 'sandbox/world/world.test.ts', 'tools/fresh-clone.test.js', 'tools/settings.test.js'],
];

/** The arguments that run lint. It needs more memory than Node allows itself on a computer with less than 16 GB. */
export const eslint = ['--max-old-space-size=4096', 'node_modules/eslint/bin/eslint.js'];

/** Angular's list of all scripts, which nobody reads here. */
const SCRIPTS = /^Initial chunk files[^]*?(?=^Application bundle generation)/m;

/** Runs a Node script as a check. Prints its output only when it ends, so that checks side by side don't mix. */
export function check(name, args, { env = {}, hidesSuccess = false } = {}) {
  const begun = Date.now();
  return new Promise((resolve) => {
    const child = spawn(process.execPath, args, {
      env: { ...process.env, FORCE_COLOR: '0', ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    child.stdout.on('data', (text) => (output += text));
    child.stderr.on('data', (text) => (output += text));
    child.on('close', (code) => {
      const passed = code === 0;
      output = output.replace(SCRIPTS, '');
      console.log(`\n──── ${name}: ${passed ? 'passed' : 'FAILED'} in ${Math.round((Date.now() - begun) / 1000)} s`);
      if (!passed || !hidesSuccess) console.log(output.trimEnd());
      resolve({ name, passed, output });
    });
  });
}

/** The failed specs and what couldn't be compiled, without the specs that passed, or else the end of the output. */
function failuresIn(output) {
  const plain = stripVTControlCharacters(output);
  const found = plain.match(/^⎯+ (?:Failed|Unhandled) [^]*?^⎯+(?:\[(\d+)\/\1\]⎯+)?$|^✘ \[ERROR\][^]*/gm);
  return found ? found.join('\n\n').trimEnd().split('\n').slice(0, 200) : plain.trimEnd().split('\n').slice(-60);
}

/** Prints how checks failed, although they have printed it before, then the totals. Ends the process, with code 1 if a check failed. */
export function finish(results) {
  const failed = results.filter(({ passed }) => !passed);
  for (const { name, output } of failed) console.log(`\n──── ${name}: how it failed\n${failuresIn(output).join('\n')}`);
  if (failed.length) console.log(`\nFailed: ${failed.map(({ name }) => name).join(', ')}`);
  console.log(`\n${results.length - failed.length} passed, ${failed.length} failed`);
  process.exit(failed.length ? 1 : 0);
}
