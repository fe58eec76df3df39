import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { getSeatDifferences } from '../../core/seats/seat-differences';
import { getReplacedSeats } from './seat-total';

it('counts the seat of a guest on a flight with a stop only once, although the record has it for each part', () => {
  const seats = ['first', 'second'].map((leg) => ({ unitKey: `${leg} 7A`, unitDesignator: '7A' }));
  const fees = [{ code: 'SEAT', flightReference: 'flight', serviceCharges: [{ amount: 20 }] }];
  const before = aBooking({ guests: [{ fees }], journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard({ seats }) })] })] });
  expect(getSeatDifferences(before).addedCount).toBe(1);
  expect(getReplacedSeats(aBooking({ journeys: [] }), before)).toEqual([{ passengerKey: 'guest 0', unitDesignator: '7A', price: 20 }]);
});
