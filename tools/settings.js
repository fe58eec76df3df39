function isJson(text) {
  try {
    return !!JSON.parse(text);
  } catch {
    return false;
  }
}

/** What a setting's description can demand: the words, the check, and what is wrong with a value that fails it. */
const demands = [
  ['JSON text', isJson, 'is not JSON text'],
  ['with https://', (value) => value.startsWith('https://'), "doesn't begin with https://"],
  ['no slash at the end', (value) => !value.endsWith('/'), 'has a slash at the end'],
];

function mistakeIn(value, description) {
  if (value === undefined) return 'is missing';
  // Build servers pass a secret that nobody has entered as an empty text.
  if (!value.trim()) return description.endsWith('empty for none') ? undefined : 'is empty';
  return demands.find(([words, isMet]) => description.includes(words) && !isMet(value.trim()))?.[2];
}

/** Names the settings that are missing or don't fit their descriptions in production-settings.json. */
export const mistakesIn = (values, descriptions) =>
  Object.entries(descriptions).flatMap(([name, description]) => {
    const mistake = mistakeIn(values[name], description);
    return mistake ? `${name} ${mistake} (${description})` : [];
  });
