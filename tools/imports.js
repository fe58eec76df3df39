import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path/posix';

const importLine = /^(?:import|export)\s(?<type>type\s)?(?:[^'";]*\sfrom\s)?'(?<from>[^']+)'/gm;
const importCall = /\bimport\('(?<from>[^']+)'\)/g;
const templateUrl = /\btemplateUrl: '(?<from>[^']+)'/g;

const pathOf = (path) => (/\.(json|html|svg)$/.test(path) ? path : `${path}.ts`);

/** Lists what a source file imports: the paths of the project's own files, its template included, and packages by name. */
export function importsOf(file) {
  if (!existsSync(file)) return [];
  const code = readFileSync(file, 'utf8');
  return [importLine, importCall, templateUrl]
    .flatMap((pattern) => [...code.matchAll(pattern)])
    .map(({ groups: { from, type } }) => ({ path: from.startsWith('.') ? pathOf(join(file, '..', from)) : from, isType: !!type }));
}

/** Follows `next` from file to file and returns every file on the way, the first ones included. */
export function follow(files, next) {
  const found = new Set(files);
  // The loop also visits what it adds.
  for (const file of found) next(file).forEach((each) => found.add(each));
  return found;
}
