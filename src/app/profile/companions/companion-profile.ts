import {
  mobilePhone,
  personalEmail,
  storedEmail,
  storedMobile,
  storedTravelerNumber,
  travelerNumber,
} from '../../core/account/profile-entries';
import type { Profile } from '../../core/model/account';
import type { PersonFields } from '../../core/model/forms/person-fields';
import { isoDate } from '../../core/model/forms/typed-date';
import { typedName } from '../../core/model/forms/typed-name';
import { dayOf } from '../../core/model/time/calendar-day';

export interface CompanionFields extends PersonFields {
  /** The companion's own Tavry Rewards number, if the traveller enters that in place of further details. */
  loyaltyNumber: string;
}

/** Converts the form's values into a profile. Its entries have no ids yet. */
export function companionProfile(fields: CompanionFields, withLoyalty: boolean): Partial<Profile> {
  const { firstName, middleName, lastName, gender, dateOfBirth, email, phoneNumber, knownTravelerNumber, loyaltyNumber } = fields;
  return {
    firstName: typedName(firstName),
    middleName: typedName(middleName),
    lastName: typedName(lastName),
    gender,
    birthdate: isoDate(dateOfBirth),
    ...(withLoyalty && { loyaltyNumber }),
    emails: [personalEmail({}, email)],
    phoneNumbers: [mobilePhone({}, phoneNumber)],
    travelDocuments: [travelerNumber({}, knownTravelerNumber)],
  };
}

/** Gives the typed entries the ids of the stored ones, so that a corrected entry replaces the old one and an emptied entry removes it. */
export const changeOf = (stored: Profile, { emails, phoneNumbers, travelDocuments, ...typed }: Partial<Profile>): Partial<Profile> => ({
  ...typed,
  id: stored.id,
  emails: emails?.map((entry) => ({ ...entry, id: storedEmail(stored)?.id })),
  phoneNumbers: phoneNumbers?.map((entry) => ({ ...entry, id: storedMobile(stored)?.id })),
  travelDocuments: travelDocuments?.map((entry) => ({ ...entry, id: storedTravelerNumber(stored)?.id })),
});

type Named = Pick<Partial<Profile>, 'firstName' | 'lastName' | 'birthdate'>;

export const isSamePerson = (one: Named, other: Named) =>
  one.firstName === other.firstName && one.lastName === other.lastName && dayOf(one.birthdate) === dayOf(other.birthdate);
