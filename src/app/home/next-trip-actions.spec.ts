import { aBooking, aJourney, aLeg, aSegment } from '../../testing/bookings';
import { nextTripData } from '../flight-status/next-trip/next-trip-data';
import { NOTHING_OPEN } from '../trips/self-service/self-servable-info';
import { getNextTripChangedFlightInfo } from './next-trip-actions';

it.each([
  ['2027-02-01T12:00:00Z', 1],
  ['2027-02-01T14:59:00Z', 1],
  ['2027-02-01T15:01:00Z', 0],
])('takes the rental car along until the first flight has left by its station’s clock: at %s %d', (now, cars) => {
  const designator = { departure: '2027-02-01T10:00:00', arrival: '2027-02-01T13:00:00' };
  const leg = aLeg({ designator, legInfo: { departureTimeVariant: -300, arrivalTimeVariant: -300 } });
  const booking = aBooking({ journeys: [aJourney({ segments: [aSegment({ legs: [leg] })] })], addOns: [{}] as never });
  const trip = nextTripData(booking, NOTHING_OPEN, {}, Date.parse('2027-02-01T06:00:00Z'))!;
  expect(getNextTripChangedFlightInfo(trip, Date.parse(now)).addOns).toHaveLength(cars);
});
