import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Journey } from '../../core/model/booking/booking';
import { journeySeatsMovedCheck, lostSeatsText } from './lost-seats';

const journey = (...segments: (string | null)[][]): Journey =>
  aJourney({
    segments: segments.map((seats, i) =>
      aSegment({
        segmentKey: `segment ${i}`,
        passengerSegment: aboard(...seats.map((seat) => ({ seats: seat ? [{ unitKey: seat, unitDesignator: seat }] : [] }))),
      }),
    ),
  });

it.each([
  ['every guest sits where they sat', journey(['4A', '4B']), journey(['4A', '4B']), true],
  ['two have swapped seats', journey(['4A', '4B']), journey(['4B', '4A']), false],
  ['one has no seat', journey(['4A', '4B']), journey(['4A', null]), false],
  ['there is an additional flight', journey(['4A']), journey(['4A'], [null]), false],
  ['there is an additional flight, and there were no seats', journey([null]), journey([null], [null]), true],
  ['there is one flight fewer', journey(['4A'], ['7C']), journey(['4A']), true],
])('compares the seats before and after the move when %s: %#', (_, before, now, expected) => {
  expect(journeySeatsMovedCheck(before, now)).toBe(expected);
});

const ALL = 'Your seat selection did not carry over from your prior reservation.';
const SOME = 'Some seats did not carry over from your prior reservation:';

it.each<[string, now: Journey[], text: string]>([
  ['everybody on the changed flight', [journey([null, null])], ALL],
  ['one guest', [journey(['4A', null])], `${SOME} DEN to TPA for Ben &amp; Co.`],
  ['everybody on one of two changed flights', [journey(['4A', '4B']), journey([null, null])], `${SOME} DEN to TPA.`],
  ['one guest, once the other has a new seat', [journey(['9C', null])], `${SOME} DEN to TPA for Ben &amp; Co.`],
  ['nobody, once everybody has a new seat', [journey(['9C', '9D']), journey(['4B', '4A'])], ''],
  ['everybody on an additional flight', [journey(['9C', '9D'], [null, null])], `${SOME} DEN to TPA.`],
  ['nobody, once everybody has new seats on both flights', [journey(['9C', '9D'], ['7A', '7B'])], ''],
])('says whose seats are lost after a flight change: those of %s', (_, now, text) => {
  const before = [journey(['4A', '4B']), journey(['4A', '4B'])];
  const journeys = before.map((old, i) => (now[i] ? { ...now[i], journeyKey: `new ${i}` } : old));
  const names = new Map([
    ['guest 0', 'Ann'],
    ['guest 1', 'Ben & Co'],
  ]);
  expect(lostSeatsText(aBooking({ journeys: before }), aBooking({ journeys }), names)).toBe(text);
});
