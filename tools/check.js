// Checks the files that have changed since main; on main itself, those that aren't committed yet.
import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { check, eslint, finish, nodeTests } from './checks.js';
import { installPackages } from './install.js';

const git = (...args) => execFileSync('git', args, { encoding: 'utf8' });
/**
 * With -z, git ends each path with a NUL and doesn't quote unusual names. The filter drops the
 * empty text after the last NUL: 'a\0b\0' gives a and b.
 */
const paths = (list) => list.split('\0').filter(Boolean);

await installPackages();
// A clone of another branch has `main` only as `origin/main`.
const [main] = git('for-each-ref', '--format=%(refname)', 'refs/heads/main', 'refs/remotes/origin/main').split('\n');
/**
 * Starting from the common ancestor leaves out what main has gained since the branch began.
 */
const base = git('merge-base', main, 'HEAD').trim();
/**
 * The diff compares with the working tree, so it includes uncommitted edits but not untracked
 * files, which ls-files adds. Without rename detection, a moved file also counts under its old
 * path.
 */
const changed = [
  ...paths(git('diff', '--name-only', '--no-renames', '-z', base)),
  ...paths(git('ls-files', '--others', '--exclude-standard', '-z')),
];
if (!changed.length) {
  console.log('Nothing has changed since main.');
  process.exit();
}
/**
 * Deleted files still count for types and specs, but ESLint and Prettier can only read what
 * exists.
 */
const present = changed.filter((path) => existsSync(path));
const linted = present.filter((path) => /\.(ts|js|html)$/.test(path));
const specsBeside = (folder) => (existsSync(folder) ? readdirSync(folder) : []).map((name) => `${folder}/${name}`);
/**
 * A change to src/a/b.ts runs the specs directly in src/a, not those in its subfolders.
 */
const specs = [...new Set(changed.filter((path) => path.startsWith('src/')).map(dirname))]
  .flatMap(specsBeside)
  .filter((path) => path.endsWith('.spec.ts'));

const checks = [
  ['types and templates of src', changed.some((path) => /^(src\/|tsconfig|package-lock)/.test(path)), ['tools/check-types.js', ...changed]],
  [
    'types of sandbox, end-to-end tests and tools',
    changed.some((path) => /^(sandbox|e2e|tools)\/|^[^/]+$/.test(path)),
    ['node_modules/typescript/bin/tsc', '-p', 'tsconfig.node.json'],
  ],
  ['tests of the sandbox and the tools', changed.some((path) => /^(sandbox|tools|src\/environments)\//.test(path)), nodeTests],
  ['lint', linted.length, [...eslint, ...linted]],
  ['format', present.length, ['node_modules/prettier/bin/prettier.cjs', '--check', '--ignore-unknown', '--log-level', 'warn', ...present]],
  [`${specs.length} specs`, specs.length, ['tools/spec.js', '--once', ...specs]],
];
// A failed check resolves too, so the others still finish before the totals.
finish(await Promise.all(checks.filter(([, isNeeded]) => isNeeded).map(([name, , args]) => check(name, args, { hidesSuccess: true }))));
