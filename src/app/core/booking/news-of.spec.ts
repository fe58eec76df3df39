/*
 * Compares two states of a trip and checks the message that `newsOf` makes of them, each row
 * giving the state before, the state now and a pattern. Flights are matched by journey key, so
 * `/^$/` demands an empty text when only their order differs.
 */
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { LegStatus } from '../model/wire-enums';
import { newsOf } from './news-of';

const flight = (journeyKey: string, status = LegStatus.Normal) =>
  aJourney({
    journeyKey,
    segments: [aSegment({ identifier: { carrierCode: 'TV', identifier: '12' }, legs: [aLeg({ legInfo: { status } })] })],
  });
const trip = (...journeys: ReturnType<typeof flight>[]) => aBooking({ journeys });
const { Canceled } = LegStatus;

// A missing flight outranks a canceled one: with `out` gone and `back` canceled, the general text
// wins. It also counts if the missing flight was canceled before.
it.each([
  ['nothing, if only the order has changed', trip(flight('out'), flight('back')), trip(flight('back'), flight('out')), /^$/],
  ['that a flight is gone', trip(flight('out'), flight('back')), trip(flight('back')), /^Your trip has changed/],
  [
    'that a flight is gone, rather than that the other one is canceled',
    trip(flight('out'), flight('back')),
    trip(flight('back', Canceled)),
    /^Your trip has/,
  ],
  ['that a flight is canceled', trip(flight('out'), flight('back')), trip(flight('out'), flight('back', Canceled)), /won't leave/],
  [
    'nothing about a flight that was canceled before',
    trip(flight('out', Canceled), flight('back')),
    trip(flight('out', Canceled), flight('back')),
    /^$/,
  ],
  ['that a canceled flight is gone', trip(flight('out', Canceled), flight('back')), trip(flight('back')), /^Your trip has changed/],
])('tells %s', (_, before, now, told) => {
  expect(newsOf(before, now)).toMatch(told);
});
