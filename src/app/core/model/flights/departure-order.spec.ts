/*
 * Checks that journeys and bookings are ordered by UTC instants, not by station clocks. One helper
 * builds the journeys and varies only day and departure offset, so the expected orders follow from
 * the day numbers and the fixed clock.
 */
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { futureBookingsByDepartureDateSort, getNextJourney, journeysByDepartureDateSort } from './departure-order';

const on = (day: string, departureTimeVariant = -360) => {
  const designator = { departure: `2024-05-${day}T10:00:00`, arrival: `2024-05-${day}T15:20:00` };
  return aJourney({
    journeyKey: day,
    segments: [aSegment({ legs: [aLeg({ designator, legInfo: { departureTimeVariant, arrivalTimeVariant: -240 } })] })],
  });
};
/**
 * The journey of the 5th is under way at this instant: it left at 10:00 plus 6 hours, 16:00 UTC,
 * and lands at 15:20 plus 4 hours, 19:20 UTC.
 */
const now = Date.parse('2024-05-05T17:00:00Z');

it('orders journeys by departure across time zones', () => {
  expect(journeysByDepartureDateSort(on('05', -240), null, on('05', -360), null)).toBe(-2 * 3_600_000);
});

it('sorts bookings by their next journey, and finished ones last', () => {
  // The days compared are none, the 8th and the 5th; by first journeys, the 2nd would put `soon`
  // ahead of `underWay`.
  const [over, soon, underWay] = [[on('01')], [on('02'), on('08')], [on('05'), on('20')]].map((journeys) => aBooking({ journeys }));
  const order = [over!, soon!, underWay!].sort((a, b) => futureBookingsByDepartureDateSort(a, null, b, null, now));
  expect(order).toEqual([underWay, soon, over]);
});

it.each([
  ['the current one', ['01', '05', '08'], '05'],
  ['the first one if all have arrived', ['01', '02'], '01'],
])('returns as the next journey %s', (_, days, next) => {
  expect(getNextJourney(aBooking({ journeys: days.map((day) => on(day)) }), null, now)?.journeyKey).toBe(next);
});
