/*
 * Checks that counts become numbers: adding "2" and 1 to 0 as they stand would give the text "021"
 * instead of 3.
 */
import { countSearchGuests, parsePassengerInfo } from './agency-link';

it('counts the guests when a link contains their numbers as text', () => {
  const guests = parsePassengerInfo('{"types":[{"type":"ADT","count":"2"},{"type":"CHD","count":1}]}');
  expect(guests.types.map(({ count }) => count)).toEqual([2, 1]);
  expect(countSearchGuests(guests)).toBe(3);
});
