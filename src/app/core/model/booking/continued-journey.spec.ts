import { aBooking, aJourney } from '../../../../testing/bookings';
import { continuedJourney } from './continued-journey';

/** A word such as "A1:BOS-SEA" is a journey's key and its stations. */
const tripWith = (flights: string) =>
  aBooking({
    journeys: flights.split(' ').map((flight) => {
      const [journeyKey, origin, destination] = flight.split(/[:-]/) as [string, string, string];
      const journey = aJourney({ journeyKey });
      return { ...journey, designator: { ...journey.designator, origin, destination } };
    }),
  });

it.each([
  ['both flights have a new time', 'out1:BOS-SEA back1:SEA-BOS', 'out2:BOS-SEA back2:SEA-BOS', ['out1', 'back1']],
  ['the way back leaves from another airport', 'out1:BOS-SEA back1:SEA-BOS', 'out1:BOS-SEA back2:PAE-BOS', ['out1', 'back1']],
  ['the way out has been cancelled', 'out1:BOS-SEA back1:SEA-BOS', 'back1:SEA-BOS', ['back1']],
  ['the way out has been cancelled and the other flight moved', 'out1:BOS-SEA back1:SEA-BOS', 'back2:SEA-BOS', ['back1']],
  ['the flight is new on the trip', 'out1:BOS-SEA', 'out1:BOS-SEA back1:SEA-BOS', ['out1', undefined]],
])('finds the earlier flights if %s', (_, before, now, found) => {
  const booking = tripWith(now);
  expect(booking.journeys.map((journey) => continuedJourney(journey, booking, tripWith(before))?.journeyKey)).toEqual(found);
});

it('finds nothing without an earlier version', () => {
  const booking = tripWith('out1:BOS-SEA');
  expect(continuedJourney(booking.journeys[0]!, booking, null)).toBeUndefined();
});
