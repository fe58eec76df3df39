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

const noBlank = [hasNoBlank, 'has a blank inside'];
const noSlash = [(value) => !value.endsWith('/'), 'has a slash at the end'];
const address = [
  noBlank,
  [(value) => value.startsWith('https://'), "doesn't begin with https://"],
  [isAddress, 'is not a correct address'],
];
const place = [noBlank, [isPlace, 'is not a correct address']];
const json = [isJson, 'is not JSON text'];

/** How a setting can be written: the checks, and what is wrong with a value that fails them. */
const forms = {
  text: [],
  'with https://': address,
  'with https:// and no slash at the end': [...address, noSlash],
  'with no slash at the end': [noBlank, noSlash],
  'host name': [[isHostName, 'is not a host name, which has no https://, slash or blank']],
  'host names, separated by spaces': [[(value) => value.split(' ').filter(Boolean).every(isHostName), 'is not a list of host names']],
  'host name or address': place,
  "an address, or the path of one of the app's own files": place,
  'JSON text': [json],
  'JSON text, by directive of the content security policy': [
    json,
    [isPolicy, 'is not written like {"img-src": ["https://pictures.example.com"]}, or names another directive than tools/headers.js'],
  ],
};

function mistakeIn(value, { form, mayBeEmpty }) {
  if (!(form in forms)) return 'has an unknown form in production-settings.json';
  if (value === undefined) return 'is missing';
  // Build servers pass a secret that nobody has entered as an empty text.
  if (!value.trim()) return mayBeEmpty ? undefined : 'is empty';
  return forms[form].find(([isMet]) => !isMet(value.trim()))?.[1];
}

/** Names the settings that are missing or written in another form than production-settings.json demands. */
export const mistakesIn = (values, settings) =>
  Object.entries(settings).flatMap(([name, setting]) => {
    const mistake = mistakeIn(values[name], setting);
    return mistake ? `${name} ${mistake} (${setting.is}: ${setting.form}${setting.mayBeEmpty ? '; empty for none' : ''})` : [];
  });
