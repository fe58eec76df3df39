/*
 * Checks how offers are filtered, which price a bag gets, and when a service counts as free. The
 * helpers number the journeys from 0, so the first journeys of two availabilities share a key and
 * can be matched.
 */
import type { SsrAvailability } from './ssr-availability';
import { calculateBagSsrCost, getAvailableSsrs, isSsrIncluded } from './ssr-availability';

/**
 * A guest without a price here has no offer for the service.
 */
const anOffer = (ssrCode: string, prices: Record<string, number>) => ({
  ssrCode,
  passengersAvailability: Object.entries(prices).map(([key, price]) => ({
    key,
    value: { passengerKey: key, price, ssrKey: `${ssrCode} for ${key}` },
  })),
});
const offers = (...ssrs: SsrAvailability['journeySsrs'][number]['ssrs'][]): SsrAvailability => ({
  journeySsrs: ssrs.map((each, i) => ({ journeyKey: `journey ${i}`, ssrs: each })),
  segmentSsrs: [],
});

const aLaCarte = offers([anOffer('CB1', { ann: 40, bo: 40 }), anOffer('PETC', { ann: 80 })], [anOffer('CB1', { ann: 45, bo: 45 })]);

it.each([
  [{}, ['CB1', 'PETC', 'CB1']],
  [{ journeyKeys: ['journey 0'] }, ['CB1', 'PETC']],
  [{ journeyKeys: [] }, []],
  [{ passengerKeys: [], ssrCodes: [] }, ['CB1', 'PETC', 'CB1']],
  [{ passengerKeys: ['bo'] }, ['CB1', 'CB1']],
  [{ ssrCodes: ['PETC'] }, ['PETC']],
])('lists the offers for the filter %j: %j', (filter, codes) => {
  expect(getAvailableSsrs(aLaCarte, filter).map(({ ssrCode }) => ssrCode)).toEqual(codes);
});

it("uses a bag's price from the guest's bundle, or else from the journey's own offer", () => {
  const bundles = offers([anOffer('CB1', { ann: 0 })]);
  // Runs through ann and bo on the first journey, then on the second. The bundle covers only ann
  // on the first, and her price of 0 must not fall through to 40.
  const costs = [0, 1].flatMap((journey) => ['ann', 'bo'].map((guest) => calculateBagSsrCost(aLaCarte, bundles, 'CB1', journey, guest)));
  expect(costs).toEqual([0, 40, 45, 45]);
  // No offer gives undefined, because 0 would mean free.
  expect(calculateBagSsrCost(aLaCarte, bundles, 'CB2', 0, 'ann')).toBeUndefined();
});

it('counts a service as included only when it costs nothing at all', () => {
  const offer = anOffer('CB1', { ann: 0, bo: 0.01 });
  expect(['ann', 'bo'].map((guest) => isSsrIncluded(offer, `CB1 for ${guest}`))).toEqual([true, false]);
});
