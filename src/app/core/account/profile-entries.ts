/*
 * Finds the one mobile number, personal email or traveller number in a profile's lists, and builds
 * the entry that a typed value should be sent as. Each builder takes the id from the matching
 * finder, or null if nothing is stored yet.
 */
import type { Profile, ProfileEmail, ProfilePhoneNumber, ProfileTravelDocument } from '../model/account';
import { TravelDocumentType } from '../model/account';
import { EmailType, PhoneType } from '../model/booking/booking-codes';
import { digitsOf } from '../model/forms/field-rule';
import type { TypedPhone } from '../model/forms/typed-phone';

// A stored entry keeps its id, because a correction would otherwise become a second entry. An empty one is removed.

export const storedMobile = ({ phoneNumbers }: Partial<Profile>) =>
  phoneNumbers?.find(({ phoneType }) => phoneType === (PhoneType.Mobile as string));
/**
 * If a profile has two personal emails, the first one in the list is found, so a correction
 * changes that one and leaves the second alone.
 */
export const storedEmail = ({ emails }: Partial<Profile>) => emails?.find(({ emailType }) => emailType === (EmailType.Personal as string));
export const storedTravelerNumber = ({ travelDocuments }: Partial<Profile>) =>
  travelDocuments?.find(({ documentTypeCode }) => documentTypeCode === (TravelDocumentType.K as string));

export const mobilePhone = (of: Partial<Profile>, { countryCallingCode, nationalNumber }: TypedPhone): ProfilePhoneNumber => ({
  id: storedMobile(of)?.id ?? null,
  number: digitsOf(nationalNumber),
  phoneType: PhoneType.Mobile,
  countryCode: `+${digitsOf(countryCallingCode)}`,
});

/**
 * Spaces alone are trimmed to an empty address. `profileToProfileAttributes` then marks the entry
 * for removal if it has an id, and leaves it out if the id is null.
 */
export const personalEmail = (of: Partial<Profile>, address: string): ProfileEmail => ({
  id: storedEmail(of)?.id ?? null,
  address: address.trim(),
  emailType: EmailType.Personal,
});

export const travelerNumber = (of: Partial<Profile>, number: string): ProfileTravelDocument => ({
  id: storedTravelerNumber(of)?.id ?? null,
  number: number.trim(),
  documentTypeCode: TravelDocumentType.K,
});
