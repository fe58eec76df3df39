import type { Profile } from '../model/account';

/** A postal code of any country that the airline serves. Addresses without one are not sent. */
const POSTAL_CODE = /^[A-Za-z0-9][A-Za-z0-9 -]{1,8}[A-Za-z0-9]$/;

/** Entries for a nested update: a saved one without a value is removed, and a new one without a value is left out. */
const attributes = <T extends { id?: string | null }>(entries: readonly T[] | null | undefined, value: (entry: T) => unknown) =>
  (entries ?? []).filter((entry) => entry.id || value(entry)).map((entry) => ({ ...entry, _destroy: !value(entry) }));

/** Converts a profile, or only its changes, to the user service's format. */
export function profileToProfileAttributes(profile: Partial<Profile>) {
  const { userId, emails, phoneNumbers, addresses, socialMedia, travelDocuments, ...rest } = profile;
  return {
    ...rest,
    emailsAttributes: attributes(emails, (email) => email.address),
    phoneNumbersAttributes: attributes(phoneNumbers, (phone) => phone.number),
    addressesAttributes: attributes(addresses, (address) => address.line1).filter(({ zip }) => POSTAL_CODE.test(zip ?? '')),
    socialMediaAttributes: attributes(socialMedia, (account) => account.username).map(
      ({ id, username, socialMediaPlatform, _destroy }) => ({
        id,
        username,
        socialMediaPlatformId: socialMediaPlatform?.id,
        _destroy,
      }),
    ),
    travelDocumentsAttributes: attributes(travelDocuments, (document) => document.number),
  };
}
