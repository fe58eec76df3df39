/**
 * Decides what a report may contain. Everything that the app sends to monitoring or to the crash reporter passes through this file. It lists
 * what is allowed, so that a new field or label can't reveal whose trip it was.
 */

/** Takes the place of whatever isn't allowed. */
const HIDDEN = '*';

/** The fields whose codes may be sent. */
const CODES: ReadonlySet<string> = new Set([
  // What has failed, and where
  ...['code', 'errorCode', 'error_code', 'errorType', 'status', 'statusCode', 'operation', 'operationName', 'component', 'missing'],
  ...['paidStatus', 'expectedStatus', 'expectedPaidStatus'],
  // What was requested
  ...['ssrCode', 'ssrCodes', 'ssrs', 'bundleCode', 'fareType', 'productClass', 'documentTypeCode', 'paymentMethodCode'],
  ...['origin', 'destination', 'departureStation', 'arrivalStation', 'stationCode', 'stationCodes', 'flight', 'beginDate', 'endDate'],
  // Prices that differ from what the traveller saw, and why
  ...['outboundFareDiff', 'inboundFareDiff', 'committedBookingTotal', 'bookingInStateTotal', 'repriceAmount', 'balDue', 'said'],
  ...['farePrice', 'baseFare', 'baseFarePoints', 'bundlePrice', 'bundleFee', 'promo_code', 'brand'],
  // The device
  ...['platform', 'os', 'browser', 'version'],
]);

/** The attributes with which a recording shows how the page looked, and how the app itself calls a button. */
const LOOKS: ReadonlySet<string> = new Set([
  ...['class', 'style', '_cssText', 'rr_width', 'rr_height', 'rr_scrollTop', 'rr_scrollLeft', 'width', 'height', 'size', 'color', 'fill'],
  ...['rel', 'type', 'role', 'slot', 'part', 'mode', 'dir', 'lang', 'sharedtrackclick', 'tracklabel'],
]);

const LOOKS_LIKE_CODE = /^[\w.:+-]{1,40}$/;

/** Names in the code begin with a small letter. Names of people and places, and the codes of trips, don't. */
const NAME_IN_CODE = /^[a-z_$][\w$.:-]*$/;
/** Travellers may type their names with small letters only. */
const CAMEL_CASE = /^[a-z_$]+[A-Z][\w$]*$/;

/** Addresses begin with a host, or after a blank, a quotation mark or the like. */
const ADDRESS = /(?::\/\/|(?<![^\s"'`(=<])(?:\/|\?\w+=))[^\s"'`)<>]*/g;
/** Each part of an address that doesn't begin with a small letter, such as the code of a trip. */
export const PRIVATE_PART = /(?<=^\/|[^/:]\/)(?![a-z/])[^/?#\s"]+/g;

const ATTRIBUTE = /\[[\w-]+=".*?"\]/gs;
/** Begins with the word after which browsers quote a name from the code, as in "(reading 'name')". */
const QUOTED = /(\b(?:reading|setting|evaluating|property|parameter|execute) )?(?<!\w)(["'`])(.*?)\2(?!\w)/gs;
const EMAIL = /(?<![\w.+-])[\w.+-]+@[\w-]+(?:\.[\w-]+)*\.[a-z]{2,}/gi;
const CARD_NUMBER = /\b(?:\d[\s-]*){12,18}\d\b/g;
const EXPIRY = /\b(?:0[1-9]|1[0-2])\/\d{2}\b/g;
const JSON_START = /\{\s*["}]|\[\s*["{[]/;

/** A text without addresses of trips, labels of elements, and what was typed: a message, a stack, or a step that led to an error. */
export function reportableText<T extends string | undefined>(text: T): T {
  if (!text) return text;
  const start = text.search(JSON_START);
  if (start < 0) return plainText(text) as T;
  const end = endOfJson(text, start);
  return (plainText(text.slice(0, start)) + (reportableJson(text.slice(start, end)) ?? HIDDEN) + reportableText(text.slice(end))) as T;
}

/** A value as JSON. The names of its fields stay, and so do the codes in the listed ones. */
export function reportableJson(value: unknown, name = ''): string | undefined {
  try {
    const copy: unknown = JSON.parse(typeof value === 'string' ? value : JSON.stringify(value));
    return JSON.stringify(reportableValue(copy, name));
  } catch {
    return undefined; // The value refers to itself, or was cut off.
  }
}

/** The value of a field: itself if it says nothing about anybody, or if the list allows it. */
export function reportableValue(value: unknown, name: string): unknown {
  if (Array.isArray(value)) return value.map((each) => reportableValue(each, name));
  if (typeof value === 'object' && value !== null)
    return Object.fromEntries(Object.entries(value).map(([field, each]) => [field, reportableValue(each, field)]));
  if (typeof value === 'string' && /^\s*[[{]/.test(value)) return reportableJson(value, name) ?? HIDDEN;
  if (value === undefined || value === null || value === '' || typeof value === 'boolean') return value;
  return CODES.has(name) && LOOKS_LIKE_CODE.test(value as string) ? value : HIDDEN;
}

/** A copy of a report of which every text is reportable. */
export const reportableTexts = <T>(report: T) =>
  JSON.parse(JSON.stringify(report, (_, each: unknown) => (typeof each === 'string' ? reportableText(each) : each))) as T;

/** A copy of the crash reporter's event. Its metadata stays as it is: it isn't sent, and refers to the reporter itself. */
export const reportableEvent = <E extends { sdkProcessingMetadata?: unknown }>({ sdkProcessingMetadata, ...event }: E) =>
  ({ ...reportableTexts(event), sdkProcessingMetadata }) as E;

/** The attributes of a recorded element. */
export const reportableAttributes = (attributes: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(attributes).map(([name, value]) => {
      const isHarmless = typeof value !== 'string' || ['', 'true', 'false'].includes(value) || LOOKS.has(name);
      return [name, isHarmless ? value : HIDDEN];
    }),
  );

function plainText(text: string) {
  return text
    .replace(ATTRIBUTE, '')
    .replace(ADDRESS, (address) => address.replace(/[?#].*/, '').replace(PRIVATE_PART, HIDDEN))
    .replace(QUOTED, (all, before = '', mark: string, words: string) => {
      const isHarmless = (before ? NAME_IN_CODE : CAMEL_CASE).test(words) || isHarmlessAddress(words);
      return isHarmless ? all : before + mark + HIDDEN + mark;
    })
    .replace(EMAIL, HIDDEN)
    .replace(CARD_NUMBER, HIDDEN)
    .replace(EXPIRY, HIDDEN);
}

/** The private parts of an address are hidden by now. */
const isHarmlessAddress = (words: string) =>
  /^(?:\w+:\/)?\//.test(words) && words.split('/').every((part) => !part || part === HIDDEN || NAME_IN_CODE.test(part));

/** Where the JSON that begins at `start` ends. If it was cut off, that is the end of the text. */
function endOfJson(text: string, start: number) {
  let depth = 0;
  for (const { 0: mark, index } of text.slice(start).matchAll(/"(?:\\.|[^"\\])*"|[[\]{}]/gs)) {
    if (mark === '{' || mark === '[') depth++;
    else if (mark === '}' || mark === ']') depth--;
    if (!depth) return start + index + 1;
  }
  return text.length;
}
