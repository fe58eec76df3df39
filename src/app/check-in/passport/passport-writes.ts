import { TravelDocumentType } from '../../core/model/account';
import type { TravelDocument } from '../../core/model/booking/booking';
import { typedDate } from '../../core/model/forms/typed-date';
import { typedName } from '../../core/model/forms/typed-name';

/** A passport as entered in the form. */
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

/** A passport number as it is printed. People also type it in lower case, or with spaces. */
export const typedNumber = (typed: string) => typed.replace(/\s/g, '').toUpperCase();

/** The passport in the booking's format, where all given names after the first form one middle name. */
export function passportDocument({ givenNames, surname, issuedBy, ...values }: PassportValues): TravelDocument {
  const [, first = '', middle = ''] = /^(\S*)\s*(.*)$/.exec(typedName(givenNames)) ?? [];
  const name = { first, middle, last: typedName(surname) };
  return { documentTypeCode: TravelDocumentType.P, name, ...values, number: typedNumber(values.number), issuedByCode: issuedBy };
}

export const changedFields = (one: PassportValues, other: PassportValues) => PASSPORT_FIELDS.filter((field) => one[field] !== other[field]);

/** A request that a save sends to the airline. "verify" and "withdraw" change whether the passport counts as verified, "write" its data. */
export type PassportCall = 'withdraw' | 'write' | 'verify';

/**
 * The requests to send, in this order. `isLocked` means that the values come from a scan or a verified passport. The verification is
 * withdrawn before the values change, so that typed values never count as verified.
 */
export function passportCalls(passport: { isChanged: boolean; isVerified: boolean; isLocked: boolean }): PassportCall[] {
  const { isChanged, isVerified, isLocked } = passport;
  return [
    ...(isChanged && isVerified && !isLocked ? (['withdraw'] as const) : []),
    ...(isChanged ? (['write'] as const) : []),
    ...(!isVerified && isLocked ? (['verify'] as const) : []),
  ];
}
