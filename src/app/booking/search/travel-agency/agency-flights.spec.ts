/*
 * Checks that a journey is sold only if each of its flights has seats for the whole group.
 */
import { anAvailability } from '../../../../testing/availability';
import { ProductClass } from '../../../core/model/booking/booking-codes';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { buildFareKeys } from './agency-flights';

// With 9 and 1 seats, one guest fits on both flights; two fail on the second, so no key is left.
it('sells no fare if one of the flights has too few seats for it', () => {
  const availability = anAvailability([{ noFlex: 80, seats: [9, 1] }]);
  const sold = (guests: number) => buildFareKeys(availability, journeysOf(availability), () => ProductClass.NO, guests);
  expect(sold(1)).toEqual([{ journeyKey: 'flight 0', fareAvailabilityKey: 'NO flight 0' }]);
  expect(sold(2)).toEqual([]);
});
