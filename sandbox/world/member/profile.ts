import type { Wire } from '../../kernel/call';

/** An e-mail, phone, address, document or social-media account of a profile. */
export type Entry = Record<string, string | number | boolean | null | object>;

const lists = {
  emails: ['address', 'emailType'],
  phoneNumbers: ['number', 'phoneType', 'countryCode'],
  addresses: ['address', 'line1', 'line2', 'addressType', 'city', 'state', 'zip'],
  socialMedia: ['username', 'socialMediaPlatform'],
  travelDocuments: ['number', 'documentTypeCode'],
} as const;
type List = keyof typeof lists;

const texts = [
  'ageRange',
  'birthdate',
  'conversionId',
  'favoriteDestinations',
  'firstName',
  'gender',
  'lastName',
  'loyaltyNumber',
  'middleName',
  'addOns',
  'preferredFirstName',
  'preferredOrigin',
  'reasonForTravel',
  'seat',
  'transportation',
  'travelFor',
  'travelTo',
] as const;

/** A traveller's profile in the user service, for members and their saved companions alike. */
export type Profile = { id: string; userId: string | null; active: boolean } & Record<(typeof texts)[number], string | null> &
  Record<List, Entry[]>;

/** A new profile with the known values, which have the same form as a change. */
export function newProfile(id: string, userId: string | null, known: Wire): Profile {
  const none = [...texts.map((name) => [name, null]), ...Object.keys(lists).map((name) => [name, []])];
  return changeProfile({ ...Object.fromEntries(none), id, userId, active: true } as Profile, known);
}

/** Applies a change. Missing fields stay as they are. List entries are changed by their id, added if they have none, or removed. */
export function changeProfile(profile: Profile, change: Wire): Profile {
  for (const name of texts) if (change[name] !== undefined) profile[name] = change[name];
  for (const [name, fields] of Object.entries(lists) as [List, readonly string[]][]) {
    for (const { _destroy, ...given } of change[`${name}Attributes`] ?? []) {
      const known = profile[name].find(({ id }) => id === String(given.id));
      if (_destroy) profile[name] = profile[name].filter((entry) => entry !== known);
      else if (known) Object.assign(known, pick(given, fields));
      else profile[name].push({ ...Object.fromEntries(fields.map((field) => [field, null])), ...pick(given, fields), id: nextId(profile) });
    }
  }
  return profile;
}

const pick = (entry: Entry, fields: readonly string[]) =>
  Object.fromEntries(fields.filter((field) => field in entry).map((field) => [field, entry[field]!]));

const nextId = (profile: Profile) => {
  const taken = (Object.keys(lists) as List[]).flatMap((name) => profile[name].map(({ id }) => Number(id)));
  return String(Math.max(Number(profile.id) * 100, ...taken) + 1);
};
