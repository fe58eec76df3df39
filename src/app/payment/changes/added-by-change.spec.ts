import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { addedByChange } from './added-by-change';

const bag = { ssrCode: 'CB1', ssrKey: 'bag' };
const boarding = { ssrCode: 'TQBY', ssrKey: 'boarding' };
const onBoard = { ssrCode: 'TQBY', code: 'PRB', flightReference: 'flight', serviceCharges: [] };
const tripWith = (bundleCode: string, ssrs: (typeof bag)[], fees: (typeof onBoard)[] = []) =>
  aBooking({
    journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard({ bundleCode, ssrs }) })] })],
    guests: [{ fees }],
  });

it('names what a change adds to a trip, but not what the trip had before', () => {
  const before = tripWith('EZU', [boarding], [onBoard]);
  expect(addedByChange(tripWith('BZU', [boarding, bag], [onBoard]), before, null)).toEqual([
    { title: 'Qirer Bundle', details: ['DEN - TPA'] },
    { title: 'DEN - TPA: 1 bag added', details: ['1 checked bag'] },
  ]);
  expect(addedByChange(before, before, null)).toEqual([]);
});
