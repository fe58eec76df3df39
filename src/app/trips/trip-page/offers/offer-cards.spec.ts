/*
 * Checks how extras are chosen for a booking and turned into cards, using bookings built in memory
 * and no component or request. The first table sends a journey through `findOfferJourney` and
 * `populateOfferCards` and compares the resulting track labels as one string, so a row fails if a
 * card is missing, extra or out of order. The later tests call single steps directly: the choice
 * of the journey, the seats that are left, the cards made from gateway offers, and the list of
 * promotions for analytics.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { BundleCode, ProductClass } from '../../../core/model/booking/booking-codes';
import { SegmentType } from '../../../core/model/flights/flight-status';
import { LegStatus } from '../../../core/model/wire-enums';
import type { TemptationOffer } from './build-offer-cards';
import { buildOfferCards } from './build-offer-cards';
import { getDisplayedPromotionSet } from './displayed-promotions';
import type { OfferRuleContext } from './legacy-offers';
import { populateOfferCards } from './legacy-offers';
import type { OfferActions } from './offer-card';
import { findOfferJourney } from './offer-journey';
import { availableSeatClasses } from './upgrade/seat-classes';
import { seatUpgradesOf } from './upgrade/seat-upgrades';

/**
 * Makes new spies on each call, so that a count such as `toHaveBeenCalledOnce` can't include calls
 * from another row.
 */
const actions = (): OfferActions => ({
  qirestBundleAction: vi.fn(),
  editBagsAction: vi.fn(),
  editSeatsAction: vi.fn(),
  upgradeBundle: vi.fn(),
});

/**
 * What the guests already have. A field that is left out gets its default in `journeyWith`: no
 * bundle, product class G and an E95.
 */
interface Held {
  bundle?: BundleCode | null;
  fare?: ProductClass;
  aircraft?: string;
  /** The special services of the first of two guests. */
  ssrs?: string[];
}

/**
 * A price of 0 counts as no price: the row that sets 'carry-on' to 0 loses its carry-on card.
 * `bzu` is what the upgrade to Qirer costs.
 */
const prices = { 'carry-on': 35, 'checked-bag': 45.5, velmar: 120, 'extra-legroom': 40, bzu: 60 };
const room = { canUpgradeFromQira: true, canUpgradeFromQirer: true };

/**
 * Builds one flight for two guests. Both get the same bundle, because `findOfferJourney` returns
 * null when bundle codes differ. Only the first gets the special services, so the row with PECO
 * shows that one guest who has legroom is enough to withdraw that offer.
 */
function journeyWith({ bundle = null, fare = ProductClass.G, aircraft = 'E95', ssrs = [] }: Held) {
  const guests = aboard({ bundleCode: bundle, ssrs: ssrs.map((ssrCode) => ({ ssrCode, ssrKey: ssrCode })) }, { bundleCode: bundle });
  const legs = [aLeg({ legInfo: { equipmentType: aircraft } })];
  const segment = aSegment({ segmentType: SegmentType.Normal, legs, fares: [{ productClass: fare }], passengerSegment: guests });
  return aJourney({ segments: [segment] });
}

/**
 * Returns the labels without their common prefix, joined by spaces:
 * 'mytrips_sidebarpromocard_checkedbag' becomes 'checkedbag', and no cards at all give an empty
 * string. The journey must be one that `findOfferJourney` accepts, since its result is used
 * without a null check.
 */
function offered(held: Held, context: Partial<OfferRuleContext> = {}) {
  const booking = aBooking({ journeys: [journeyWith(held)], guests: [{}, {}] });
  const journey = findOfferJourney(aLoadedTrip({ booking }))!;
  // `context` is spread last so that a row can override the defaults. It replaces `prices` as a
  // whole, which is why rows that change one price spread the others in again.
  const cards = populateOfferCards({ booking, nonrevBooking: false, prices, ...room, ...journey, ...context }, actions());
  return cards.map(({ trackLabel }) => trackLabel.replace('mytrips_sidebarpromocard_', '')).join(' ');
}

const { QIRA, QIRER, QIREST_UPGRADE, GROUP } = BundleCode;
/**
 * With this equipment type guests on Qirer are offered 'velmar', whereas on the default E95 they
 * are offered 'extralegroom'.
 */
const A220 = '223';

// Each row holds a description, what the guests have, overrides of the context, and the expected
// labels in order. The two `bzu` rows mark a boundary: at 1 the Qirer card is dropped, at 1.01 it
// is shown.
it.each<[string, Held, Partial<OfferRuleContext>, string]>([
  ['a No Flex fare', { fare: ProductClass.NO }, {}, 'carryonbag extralegroom checkedbag'],
  ['a No Flex fare and a carry-on', { fare: ProductClass.NO, ssrs: ['COB'] }, {}, 'extralegroom checkedbag'],
  ['a No Flex fare and a checked bag', { fare: ProductClass.NO, ssrs: ['CB2'] }, {}, 'extralegroom'],
  ['no bundle', {}, {}, 'qirer carryonbag extralegroom'],
  ['no bundle, bags without a price', {}, { prices: { ...prices, 'carry-on': 0 } }, 'qirer extralegroom'],
  ['Qira', { bundle: QIRA }, {}, 'qirer extralegroom checkedbag'],
  ['Qira, where Qirer costs a dollar', { bundle: QIRA }, { prices: { ...prices, bzu: 1 } }, 'extralegroom checkedbag'],
  ['Qira, where Qirer costs a little more', { bundle: QIRA }, { prices: { ...prices, bzu: 1.01 } }, 'qirer extralegroom checkedbag'],
  ['Qira, no better seats left', { bundle: QIRA }, { canUpgradeFromQira: false, canUpgradeFromQirer: false }, 'checkedbag'],
  ['Qira, legroom taken', { bundle: QIRA, ssrs: ['PECO'] }, {}, 'qirer checkedbag'],
  ['Qira, on standby', { bundle: QIRA }, { nonrevBooking: true }, 'checkedbag'],
  ['Qirer', { bundle: QIRER }, {}, 'extralegroom'],
  ['Qirer with first class on board', { bundle: QIRER, aircraft: A220 }, {}, 'velmar'],
  ['first class on board, without a price', { bundle: QIRER, aircraft: A220 }, { prices: { ...prices, velmar: undefined } }, ''],
  ['first class on board, but full', { bundle: QIRER, aircraft: A220 }, { canUpgradeFromQirer: false }, 'extralegroom'],
  ['a seat in first class', { bundle: QIRER, aircraft: A220, ssrs: ['FRST'] }, {}, ''],
  ['Qirest as an upgrade', { bundle: QIREST_UPGRADE }, { prices: {} }, 'booknow'],
  ['a group', { bundle: GROUP }, {}, ''],
  ['a company’s fare', { bundle: QIRA, fare: ProductClass.BY }, {}, 'extralegroom checkedbag'],
])('offers guests with %s the extras they don’t have', (_, held, context, cards) => {
  expect(offered(held, context)).toBe(cards);
});

it('makes offers for the first journey that can be changed, and none if guests have different fares or owe the price to an agency', () => {
  // The two journeys have different bundles, yet offers are made, because only the guests and
  // flights within the chosen journey are compared.
  const [out, back] = [journeyWith({ bundle: QIRA }), journeyWith({ bundle: QIRER })];
  const booking = aBooking({ journeys: [out, back] });
  const indexOf = (trip: Parameters<typeof aLoadedTrip>[0]) => findOfferJourney(aLoadedTrip({ booking, ...trip }))?.journeyIndex;
  expect(indexOf({})).toBe(0);
  expect(indexOf({ canEditJourneyFlags: [false, true] })).toBe(1);
  expect(indexOf({ canEditJourneyFlags: [false, false] })).toBeUndefined();
  // The cancelled flight is in the second journey, but it withdraws the offers for the intact
  // first one too.
  const canceled = aJourney({ segments: [aSegment({ legs: [aLeg({ legInfo: { status: LegStatus.Canceled } })] })] });
  expect(indexOf({ booking: aBooking({ journeys: [out, canceled] }) })).toBeUndefined();
  const unpaid = aBooking({ journeys: [out, back], breakdown: { balanceDue: 349 } });
  expect([false, true].map((gdsBooking) => indexOf({ booking: unpaid, gdsBooking }))).toEqual([0, undefined]);
  // Changes the first journey in place, so this step has to stay last: from here on its guests
  // hold QIRA and QIRER, and no journey is found.
  out.segments[0]!.passengerSegment[1]!.value.bundleCode = QIRER;
  expect(indexOf({})).toBeUndefined();
});

it('offers a better seat only if there is one for every guest on every flight', () => {
  const units = (...codes: string[]) => codes.map((code) => ({ properties: [{ code, value: 'True' }] }));
  // Two seats of each class, enough for two guests but not for three.
  const both = units('PREMIUM', 'BUSINESS', 'PREMIUM', 'BUSINESS');
  const journey = journeyWith({ aircraft: A220 });
  expect(seatUpgradesOf(journey, 2, [both])).toEqual(room);
  // There are four seats in all, but three guests can't be split between PREMIUM and BUSINESS, so
  // both upgrades are refused.
  expect(seatUpgradesOf(journey, 3, [both])).toEqual({ canUpgradeFromQira: false, canUpgradeFromQirer: false });
  // One flight without a BUSINESS seat is enough to rule out the upgrade from Qirer for the whole
  // journey.
  expect(seatUpgradesOf(journey, 1, [both, units('PREMIUM')])).toEqual({ canUpgradeFromQira: true, canUpgradeFromQirer: false });
  expect(seatUpgradesOf(journeyWith({ aircraft: A220, ssrs: ['PETC'] }), 2, [both])).toMatchObject({ canUpgradeFromQirer: false });
  // Without any seat maps, no upgrade is offered.
  expect(seatUpgradesOf(journey, 1, undefined)).toEqual({ canUpgradeFromQira: false, canUpgradeFromQirer: false });
  expect(availableSeatClasses(units('PREMIUM', 'AISLE')).map(({ productClass }) => productClass)).toEqual([QIRER, QIRA]);
});

// Each row gives an offer, the part of the card that it must produce, and the action that the card
// must call. A bag's price appears in the price line but not in `promoPrice`, a seat's price of
// 120 appears in both, and a bundle's price of 0 in neither.
it.each<[TemptationOffer, object, keyof OfferActions]>([
  [
    { type: 'bags', code: 'CB2', price: 45.5, name: 'Bag', description: 'Big' },
    {
      title: 'Bag',
      body: 'Big',
      ctaText: 'Add to Booking',
      promoItemVariant: 'checked',
      promoPrice: undefined,
      priceLine: { amount: '$45.5', trailingText: ' per Guest' },
    },
    'editBagsAction',
  ],
  [
    { type: 'seats', code: 'FRST', price: 120, title: 'Rest' },
    {
      ctaText: 'Move Up to Velmar',
      promoItemId: 'seat',
      promoPrice: 120,
      priceLine: { leadingText: 'From ', amount: '$120', trailingText: ' per Guest, one-way' },
    },
    'editSeatsAction',
  ],
  [
    { type: 'bundles', code: 'BZU', price: 0, title: 'Better' },
    { ctaText: 'Upgrade to Qirer', trackLabel: 'mytrips_sidebarpromocard_bzu', priceLine: undefined, promoPrice: undefined },
    'upgradeBundle',
  ],
])('fills in what the gateway’s offer leaves out: %o', (offer, card, action) => {
  const does = actions();
  const [built] = buildOfferCards([offer], does);
  expect(built).toMatchObject(card);
  built!.action();
  expect(does[action]).toHaveBeenCalledOnce();
});

it('reports the known cards to analytics, in their order', () => {
  const [legroom, bag] = buildOfferCards(
    [
      { type: 'seats', code: 'PECO' },
      { type: 'bags', code: 'COB' },
    ],
    actions(),
  ) as [never, never];
  // A type that has no promotion item. It sits between the two known cards below and is skipped
  // without leaving a gap: the bag is 1, the seat 2, and the rental car, added by the `true`
  // argument, comes last as 3.
  const [nameless] = buildOfferCards([{ type: 'lounge', code: 'LNGE' }], actions()) as [never];
  const promotions = getDisplayedPromotionSet([bag, nameless, legroom], true);
  expect(promotions.map(({ promoItemId, itemListIndex }) => [promoItemId, itemListIndex])).toEqual([
    ['bag', 1],
    ['seat', 2],
    ['rental_car', 3],
  ]);
});
