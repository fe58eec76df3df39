/*
 * Checks `betterBundle` on pairs of one-segment journeys in which the guests differ only by bundle
 * code. A code's position stands for the same guest before and after, because bundles are compared
 * guest by guest.
 */
import { aboard, aJourney, aSegment } from '../../../testing/bookings';
import { betterBundle } from './better-bundle';

type Codes = (string | undefined)[];
const flight = (codes: Codes) =>
  aJourney({ segments: [aSegment({ passengerSegment: aboard(...codes.map((bundleCode) => ({ bundleCode }))) })] });

// The columns hold the codes before and then now, the reverse of the order in which `betterBundle`
// takes its journeys.
it.each<[string, Codes, Codes, string | undefined]>([
  ['an upgrade of everybody', ['EZU', 'EZU'], ['BZU', 'BZU'], 'BZU'],
  ['an upgrade from a fare without a bundle', [undefined], ['EZU'], 'EZU'],
  ['a better bundle for a guest whose companion already had it', ['BZUG', 'EZU'], ['BZU', 'BZU'], 'BZU'],
  ['another flight on which a guest loses an upgrade', ['BZUG', 'EZU'], ['EZU', 'EZU'], undefined],
  ['a smaller bundle', ['AZU'], ['BZU'], undefined],
  ['the bare fare in place of one without a bundle', [undefined], ['NO'], undefined],
])('finds the better bundle after %s', (_, before, now, expected) => {
  expect(betterBundle(flight(now), flight(before))).toBe(expected);
});
