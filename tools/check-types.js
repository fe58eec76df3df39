// Checks types and templates of the files named and of all that depend on them: node tools/check-types.js FILE [FILE …]
import { relative } from 'node:path';
import { createCompilerHost, createProgram, formatDiagnostics, readConfiguration } from '@angular/compiler-cli';
import { follow, importsOf } from './imports.js';

const changed = process.argv.slice(2);
const { options, rootNames } = readConfiguration('tsconfig.spec.json', { noEmit: true });
const files = [...new Set([...rootNames, ...readConfiguration('tsconfig.app.json').rootNames])];
const sources = files.map((file) => relative('.', file));

const importers = new Map();
for (const file of sources) {
  for (const { path } of importsOf(file)) importers.set(path, [...(importers.get(path) ?? []), file]);
}
// Every file depends on these, without an import.
const concernsAll = changed.some((path) => /\.d\.ts$|^tsconfig|^package-lock/.test(path));
const affected = concernsAll ? sources : [...follow(changed, (file) => importers.get(file) ?? [])];

const program = createProgram({ rootNames: files, options, host: createCompilerHost({ options }) });
await program.loadNgStructureAsync();
const diagnostics = affected.flatMap((file) => {
  const source = program.getTsProgram().getSourceFile(file);
  if (!source) return [];
  return [
    ...program.getTsSyntacticDiagnostics(source),
    ...program.getTsSemanticDiagnostics(source),
    ...program.getNgSemanticDiagnostics(source.fileName),
  ];
});
if (diagnostics.length) {
  console.error(formatDiagnostics(diagnostics));
  process.exit(1);
}
