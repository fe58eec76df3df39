/*
 * Runs saved addresses through `memberAddress` and `getUserInfo` together, since the first picks
 * and converts an address and the second drops it if it is invalid. The user's profile has no
 * addresses, so nothing can replace a refused one.
 */
import type { User } from '../../core/model/account';
import { getUserInfo, memberAddress } from './member-info';

const user = { profile: { id: '1', firstName: 'Maya', lastName: 'Kline', addresses: [] } } as unknown as User;
const saved = { lineOne: '1 Pier Road', city: 'Boston', provinceState: 'MA', postalCode: '02210-1234', countryCode: 'US' };

// '02210-1234' passes as nine digits once the hyphen is gone, '0221' has only four, and ON isn't
// among the accepted states.
it.each([
  ['a long zip', {}, { state: 'MA', zip: '022101234' }],
  ['a zip that is too short', { postalCode: '0221' }, undefined],
  ['a province of Canada', { provinceState: 'ON' }, undefined],
])('sends the issuer no address that it would refuse: %s', (_, change, told) => {
  const { address } = getUserInfo(user, memberAddress([{ ...saved, ...change }]));
  expect(address).toEqual(told && expect.objectContaining(told));
});

it('prefers the default address, then the contact address', () => {
  const [first, contact, last] = ['A', 'B', 'C'].map((lineOne) => ({ ...saved, lineOne }));
  const list = [first!, { ...contact!, addressTypeCode: 'C' }, last!];
  expect(memberAddress(list)?.addressLine1).toBe('B');
  expect(memberAddress([{ ...first!, default: true }, ...list.slice(1)])?.addressLine1).toBe('A');
  expect(() => getUserInfo(null, null)).toThrow('User does not have a profile');
});
