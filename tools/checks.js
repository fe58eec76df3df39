import { spawn } from 'node:child_process';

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
      console.log(`\n──── ${name}: ${passed ? 'passed' : 'FAILED'} in ${Math.round((Date.now() - begun) / 1000)} s`);
      if (!passed || !hidesSuccess) console.log(output.trimEnd());
      resolve({ name, passed, output });
    });
  });
}

/**
 * Prints the totals and ends the process, with code 1 if a check failed. The end of a failed check's output comes once more, because other
 * checks have printed theirs since.
 */
export function finish(results) {
  const failed = results.filter(({ passed }) => !passed);
  if (results.at(-1)?.passed) {
    for (const { name, output } of failed)
      console.log(`\n──── ${name}: how it failed\n${output.trimEnd().split('\n').slice(-60).join('\n')}`);
  }
  if (failed.length) console.log(`\nFailed: ${failed.map(({ name }) => name).join(', ')}`);
  console.log(`\n${results.length - failed.length} passed, ${failed.length} failed`);
  process.exit(failed.length ? 1 : 0);
}
