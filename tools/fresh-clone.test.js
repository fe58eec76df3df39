/*
 * Copies the tools into a temporary folder without node_modules and imports the build script
 * there, so a static import of a package in anything it loads fails the test.
 */
import assert from 'node:assert/strict';
import { cpSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { pathToFileURL } from 'node:url';

await test('the build script loads before any packages are installed', async (context) => {
  const clone = mkdtempSync(join(tmpdir(), 'clone-'));
  context.after(() => rmSync(clone, { recursive: true }));
  cpSync('tools', join(clone, 'tools'), { recursive: true });
  // Tells Node to load the copied .js files as ES modules.
  writeFileSync(join(clone, 'package.json'), '{ "type": "module" }');
  const { build } = await import(pathToFileURL(join(clone, 'tools/build.js')).href);
  assert.equal(typeof build, 'function');
});
