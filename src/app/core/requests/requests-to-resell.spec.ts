import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { requestsToResell } from './requests-to-resell';
import type { SsrAvailability } from './ssr-availability';

const guests = ['guest 0', 'guest 1', 'guest 2'];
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
const asked = (ssrCode: string, note: string | null = null) => ({ ssrCode, ssrKey: `old ${ssrCode}`, note });

it('resells special services unless they were a benefit, are in the new bundle or are not available', () => {
  const ssrs = [
    asked('WCHR', 'Aisle'),
    asked('CB1'),
    asked('COB'),
    asked('WIFI'),
    asked('PRTY'),
    asked('SVAN'),
    asked('OFOP', 'Loyalty Benefit'),
  ];
  const from = aJourney({ segments: [aSegment({ passengerSegment: aboard({}, { ssrs }) })] });
  const { keys } = requestsToResell(aBooking(), from, 'new', offersOf('WCHR', 'CB1', 'COB', 'WIFI', 'PRTY', 'OFOP'), offersOf('COB'));
  expect(keys).toEqual([
    { ssrKey: 'WCHR for guest 1', count: 1, note: 'Aisle' },
    { ssrKey: 'CB1 for guest 1', count: 1 },
  ]);
});

it('resells a bag of a guest with a bundle only if the guest has bought it for this flight', () => {
  const withBags = { bundleCode: 'BZU', ssrs: [asked('COB'), asked('CB1'), asked('CB2'), asked('KID2')] };
  const from = aJourney({ segments: [aSegment({ passengerSegment: aboard(withBags, withBags) })] });
  const fee = (ssrCode: string, flightReference: string) => ({ ssrCode, code: ssrCode, flightReference });
  const booking = aBooking({ guests: [{ fees: [fee('CB2', 'flight'), fee('CB1', 'flight back')] }, {}] });
  const { keys } = requestsToResell(booking, from, 'new', offersOf('COB', 'CB1', 'CB2', 'KID2'), offersOf('COB'));
  expect(keys.map(({ ssrKey }) => ssrKey)).toEqual(['CB2 for guest 0', 'KID2 for guest 0', 'KID2 for guest 1']);
});

it('leaves the third pet behind when only two can fly', () => {
  const pet = { ssrs: [asked('PETC')] };
  const from = aJourney({ segments: [aSegment({ passengerSegment: aboard(pet, pet, pet) })] });
  const { keys, petsLeftBehind } = requestsToResell(aBooking(), from, 'new', offersOf('PETC'), offersOf());
  expect(keys.map(({ ssrKey }) => ssrKey)).toEqual(['PETC for guest 0', 'PETC for guest 1']);
  expect(petsLeftBehind).toEqual(['guest 2']);
});
