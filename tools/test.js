// Runs everything that must pass, and tells each result. A fresh clone needs nothing else.
import { spawn } from 'node:child_process';
import { installChromium } from './chromium.js';
import { installPackages } from './install.js';

const ng = 'node_modules/@angular/cli/bin/ng.js';
const results = [];
/** Roads that passed only when they were walked once more. */
const unsteady = [];

/** One check; its output is shown at once when it ends, so that checks side by side don't mix. */
function check(name, ...args) {
  const begun = Date.now();
  return new Promise((resolve) => {
    const child = spawn(process.execPath, args, { env: { ...process.env, FORCE_COLOR: '0' }, stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    child.stdout.on('data', (text) => (output += text));
    child.stderr.on('data', (text) => (output += text));
    child.on('close', (code) => {
      console.log(
        `\n──── ${name}: ${code === 0 ? 'passed' : 'FAILED'} in ${Math.round((Date.now() - begun) / 1000)} s\n${output.trimEnd()}`,
      );
      results.push(code === 0);
      unsteady.push(...(/\d+ flaky\n((?: {4}.+\n)+)/.exec(output)?.[1].trimEnd().split('\n') ?? []));
      resolve(code === 0);
    });
  });
}

await installPackages();
const chromium = installChromium();
const built = check('production build and its size', 'tools/build.js');
await Promise.all([
  check('lint', 'node_modules/eslint/bin/eslint.js', '--concurrency', '4', '.'),
  check('format', 'node_modules/prettier/bin/prettier.cjs', '--check', '.', '--log-level', 'warn'),
  check('types of sandbox, roads and tools', 'node_modules/typescript/bin/tsc', '-p', 'tsconfig.node.json'),
  check('unit tests', ng, 'test', '--watch=false'),
  check("the sandbox's own tests", '--import', 'tsx', '--test', 'sandbox/world/world.test.ts'),
  built,
]);
process.env.CHROMIUM_PATH = await chromium;
if (await built) await check('roads in the browser', 'node_modules/@playwright/test/cli.js', 'test', '--retries=1');
else results.push(false);

if (unsteady.length) console.log(`\nUnsteady, to be mended before anything new is built:\n${unsteady.join('\n')}`);
const passed = results.filter(Boolean).length;
console.log(`\n${passed} passed, ${results.length - passed} failed`);
process.exit(passed === results.length ? 0 : 1);
