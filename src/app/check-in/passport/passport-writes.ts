import { TravelDocumentType } from '../../core/model/account';
import type { TravelDocument } from '../../core/model/booking/booking';
import { typedDate } from '../../core/model/forms/typed-date';

/** A passport as the form holds it. */
export interface PassportValues {
  givenNames: string;
  surname: string;
  /** "Male" or "Female" */
  gender: string;
  /** MM/DD/YYYY */
  dateOfBirth: string;
  nationality: string;
  birthCountry: string;
  number: string;
  /** MM/DD/YYYY */
  expirationDate: string;
  issuedBy: string;
}

export const passportValues = (passport: TravelDocument | undefined): PassportValues => ({
  givenNames: [passport?.name?.first, passport?.name?.middle].filter(Boolean).join(' '),
  surname: passport?.name?.last ?? '',
  gender: passport?.gender ?? '',
  dateOfBirth: typedDate(passport?.dateOfBirth),
  nationality: passport?.nationality ?? '',
  birthCountry: passport?.birthCountry ?? '',
  number: passport?.number ?? '',
  expirationDate: typedDate(passport?.expirationDate),
  issuedBy: passport?.issuedByCode ?? '',
});

export const PASSPORT_FIELDS = Object.keys(passportValues(undefined)) as (keyof PassportValues)[];

/** The passport as the booking keeps it: all given names but the first are one middle name. */
export function passportDocument({ givenNames, surname, issuedBy, ...values }: PassportValues): TravelDocument {
  const [, first = '', middle = ''] = /^(\S*)\s*(.*)$/.exec(givenNames.trim()) ?? [];
  const name = { first, middle, last: surname.trim() };
  return { documentTypeCode: TravelDocumentType.P, name, ...values, number: values.number.trim(), issuedByCode: issuedBy };
}

export const changedFields = (one: PassportValues, other: PassportValues) => PASSPORT_FIELDS.filter((field) => one[field] !== other[field]);

/** What a save tells the airline. "verify" and "withdraw" mark the passport, "write" changes it. */
export type PassportCall = 'withdraw' | 'write' | 'verify';

/**
 * What has to be told, in this order. `isLocked` means that the values are those of a scan or of a verified passport.
 * The mark is withdrawn before the values change: in between, nothing typed may count as verified.
 */
export function passportCalls(passport: { isChanged: boolean; isVerified: boolean; isLocked: boolean }): PassportCall[] {
  const { isChanged, isVerified, isLocked } = passport;
  return [
    ...(isChanged && isVerified && !isLocked ? (['withdraw'] as const) : []),
    ...(isChanged ? (['write'] as const) : []),
    ...(!isVerified && isLocked ? (['verify'] as const) : []),
  ];
}
