// Runs the specs whose path contains a word, and runs them again after each change: npm run spec WORD [WORD …] [-- --once]
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { follow, importsOf } from './imports.js';
import { installPackages } from './install.js';
import { family } from './servers.js';

const words = process.argv.slice(2).filter((word) => !word.startsWith('--'));
const once = process.argv.includes('--once') || !!process.env.CI;
const specs = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .map((path) => `src/${path}`)
  .filter((path) => path.endsWith('.spec.ts') && words.some((word) => path.includes(word)));
if (!specs.length) {
  console.log(
    words.length ? `No spec has a path that contains ${words.join(' or ')}.` : 'Name a word that the path of the specs contains.',
  );
  process.exit(2);
}

await installPackages();
const valueImports = (file) => importsOf(file).flatMap(({ path, isType }) => (isType ? [] : [path]));
const needsAngular = (spec) => [...follow([spec], valueImports)].some((path) => /^@(angular|ionic)\//.test(path));

/** Runs specs of plain functions, which need no build of the app. */
async function runPlainSpecs(files) {
  const { startVitest } = await import('vitest/node');
  const vitest = await startVitest('test', files, {
    watch: !once,
    // The same conditions as in the Angular run.
    globals: true,
    environment: 'jsdom',
    isolate: false,
    setupFiles: ['src/test-setup.ts'],
  });
  if (once) await vitest.close();
}

function runAngularSpecs(files) {
  // Compiles only these files, because all specs of the project take five times as long.
  const folder = '.angular/spec';
  mkdirSync(folder, { recursive: true });
  const tsConfig = `${folder}/${process.pid}.json`;
  const up = (path) => `../../${path}`;
  writeFileSync(
    tsConfig,
    JSON.stringify({ extends: up('tsconfig.spec.json'), include: ['src/**/*.d.ts', 'src/test-setup.ts', ...files].map(up) }),
  );
  const include = files.flatMap((path) => ['--include', path]);
  const args = ['node_modules/@angular/cli/bin/ng.js', 'test', '--ts-config', tsConfig, ...include, `--watch=${!once}`];
  process.on('exit', () => rmSync(tsConfig, { force: true }));
  family().start(args, { stdio: 'inherit' });
}

const angularSpecs = specs.filter(needsAngular);
const plainSpecs = specs.filter((spec) => !angularSpecs.includes(spec));
if (!angularSpecs.length) await runPlainSpecs(plainSpecs);
else if (once) {
  if (plainSpecs.length) await runPlainSpecs(plainSpecs);
  runAngularSpecs(angularSpecs);
}
// Two watchers would clear each other's results from the screen.
else runAngularSpecs(specs);
