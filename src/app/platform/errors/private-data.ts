/**
 * Fields that must never be sent in a report, at any depth and in any letter case. They identify a person, pay, prove an identity or reveal
 * health details.
 */
export const sanitizedProperties = [
  // Names, birth dates and contact details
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
  // Cards. `json` contains a changed card as a text
  ...['payment', 'payments', 'accountNumber', 'accountName', 'expiration', 'cvv', 'securedDetails', 'json'],
  // Passports, traveller numbers and notes on special services
  ...['travelDocuments', 'travelDocumentsAttributes', 'note', 'manifestComment'],
  // Live credentials
  ...['token', 'dotrezToken', 'navToken', 'digitalApiToken', 'accessToken', 'idToken', 'refreshToken', 'fcmToken', 'password', 'verifier'],
];

const names = new Set(sanitizedProperties.map((name) => name.toLowerCase()));
export const isPrivate = (name: string) => names.has(name.toLowerCase());

export const FILTERED = '[FILTERED]';

/** Removes card numbers and expiry dates from a text, and private values from the addresses in it. */
export function filterSensitiveText<T extends string | undefined>(text: T): T {
  return text
    ?.replace(/\b(?:\d[\s-]*){12,18}\d\b/g, FILTERED)
    .replace(/\b(?:0[1-9]|1[0-2])\/\d{2}\b/g, FILTERED)
    .replace(/([?&](\w+)=)[^&#\s"]*/g, (all, start: string, name: string) => (isPrivate(name) ? start + FILTERED : all)) as T;
}

/** A value as JSON text for a report. Also filters texts that contain JSON themselves. */
export function reportableJson(value: unknown): string | undefined {
  try {
    return filterSensitiveText(JSON.stringify(value, (name, each: unknown) => (isPrivate(name) ? undefined : unfolded(each))));
  } catch {
    return undefined; // The value refers to itself.
  }
}

/** A text that is safe to report. */
export const reportableText = (text: string) => (unfolded(text) === text ? filterSensitiveText(text) : reportableJson(text)!);

function unfolded(value: unknown): unknown {
  if (typeof value !== 'string' || !/^\s*[[{]/.test(value)) return value;
  try {
    return JSON.parse(value) as unknown;
  } catch {
    return value;
  }
}

/** A copy of the value with every text filtered. */
export const filterTexts = <T>(value: T) =>
  JSON.parse(JSON.stringify(value, (_, each: unknown) => (typeof each === 'string' ? filterSensitiveText(each) : each))) as T;
