/*
 * Runs `addedByChange` on two versions of one trip, built by `tripWith`, that differ in bundle,
 * bag and lap infant. Boarding and the `onBoard` fee are in both versions, so their absence from
 * the result shows that unchanged items stay out.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Passenger } from '../../core/model/booking/booking';
import { addedByChange } from './added-by-change';

const bag = { ssrCode: 'CB1', ssrKey: 'bag' };
const boarding = { ssrCode: 'TQBY', ssrKey: 'boarding' };
const onBoard = { ssrCode: 'TQBY', code: 'PRB', flightReference: 'flight', serviceCharges: [] };
const tripWith = (bundleCode: string, ssrs: (typeof bag)[], guest: Partial<Passenger> = {}) =>
  aBooking({
    journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard({ bundleCode, ssrs }) })] })],
    guests: [{ fees: [onBoard], ...guest }],
  });

it('names what a change adds to a trip, but not what the trip had before', () => {
  const before = tripWith('EZU', [boarding]);
  const after = tripWith('BZU', [boarding, bag], { infant: { name: { first: 'Yui', last: 'Sato' } } });
  expect(addedByChange(after, before, null)).toEqual([
    { title: 'Yui Sato', details: ['Lap infant added'] },
    { title: 'Qirer Bundle', details: ['DEN - TPA'] },
    { title: 'DEN - TPA: 1 bag added', details: ['1 checked bag'] },
  ]);
  expect(addedByChange(before, before, null)).toEqual([]);
  // With another key the flight counts as replaced rather than kept, yet the move from EZU to BZU
  // must still be named.
  after.journeys[0]!.journeyKey = 'another flight';
  expect(addedByChange(after, before, null)).toContainEqual({ title: 'Qirer Bundle', details: ['DEN - TPA'] });
});
