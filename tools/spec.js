// Runs the specs whose path holds a word, and again after each change: npm run spec WORD [WORD …] [-- --once]
import { spawn } from 'node:child_process';
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';

const words = process.argv.slice(2).filter((word) => !word.startsWith('--'));
const once = process.argv.includes('--once') || !!process.env.CI;
const specs = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .map((path) => `src/${path}`)
  .filter((path) => path.endsWith('.spec.ts') && words.some((word) => path.includes(word)));
if (!specs.length) {
  console.log(words.length ? `No spec's path holds ${words.join(' or ')}.` : 'Say a word that the path of the specs holds.');
  process.exit(2);
}

// Only these files are compiled: the whole project's specs take five times as long.
const folder = '.angular/spec';
mkdirSync(folder, { recursive: true });
const tsConfig = `${folder}/${process.pid}.json`;
const up = (path) => `../../${path}`;
writeFileSync(
  tsConfig,
  JSON.stringify({ extends: up('tsconfig.spec.json'), include: ['src/**/*.d.ts', 'src/test-setup.ts', ...specs].map(up) }),
);
const include = specs.flatMap((path) => ['--include', path]);
const args = ['node_modules/@angular/cli/bin/ng.js', 'test', '--ts-config', tsConfig, ...include, `--watch=${!once}`];
spawn(process.execPath, args, { stdio: 'inherit' }).on('close', (code) => {
  rmSync(tsConfig, { force: true });
  process.exit(code ?? 1);
});
