// Splits the scripts that hold an icon family, one string for each icon, so that a page loads only the icons that it shows.
import { readFileSync, writeFileSync } from 'node:fs';

const oneText = /([\w$]+)=('[^'\\]*')/g;
const onlyTexts = /^(?:var (?:[\w$]+='[^'\\]*'[,;])+\s*)+export\{([^}]*)\};?\s*$/;

/** Reads the names between an import's or export's braces as pairs: "a as b" becomes [a, b]. */
const namesIn = (braces) =>
  braces.split(',').map((each) => {
    const [name, alias = name] = each.trim().split(' as ');
    return [name, alias];
  });

/** Splits each script that holds only strings, and updates the build's list and the scripts that import it. */
export function splitTexts(folder, outputs) {
  for (const file of Object.keys(outputs).filter((each) => each.endsWith('.js'))) {
    const code = readFileSync(`${folder}/${file}`, 'utf8');
    const exported = onlyTexts.exec(code)?.[1];
    if (!exported) continue;
    const texts = new Map([...code.matchAll(oneText)].map(([, name, text]) => [name, text]));
    const [source] = Object.keys(outputs[file].inputs);
    const pieces = new Map();
    for (const [name, alias] of namesIn(exported)) {
      const piece = file.replace('.js', `-${pieces.size}.js`);
      const lines = `var t=${texts.get(name)};export{t};`;
      writeFileSync(`${folder}/${piece}`, lines);
      outputs[piece] = { bytes: lines.length, inputs: { [source]: { bytesInOutput: lines.length } }, imports: [], exports: ['t'] };
      pieces.set(alias, piece);
    }
    importPieces(folder, outputs, file, pieces);
  }
}

function importPieces(folder, outputs, file, pieces) {
  // Some imports name nothing.
  const line = new RegExp(`import(?:\\{([^}]*)\\}from)?"\\./${file.replace('.', '\\.')}";`);
  for (const [importer, output] of Object.entries(outputs)) {
    if (!output.imports.some(({ path }) => path === file)) continue;
    const code = readFileSync(`${folder}/${importer}`, 'utf8');
    const [, braces] = line.exec(code);
    const names = braces ? namesIn(braces) : [];
    const lines = names.map(([name, alias]) => `import{t as ${alias}}from"./${pieces.get(name)}";`);
    writeFileSync(
      `${folder}/${importer}`,
      code.replace(line, () => lines.join('')),
    );
    const imports = names.map(([name]) => ({ path: pieces.get(name), kind: 'import-statement' }));
    output.imports = [...output.imports.filter(({ path }) => path !== file), ...imports];
  }
}
