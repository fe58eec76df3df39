// Runs every check of the project. It installs whatever a fresh clone lacks.
import { availableParallelism, totalmem } from 'node:os';
import { check, eslint, finish, nodeTests } from './checks.js';
import { installChromium } from './chromium.js';
import { installPackages } from './install.js';

await installPackages();
const chromium = installChromium();
const build = check('production build and its size', ['tools/build.js']);

/** Runs a check in the browser, once the app is built. */
async function checkBuilt(name, args) {
  const [{ passed: isBuilt }, path] = await Promise.all([build, chromium]);
  if (isBuilt && path) return check(name, args, { env: { CHROMIUM_PATH: path } });
  const output = isBuilt
    ? 'No Chromium was found and none could be installed. Install one, or put its path in CHROMIUM_PATH.'
    : 'There is no build to test.';
  console.log(`\n──── ${name}: FAILED\n${output}`);
  return { name, passed: false, output };
}

// Without a cache, because a change in one file can break a rule in another. In a single process, because each one reads the whole project,
// and the other checks need the processors, too.
const lint = check('lint', [...eslint, '.']);

const gigabytes = Math.floor(totalmem() / 2 ** 30);
// More workers than processors, because many tests wait for the sandbox. For a few specs this isn't worth it, since each worker loads the
// whole app. A worker takes up to a gigabyte of memory, and Angular's build beside them takes three.
const workers = Math.max(1, Math.min(Math.ceil(availableParallelism() * 1.5), gigabytes - 4));

async function runUnitTests() {
  // A small computer hasn't enough memory for lint and the unit tests at once, and would end one of them.
  if (gigabytes < 12) await lint;
  return check('unit tests', ['node_modules/@angular/cli/bin/ng.js', 'test', '--watch=false'], {
    env: { RETRIES: '1', VITEST_MAX_WORKERS: `${workers}` },
  });
}
const unitTests = runUnitTests();

/** Waits for the unit tests. At the same time, both would be so slow that tests fail, and take just as long. */
async function checkEndToEnd() {
  await unitTests;
  return checkBuilt('end-to-end tests', ['node_modules/@playwright/test/cli.js', 'test', '--retries=1']);
}

const results = await Promise.all([
  build,
  lint,
  check('format', [
    'node_modules/prettier/bin/prettier.cjs',
    ...['--check', '.', '--log-level', 'warn', '--cache', '--cache-location', '.angular/prettier'],
  ]),
  check('types of sandbox, end-to-end tests and tools', ['node_modules/typescript/bin/tsc', '-p', 'tsconfig.node.json']),
  unitTests,
  check('tests of the sandbox and the tools', nodeTests),
  // Nobody would notice otherwise that the walks under trouble don't find their way any more.
  checkBuilt('walks without trouble', ['tools/trouble-walk/main.js', '--no-trouble', '--no-build', '--workers', '1']),
  checkEndToEnd(),
]);

// Tests that passed only at the second attempt.
const unsteady = results.flatMap(({ output }) => /\d+ flaky\n((?: {4}.+\n)+)/.exec(output)?.[1].trimEnd().split('\n') ?? []);
if (unsteady.length) console.log(`\nUnsteady, fix these before you build anything new:\n${unsteady.join('\n')}`);
finish(results);
