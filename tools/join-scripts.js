// Joins the build's many small scripts into fewer, larger ones, because on a phone's network each request costs as much as some kilobytes.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { splitTexts } from './split-texts.js';

/** The cost of a request in bytes of uncompressed script: its headers, the wait, and the poorer compression of a small file. */
const fileCost = 6000;

const filesOf = (outputs, file, kind) =>
  outputs[file].imports.filter((each) => each.kind === kind && !each.external && each.path.endsWith('.js')).map((each) => each.path);

/** Returns the scripts together with all others that they import. */
function withNeeds(outputs, files) {
  const found = new Set();
  const add = (file) => {
    if (found.has(file)) return;
    found.add(file);
    filesOf(outputs, file, 'import-statement').forEach(add);
  };
  files.forEach(add);
  return found;
}

/** Tells whether a group needs another through a third one. If those two were joined, they and the third would import each other. */
function needsByDetour(from, to, groupOf, outputs) {
  const needed = (group) => group.files.flatMap((file) => filesOf(outputs, file, 'import-statement').map((each) => groupOf.get(each)));
  const seen = new Set([undefined, from]);
  const ahead = needed(from).filter((each) => each !== to);
  while (ahead.length) {
    const group = ahead.pop();
    if (group === to) return true;
    if (seen.has(group)) continue;
    seen.add(group);
    ahead.push(...needed(group));
  }
  return false;
}

/** Calculates what it saves to join two groups: a request whenever the app needs both, less the unused bytes whenever it needs one. */
function saving(one, other) {
  let common = 0;
  for (const [occasion, weight] of one.needed) if (other.needed.has(occasion)) common += weight;
  return common && fileCost * common - one.size * (other.weight - common) - other.size * (one.weight - common);
}

/** Every page starts with the framework's scripts. In one file, they arrive while the rest of the app's start is still on the way. */
const isFramework = ({ inputs }) => Object.keys(inputs).every((source) => /(^|\/)node_modules\/(@angular|rxjs|tslib)\//.test(source));

const aGroup = (files, size, needed) => ({ files, size, needed, weight: [...needed.values()].reduce((sum, weight) => sum + weight, 0) });

/**
 * Decides which scripts to join, and returns a map from script to group. A script without a group stays as it is.
 * An occasion names scripts that the app loads together, and its weight tells how often. What it comes `after` is loaded by then. Any other
 * lazy script is an occasion by itself.
 */
export function planGroups(outputs, main, occasions) {
  const started = withNeeds(outputs, [main]);
  const named = new Set(occasions.flatMap(({ files }) => files));
  const lazy = new Set(Object.keys(outputs).flatMap((file) => filesOf(outputs, file, 'dynamic-import')));
  const others = [...lazy].filter((file) => !named.has(file)).map((file) => ({ files: [file], weight: 1 }));
  const needed = new Map();
  const loaded = new Set(started);
  for (const occasion of [...occasions, ...others]) {
    const before = withNeeds(outputs, occasion.after ?? []);
    const files = [...withNeeds(outputs, occasion.files)].filter((file) => !loaded.has(file) && !before.has(file));
    for (const file of files) needed.set(file, (needed.get(file) ?? new Map()).set(occasion, occasion.weight));
    // Every page has these already, so they cost later occasions nothing.
    if (occasion.always) files.forEach((file) => loaded.add(file));
  }

  let groups = [...needed].map(([file, occasionsOfFile]) => aGroup([file], outputs[file].bytes, occasionsOfFile));
  const groupOf = new Map(groups.map((group) => [group.files[0], group]));
  const worthJoining = (group, rest) => rest.map((other) => [saving(group, other), group, other]).filter(([saved]) => saved > 0);
  let pairs = groups.flatMap((group, index) => worthJoining(group, groups.slice(index + 1)));
  while (pairs.length) {
    const best = pairs.reduce((most, pair) => (pair[0] > most[0] ? pair : most));
    const [, one, other] = best;
    if (needsByDetour(one, other, groupOf, outputs) || needsByDetour(other, one, groupOf, outputs)) {
      pairs = pairs.filter((pair) => pair !== best);
      continue;
    }
    const joined = aGroup([...one.files, ...other.files], one.size + other.size, new Map([...one.needed, ...other.needed]));
    joined.files.forEach((file) => groupOf.set(file, joined));
    const isLeft = (group) => group !== one && group !== other;
    groups = groups.filter(isLeft);
    pairs = [...pairs.filter((pair) => isLeft(pair[1]) && isLeft(pair[2])), ...worthJoining(joined, groups)];
    groups.push(joined);
  }
  return new Map([
    ...groups.filter(({ files }) => files.length > 1).flatMap(({ files }, index) => files.map((file) => [file, `group${index}`])),
    ...[...started].filter((file) => isFramework(outputs[file])).map((file) => [file, 'framework']),
  ]);
}

/** Describes the contents and imports of the new files in the format of the build's list. */
function describe(chunks, outputs) {
  const kinds = [
    ['imports', 'import-statement'],
    ['dynamicImports', 'dynamic-import'],
  ];
  return Object.fromEntries(
    chunks.map((chunk) => {
      const inputs = Object.assign({}, ...Object.keys(chunk.modules).map((file) => outputs[file]?.inputs));
      const imports = kinds.flatMap(([list, kind]) => chunk[list].map((path) => ({ path, kind })));
      return [chunk.fileName, { bytes: Buffer.byteLength(chunk.code), inputs, imports, exports: chunk.exports }];
    }),
  );
}

/** Joins the scripts in the folder, and updates the build's list and the page. */
export async function joinScripts(folder, list, occasions) {
  const stats = JSON.parse(readFileSync(list, 'utf8'));
  const { outputs } = stats;
  splitTexts(folder, outputs);
  const main = Object.keys(outputs).find((file) => outputs[file].entryPoint === 'src/main.ts');
  const lazyFilesOf = (source) => {
    const files = Object.keys(outputs).filter((file) => `/${outputs[file].entryPoint}`.includes(`/${source}`));
    if (!files.length) throw new Error(`Nothing loads ${source} by import(): tools/build.js names it.`);
    return files;
  };
  const groups = planGroups(
    outputs,
    main,
    occasions.map(({ sources, after = [], ...occasion }) => {
      return { ...occasion, files: sources.flatMap(lazyFilesOf), after: after.flatMap(lazyFilesOf) };
    }),
  );
  if (![...groups.values()].includes('framework'))
    throw new Error('No script holds only Angular. Correct isFramework() in tools/join-scripts.js.');

  // The bundler comes with the packages of Angular's build. In a fresh clone, they aren't installed yet when this file is loaded.
  const { rolldown } = createRequire(createRequire(import.meta.url).resolve('@angular/build/package.json'))('rolldown');
  const bundle = await rolldown({
    input: main,
    checks: { pluginTimings: false },
    preserveEntrySignatures: 'allow-extension',
    plugins: [
      {
        name: 'built-scripts',
        resolveId: (source) => (outputs[source.replace('./', '')] ? source.replace('./', '') : { id: source, external: true }),
        load: (file) => readFileSync(`${folder}/${file}`, 'utf8'),
      },
    ],
  });
  const { output } = await bundle.generate({
    minify: { mangle: { toplevel: true }, compress: true, codegen: true },
    entryFileNames: 'main-[hash].js',
    chunkFileNames: 'chunk-[hash].js',
    codeSplitting: { includeDependenciesRecursively: false, groups: [{ name: (file) => groups.get(file) ?? null }] },
  });
  await bundle.close();

  const used = output.flatMap((chunk) => Object.keys(chunk.modules)).filter((file) => outputs[file]);
  for (const file of used) rmSync(`${folder}/${file}`);
  for (const { fileName, code } of output) writeFileSync(`${folder}/${fileName}`, code);
  const others = Object.entries(outputs).filter(([file]) => !used.includes(file));
  writeFileSync(list, JSON.stringify({ ...stats, outputs: { ...Object.fromEntries(others), ...describe(output, outputs) } }));
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  const [start] = output.filter((chunk) => chunk.isEntry);
  writeFileSync(`${folder}/index.html`, page.replaceAll(main, start.fileName));
}
