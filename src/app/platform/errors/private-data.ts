/**
 * Fields that never leave in a report, at any depth and in any letter case: what names a person, pays, proves who someone is
 * or tells of their health.
 */
export const sanitizedProperties = [
  // Names, birth dates, ways to reach someone
  ...['first', 'middle', 'last', 'firstName', 'middleName', 'lastName', 'dateOfBirth', 'birthdate', 'info'],
  ...[
    'email',
    'emails',
    'emailAddress',
    'emailsAttributes',
    'accountEmail',
    'phone',
    'phoneNumber',
    'phoneNumbers',
    'phoneNumbersAttributes',
  ],
  ...['address', 'addresses', 'addressDetails', 'addressesAttributes', 'cardHolderAddress'],
  // Cards; `json` holds a changed card as a text
  ...['payment', 'payments', 'accountNumber', 'accountName', 'expiration', 'cvv', 'securedDetails', 'json'],
  // Passports and traveller numbers; notes on special services
  ...['travelDocuments', 'travelDocumentsAttributes', 'note', 'manifestComment'],
  // Live credentials
  ...['token', 'dotrezToken', 'navToken', 'digitalApiToken', 'accessToken', 'idToken', 'refreshToken', 'fcmToken', 'password', 'verifier'],
];

const names = new Set(sanitizedProperties.map((name) => name.toLowerCase()));
export const isPrivate = (name: string) => names.has(name.toLowerCase());

export const FILTERED = '[FILTERED]';

/** Takes card numbers and expiry dates out of a text, and private values out of the addresses in it. */
export function filterSensitiveText<T extends string | undefined>(text: T): T {
  return text
    ?.replace(/\b(?:\d[\s-]*){12,18}\d\b/g, FILTERED)
    .replace(/\b(?:0[1-9]|1[0-2])\/\d{2}\b/g, FILTERED)
    .replace(/([?&](\w+)=)[^&#\s"]*/g, (all, start: string, name: string) => (isPrivate(name) ? start + FILTERED : all)) as T;
}

/** A value as the JSON text that a report may carry; texts that hold JSON themselves are looked through too. */
export function reportableJson(value: unknown): string | undefined {
  try {
    return filterSensitiveText(JSON.stringify(value, (name, each: unknown) => (isPrivate(name) ? undefined : unfolded(each))));
  } catch {
    return undefined; // It refers to itself.
  }
}

/** A text in the form that a report may carry. */
export const reportableText = (text: string) => (unfolded(text) === text ? filterSensitiveText(text) : reportableJson(text)!);

function unfolded(value: unknown): unknown {
  if (typeof value !== 'string' || !/^\s*[[{]/.test(value)) return value;
  try {
    return JSON.parse(value) as unknown;
  } catch {
    return value;
  }
}

/** The same value with every text in it filtered. */
export const filterTexts = <T>(value: T) =>
  JSON.parse(JSON.stringify(value, (_, each: unknown) => (typeof each === 'string' ? filterSensitiveText(each) : each))) as T;
