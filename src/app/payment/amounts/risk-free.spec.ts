import { aBooking } from '../../../testing/bookings';
import { aHotel } from '../../../testing/hotels';
import { isRiskFree } from './risk-free';

// The flight leaves on May 1 at 16:00 UTC.
it.each([
  ['2024-04-24T15:59:00Z', {}, null, true],
  ['2024-04-24T15:59:00Z', {}, aHotel(), false],
  ['2024-04-24T16:01:00Z', {}, null, false],
  ['2024-04-20T10:00:00Z', { recordLocator: 'K7QM2X' }, null, false],
  ['2024-04-20T10:00:00Z', { journeys: [] }, null, false],
])('knows at %s whether a trip can be cancelled without a fee (%o)', (now, booking, hotel, expected) => {
  expect(isRiskFree(aBooking(booking), hotel, Date.parse(now))).toBe(expected);
});
