/*
 * Checks which services of an old journey are bought again on its replacement, which are reported
 * as lost, and which are dropped without a word. The helpers build a new journey for three guests
 * and offers whose keys name the code and the guest, so each expectation shows who gets what.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { requestsToResell } from './requests-to-resell';
import type { SsrAvailability } from './ssr-availability';

const guests = ['guest 0', 'guest 1', 'guest 2'];
/**
 * Each code is offered to all three guests with two left, a number that matters only for pets. The
 * same helper builds the list of what bundles contain, where only the codes count.
 */
const offersOf = (...codes: string[]): SsrAvailability => ({
  journeySsrs: [
    {
      journeyKey: 'new',
      ssrs: codes.map((ssrCode) => ({
        ssrCode,
        available: 2,
        passengersAvailability: guests.map((key) => ({ key, value: { passengerKey: key, price: 0, ssrKey: `${ssrCode} for ${key}` } })),
      })),
    },
  ],
  segmentSsrs: [],
});
/** The new flight, on which all guests have this bundle. */
const to = (bundleCode?: string) =>
  aJourney({ journeyKey: 'new', segments: [aSegment({ passengerSegment: aboard(...guests.map(() => ({ bundleCode }))) })] });
/**
 * The old key must not turn up in the results, which hold the keys of the new offers.
 */
const asked = (ssrCode: string, note: string | null = null) => ({ ssrCode, ssrKey: `old ${ssrCode}`, note });

it('resells special services unless they were a benefit or are in the new bundle', () => {
  // Without a bundle, CB1 counts as bought even though it has no fee. COB is dropped because the
  // new bundles contain it, WIFI and PRTY because they don't follow guests, and OFOP because of
  // its note.
  const ssrs = [asked('WCHR', 'Aisle'), asked('CB1'), asked('COB'), asked('WIFI'), asked('PRTY'), asked('OFOP', 'Loyalty Benefit')];
  const from = aJourney({ segments: [aSegment({ passengerSegment: aboard({}, { ssrs }) })] });
  const { keys, lost } = requestsToResell(aBooking(), from, to(), offersOf('WCHR', 'CB1', 'COB', 'WIFI', 'PRTY', 'OFOP'), offersOf('COB'));
  expect(keys).toEqual([
    { ssrKey: 'WCHR for guest 1', count: 1, note: 'Aisle' },
    { ssrKey: 'CB1 for guest 1', count: 1 },
  ]);
  expect(lost).toEqual([]);
});

it.each([
  ['buys it again for a flight without it', 'EZU', 'EZU', ['TQBY for guest 0']],
  ['leaves it out if the new bundle includes it', 'EZU', 'AZU', []],
  ['leaves it out if it came with the old bundle', 'AZU', 'EZU', []],
])('priority boarding: %s', (_, before, now, expected) => {
  const ssrs = [asked('TQBY')];
  const from = aJourney({ segments: [aSegment({ passengerSegment: aboard({ bundleCode: before, ssrs }) })] });
  // The fee marks the service as bought. Its `ssrCode` takes precedence over `code`, so PRB
  // doesn't prevent the match.
  const fees = before === 'AZU' ? [] : [{ ssrCode: 'TQBY', code: 'PRB', flightReference: 'flight' }];
  const { keys, lost } = requestsToResell(aBooking({ guests: [{ fees }] }), from, to(now), offersOf('TQBY'), offersOf());
  expect(keys.map(({ ssrKey }) => ssrKey)).toEqual(expected);
  expect(lost).toEqual([]);
});

it('resells a bag of a guest with a bundle only if the guest has bought it for this flight', () => {
  const withBags = { bundleCode: 'BZU', ssrs: [asked('COB'), asked('CB1'), asked('CB2'), asked('KID2')] };
  const from = aJourney({ segments: [aSegment({ passengerSegment: aboard(withBags, withBags) })] });
  const fee = (ssrCode: string, flightReference: string) => ({ ssrCode, code: ssrCode, flightReference });
  // COB is in the new bundles. The CB1 fee is for another flight, so that bag counts as part of
  // the old bundle, while CB2 has a fee for this one. KID2 needs no fee, because it is neither a
  // bag nor a bundled extra.
  const booking = aBooking({ guests: [{ fees: [fee('CB2', 'flight'), fee('CB1', 'flight back')] }, {}] });
  const { keys } = requestsToResell(booking, from, to('EZU'), offersOf('COB', 'CB1', 'CB2', 'KID2'), offersOf('COB'));
  expect(keys.map(({ ssrKey }) => ssrKey)).toEqual(['CB2 for guest 0', 'KID2 for guest 0', 'KID2 for guest 1']);
});

it('names what has no offer for the new flight, and the third pet when only two can fly', () => {
  const pet = asked('PETC');
  const withPets = aboard({ ssrs: [pet, asked('WCHC'), asked('CB1')], bundleCode: 'BZU' }, { ssrs: [pet] }, { ssrs: [pet] });
  const from = aJourney({ segments: [aSegment({ passengerSegment: withPets })] });
  const { keys, lost } = requestsToResell(aBooking(), from, to(), offersOf('PETC'), offersOf());
  // Two pets are available, so the third finds both places taken. The bag of guest 0 came with the
  // bundle and is therefore not reported as lost, although it has no offer either.
  expect(keys.map(({ ssrKey }) => ssrKey)).toEqual(['PETC for guest 0', 'PETC for guest 1']);
  expect(lost).toEqual([
    { passengerKey: 'guest 0', name: 'Mobility Support' },
    { passengerKey: 'guest 2', name: 'Pet in Cabin' },
  ]);
});
