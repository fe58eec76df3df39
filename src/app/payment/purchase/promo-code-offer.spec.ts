/*
 * Only a booking with a record locator, an underpaid status and a group bundle is refused a promo
 * code; the rows that accept one each break one of these conditions.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { PaidStatus } from '../../core/model/wire-enums';
import { takesPromoCode } from './promo-code-offer';

it.each([
  ['GZUE', PaidStatus.UnderPaid, 'ABC123', false],
  ['GPLS', PaidStatus.UnderPaid, 'ABC123', false],
  ['GZUE', PaidStatus.PaidInFull, 'ABC123', true],
  ['GZUE', PaidStatus.UnderPaid, null, true],
  ['EZU', PaidStatus.UnderPaid, 'ABC123', true],
])('accepts a promo code for %s, %s under %s: %s', (bundleCode, paidStatus, recordLocator, takes) => {
  // The bundle code goes on the second journey, so a check that looked only at the first would
  // miss it.
  const journeys = [aJourney(), aJourney({ segments: [aSegment({ passengerSegment: aboard({}, { bundleCode }) })] })];
  expect(takesPromoCode(aBooking({ recordLocator, info: { paidStatus }, journeys }))).toBe(takes);
});
