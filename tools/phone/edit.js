import { existsSync, readFileSync, writeFileSync } from 'node:fs';

/** Rewrites a file of the native project, and leaves it alone if nothing changes. */
export function edit(file, ...changes) {
  const before = existsSync(file) ? readFileSync(file, 'utf8') : '';
  const after = changes.reduce((text, change) => change(text, file), before);
  if (after !== before) writeFileSync(file, after);
}

/** Adds lines in front of each place that matches the pattern, unless the file already contains `key`. */
export const addBefore = (pattern, key, lines) => (text, file) => {
  if (text.includes(key)) return text;
  if (!pattern.test(text))
    throw new Error(`${file} has no ${pattern}, so "${key}" can't be added. Capacitor's template must have changed.`);
  return text.replace(pattern, (place) => lines + place);
};

/** Replaces every value of a setting. The pattern matches what stands in front of it. */
export const setValue = (pattern, value) => (text, file) => {
  if (!pattern.test(text)) throw new Error(`${file} has no ${pattern}. Capacitor's template must have changed.`);
  return text.replaceAll(pattern, (_, name) => name + value);
};
