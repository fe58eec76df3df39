/*
 * Checks which bundles can be offered for a flight, and how many guests can still buy them. The
 * journeys and seat maps are built by hand with just the fields that the functions read.
 */
import type { AvailabilityJourney } from '../flights/availability';
import { BundleCode } from './booking-codes';
import { fareSoldOut, getAvailableBundleCodes, getOpenSeatCountsFromSeatMap, setAvailabilityByBundleCode } from './bundle-seats';

const { NO, QIRA, QIRER, QIREST } = BundleCode;

const leg = (equipmentType: string, equipmentTypeSuffix = '', seats: Record<string, number> = {}) => ({
  legInfo: { equipmentType, equipmentTypeSuffix },
  ssrs: Object.entries(seats).map(([ssrNestCode, available]) => ({ ssrNestCode, available })),
});
/**
 * Puts each leg into a segment of its own. The cast is needed because the other fields of a
 * journey are left out.
 */
const journey = (...legs: ReturnType<typeof leg>[]) =>
  ({ segments: legs.map((each) => ({ legs: [each] })) }) as unknown as AvailabilityJourney;

it.each([
  ['an A220', journey(leg('223')), [NO, QIRA, QIRER, QIREST]],
  ['an A220 without first-class seats on one leg', journey(leg('223'), leg('223', '140')), [NO, QIRA, QIRER]],
  ['another aircraft', journey(leg('E90')), [NO, QIRA, QIRER]],
])('offers the bundles that %s has seats for', (_, flown, codes) => {
  expect(getAvailableBundleCodes(flown)).toEqual(codes);
});

it('takes the seats left from the fullest leg, and counts first class only on aircraft that have it', () => {
  // Qirer gets the smaller of 0 and 5. The `FRST` seat on the E90 is skipped, so Qirest keeps its
  // 3, which is below the 4 on the A220.
  const flown = journey(leg('E90', '', { PECO: 0, FRST: 1 }), leg('223', '', { PECO: 5, FRST: 4 }));
  expect([...setAvailabilityByBundleCode(flown, new Map([[QIREST, 3]]))]).toEqual([
    [QIREST, 3],
    [NO, Infinity],
    [QIRA, Infinity],
    [QIRER, 0],
  ]);
});

it('counts the open seats of a seat map by bundle, and knows when a party is too large for them', () => {
  const seat = (availability: string, code?: string) => ({ availability, properties: code ? [{ code, value: 'True' }] : [] });
  const units = [seat('Open'), seat('Open'), seat('Reserved'), seat('Open', 'PREMIUM'), seat('Open', 'BUSINESS')];
  const codes = [NO, QIRA, QIRER];
  const counts = getOpenSeatCountsFromSeatMap({ decks: [{ value: { compartments: [{ value: { units } }] } }] }, codes);
  // Each plain open seat counts for both bundles without special seats. Qirest gets an entry
  // although it isn't among `codes`.
  expect(counts).toEqual({ [NO]: 2, [QIRA]: 2, [QIRER]: 1, [QIREST]: 1 });
  // For two guests one Qirer seat is too few, and Qirest isn't for sale here.
  expect([NO, QIRA, QIRER, QIREST].filter((code) => fareSoldOut(code, 2, counts, codes))).toEqual([QIRER, QIREST]);
  expect(getOpenSeatCountsFromSeatMap({}, codes)).toEqual({ [NO]: 0, [QIRA]: 0, [QIRER]: 0 });
});
