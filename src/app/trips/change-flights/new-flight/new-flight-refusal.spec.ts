/*
 * A table of cases for newFlightRefusal. Each row overrides parts of one acceptable default
 * choice: the booked outbound flight moves to 6 March 2030 and the return flight stays on 9 March.
 * The row's pattern must match the message, and undefined means that the flight is accepted.
 */
import { anAvailability } from '../../../../testing/availability';
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import type { Passenger } from '../../../core/model/booking/booking';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import type { NewFlight } from './new-flight-refusal';
import { newFlightRefusal } from './new-flight-refusal';

/**
 * Times are local, without an offset. `more` is spread last, so a row can add legs to give the
 * flight a stop.
 */
const flight = (departure: string, arrival: string, more = {}) =>
  journeysOf(anAvailability([{ key: 'new', departure, arrival, noFlex: 80, ...more }]))[0]!;
const booked = (journeyKey: string, departure: string, arrival: string) =>
  aJourney({ journeyKey, segments: [aSegment({ legs: [aLeg({ designator: { departure, arrival } })] })] });
/**
 * The outbound flight lands on 5 March at 12:00 and the return flight leaves on 9 March at 08:00.
 * The default flight lies between the two, so the order of flights refuses it in neither
 * direction.
 */
const [out, back] = [
  booked('out', '2030-03-05T08:00:00', '2030-03-05T12:00:00'),
  booked('back', '2030-03-09T08:00:00', '2030-03-09T12:00:00'),
];
/**
 * The ages count on the day of departure, 6 March 2030 by default. Someone born on 2012-06-01 is
 * still 17 then, and an infant born on 2028-03-06 turns two that very day.
 */
const born = (dateOfBirth: string): Partial<Passenger> => ({ info: { dateOfBirth } });
const grownUp = born('1990-01-01');

// The edges matter most here: landing at 08:00 just as the return flight leaves at 08:00 is
// already refused. Guests of seventeen pass the check for an adult, so only the stop makes the
// difference between the last two rows.
it.each<[string, Partial<NewFlight> & { guests?: Partial<Passenger>[] }, RegExp | undefined]>([
  ['another flight', {}, undefined],
  [
    'the booked flight itself',
    { flight: { ...flight('2030-03-05T08:00:00', '2030-03-05T12:00:00'), journeyKey: 'out' } },
    /already on your/,
  ],
  [
    'an outbound flight that lands as the return flight leaves',
    { flight: flight('2030-03-09T04:00:00', '2030-03-09T08:00:00') },
    /after your return.* select both flights/,
  ],
  [
    'an outbound flight after a return flight that can’t change',
    { flight: flight('2030-03-20T08:00:00', '2030-03-20T12:00:00'), isReturnSelectable: false },
    /after your return.* cancel your booking/,
  ],
  [
    'an outbound flight after the return flight, which changes too',
    { flight: flight('2030-03-20T08:00:00', '2030-03-20T12:00:00'), isAdjustingJourneyFlags: [true, true] },
    undefined,
  ],
  [
    'a return flight before the booked outbound flight',
    { isOutbound: false, flight: flight('2030-03-04T08:00:00', '2030-03-04T12:00:00'), isAdjustingJourneyFlags: [false, true] },
    /before your outbound/,
  ],
  [
    'a return flight before the new outbound flight',
    {
      isOutbound: false,
      flight: flight('2030-03-06T08:00:00', '2030-03-06T12:00:00'),
      isAdjustingJourneyFlags: [true, true],
      newOutbound: flight('2030-03-07T08:00:00', '2030-03-07T12:00:00'),
    },
    /before your outbound/,
  ],
  [
    'a return flight after the new outbound flight',
    {
      isOutbound: false,
      flight: flight('2030-03-04T08:00:00', '2030-03-04T12:00:00'),
      isAdjustingJourneyFlags: [true, true],
      newOutbound: flight('2030-03-02T08:00:00', '2030-03-02T12:00:00'),
    },
    undefined,
  ],
  ['children without an adult', { guests: [born('2020-01-01')] }, /At least 1 adult/],
  ['an infant who turns two on the day', { guests: [{ ...grownUp, infant: { dateOfBirth: '2028-03-06' } }] }, /under the age of 2/],
  ['an infant who turns two the day after', { guests: [{ ...grownUp, infant: { dateOfBirth: '2028-03-07' } }] }, undefined],
  ['guests of seventeen, nonstop', { guests: [born('2012-06-01')] }, undefined],
  [
    'guests of seventeen, with a stop',
    { guests: [born('2012-06-01')], flight: flight('2030-03-06T08:00:00', '2030-03-06T12:00:00', { legs: [{}, {}] }) },
    /Unaccompanied Guests/,
  ],
])('accepts or refuses %s', (_, { guests = [grownUp], ...choice }, expected) => {
  // The row's choice is spread last, so it wins over the defaults. Its guests are taken out
  // beforehand, because they belong in the booking and not in the choice.
  const refusal = newFlightRefusal({
    flight: flight('2030-03-06T08:00:00', '2030-03-06T12:00:00'),
    isOutbound: true,
    committed: aBooking({ journeys: [out, back], guests }),
    isAdjustingJourneyFlags: [true, false],
    isReturnSelectable: true,
    ...choice,
  });
  // An accepted flight must give exactly undefined, so a row without a pattern fails on any
  // message at all.
  if (expected) expect(refusal).toMatch(expected);
  else expect(refusal).toBeUndefined();
});
