import { aBooking } from '../../../testing/bookings';
import { isRiskFree } from './risk-free';

// The flight leaves on May 1 at 16:00 UTC.
it.each([
  ['2024-04-24T15:59:00Z', {}, true],
  ['2024-04-24T16:01:00Z', {}, false],
  ['2024-04-20T10:00:00Z', { recordLocator: 'K7QM2X' }, false],
  ['2024-04-20T10:00:00Z', { journeys: [] }, false],
])('knows at %s whether a trip can be cancelled without a fee (%o)', (now, booking, expected) => {
  expect(isRiskFree(aBooking(booking), Date.parse(now))).toBe(expected);
});
