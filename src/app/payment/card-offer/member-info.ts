/*
 * Builds the applicant's details for the issuer. `memberAddress` picks one saved address and
 * `getUserInfo` prefers it to one from the profile; both are first brought into the same shape,
 * with empty strings for missing parts. An address that fails the check is left out without an
 * error.
 */
import type { PersonAddress, ProfileAddress, User } from '../../core/model/account';
import { AddressTypeCode } from '../../core/model/account';
import { toUsOrCaRegionCode } from '../../core/model/forms/address-regions';
import type { MemberAddress, MemberInfo } from './offer-model';

/** Where the issuer sends cards: the states, the capital, two territories and military addresses. */
const US_STATES = new Set(
  (
    'AL AK AA AE AP AZ AR CA CO CT DE DC FL GA HI ID IL IN IA KS KY LA ME MD MA MI MN MS MO MT NE NV NH NJ NM NY NC ND OH OK OR PA PR RI ' +
    'SC SD TN TX UT VT VA VI WA WV WI WY'
  ).split(' '),
);

type Parts = Record<'line1' | 'line2' | 'city' | 'state' | 'zip', string | null | undefined>;

const toAddress = ({ line1, line2, city, state, zip }: Parts): MemberAddress => ({
  addressLine1: line1 ?? '',
  addressLine2: line2 ?? '',
  city: city ?? '',
  state: toUsOrCaRegionCode(state) ?? '',
  zip: (zip ?? '').replace('-', ''),
});

/**
 * Expects a zip without its hyphen: '02210-1234' arrives as '022101234' and passes, while '0221'
 * is too short. The second address line may be empty.
 */
const isValid = ({ addressLine1, city, state, zip }: MemberAddress) =>
  !!addressLine1 && !!city && US_STATES.has(state) && /^\d{5,9}$/.test(zip);

/** The saved address by which the issuer may recognise the member. */
export function memberAddress(addresses: readonly PersonAddress[]): MemberAddress | null {
  // Searches from the end, so the last of several default addresses wins, then the last contact
  // address, then the last of the list.
  const saved =
    addresses.findLast((address) => address.default) ??
    addresses.findLast(({ addressTypeCode }) => addressTypeCode === (AddressTypeCode.Contact as string)) ??
    addresses.at(-1);
  if (!saved) return null;
  const { lineOne, lineTwo, city, provinceState, postalCode } = saved;
  return toAddress({ line1: lineOne, line2: lineTwo, city, state: provinceState, zip: postalCode });
}

/**
 * Unlike `memberAddress`, this takes the first contact address, or else the first of the list.
 */
function profileAddress(addresses: readonly ProfileAddress[] | null | undefined): MemberAddress | null {
  const address = addresses?.find(({ addressType }) => addressType === (AddressTypeCode.Contact as string)) ?? addresses?.[0];
  if (!address) return null;
  const { line1, line2, city, state, zip } = address;
  return toAddress({ line1, line2, city, state, zip });
}

/** The applicant's details, without an address that the issuer wouldn't accept. */
export function getUserInfo(user: Partial<User> | null | undefined, saved: MemberAddress | null): MemberInfo {
  const profile = user?.profile;
  if (!profile) throw new Error('User does not have a profile');
  // Tries just these two candidates. If the chosen saved address is invalid, the other saved ones
  // aren't considered.
  const address = [saved, profileAddress(profile.addresses)].find((each) => each && isValid(each));
  return {
    firstName: profile.firstName ?? '',
    lastName: profile.lastName ?? '',
    phoneNumber: profile.phoneNumbers?.[0]?.number ?? '',
    emailAddress: profile.emails?.[0]?.address ?? '',
    ...(address && { address }),
  };
}
