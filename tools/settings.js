import { openDirectives } from './headers.js';

function isJson(text) {
  try {
    return !!JSON.parse(text);
  } catch {
    return false;
  }
}

/** Keywords such as 'self', schemes and hosts with a wildcard are sources, too. */
const isSource = (text) => typeof text === 'string' && /^[^\s,;]+$/.test(text);

const isPolicy = (text) =>
  Object.entries(JSON.parse(text)).every(
    ([directive, sources]) => openDirectives.includes(directive) && Array.isArray(sources) && sources.every(isSource),
  );

const hasNoBlank = (text) => !/\s/.test(text);

/** `URL` alone would also accept quotes and commas in a host name. */
const isAddress = (text) => URL.canParse(text) && /^([\w.*-]+|\[.+\])$/.test(new URL(text).hostname);

/** Whether the headers can name its host. One of the app's own files has none. */
const isPlace = (text) => text.startsWith('/') || isAddress(text.includes('://') ? text : `https://${text}`);

/** May name a port. */
const isHostName = (text) => hasNoBlank(text) && !text.includes('/') && isAddress(`https://${text}`);

/** What a setting's description can demand: the words, the check, and what is wrong with a value that fails it. */
const demands = [
  [/JSON text/, isJson, 'is not JSON text'],
  [
    /by directive/,
    isPolicy,
    'is not written like {"img-src": ["https://pictures.example.com"]}, or names another directive than tools/headers.js',
  ],
  [/with https:\/\/|no slash at the end|or its path|the host that/, hasNoBlank, 'has a blank inside'],
  [/with https:\/\//, (value) => value.startsWith('https://'), "doesn't begin with https://"],
  [/with https:\/\//, isAddress, 'is not a correct address'],
  [/or its path|the host that/, isPlace, 'is not a correct address'],
  [/no slash at the end/, (value) => !value.endsWith('/'), 'has a slash at the end'],
  [/host name\b/, isHostName, 'is not a host name, which has no https://, slash or blank'],
  [/host names/, (value) => value.split(' ').filter(Boolean).every(isHostName), 'is not a list of host names'],
];

function mistakeIn(value, description) {
  if (value === undefined) return 'is missing';
  // Build servers pass a secret that nobody has entered as an empty text.
  if (!value.trim()) return description.endsWith('empty for none') ? undefined : 'is empty';
  return demands.find(([words, isMet]) => words.test(description) && !isMet(value.trim()))?.[2];
}

/** Names the settings that are missing or don't fit their descriptions in production-settings.json. */
export const mistakesIn = (values, descriptions) =>
  Object.entries(descriptions).flatMap(([name, description]) => {
    const mistake = mistakeIn(values[name], description);
    return mistake ? `${name} ${mistake} (${description})` : [];
  });
