/*
 * Selects offer cards by the app's own rules and prices. The guests' bundle and fare yield an
 * ordered list of possible offers, each offer then becomes one card name or none, and each
 * remaining name is filled with its texts, picture, price and action. The order of the first step
 * is kept to the end. No state is held here: the facts come in through the context, and the
 * actions are passed in by the caller.
 */
import type { Booking } from '../../../core/model/booking/booking';
import type { SoldBundle } from '../../../core/model/booking/bundles';
import { BundleCode, ProductClass, soldBundleOf } from '../../../core/model/booking/bundles';
import { CHECKED_BAG_SSR_CODES, SsrCode } from '../../../core/model/booking/ssr-codes';
import { EquipmentType } from '../../../core/model/flights/equipment';
import type { OfferActions, OfferCard } from './offer-card';
import { OFFER_IMAGE, priceLineOf } from './offer-card';
import type { OfferJourney } from './offer-journey';
import type { SeatUpgrades } from './upgrade/seat-upgrades';

const { CarryOn, FirstClassSeat, PremiumEconomySeat } = SsrCode;

/** The prices for one guest, in dollars, by the gateway's names. */
export type OfferPrices = Partial<Record<'carry-on' | 'checked-bag' | 'velmar' | 'extra-legroom' | 'bzu', number>>;

/** Everything that determines which cards are shown. */
export interface OfferRuleContext extends OfferJourney, SeatUpgrades {
  booking: Booking;
  nonrevBooking: boolean;
  /**
   * A price that is missing or 0 keeps its card from being shown.
   */
  prices: OfferPrices;
}

type Offer = 'qirer' | 'seat' | 'carry-on' | 'checked-bag' | 'next-trip';
/**
 * `seat` is only a place in the order of the offers. `seatFor` decides which of the two seat cards
 * fills it, if either does.
 */
type CardName = Exclude<Offer, 'seat'> | 'velmar' | 'extra-legroom';

/** In dollars. Bundles at this price or below aren't offered. */
const LEAST_BUNDLE_PRICE = 1;

/**
 * True as soon as a single entry of `passengerSegments` has one of the codes, so a bag on one
 * entry is enough to withhold that bag's card. An entry without `ssrs` counts as having none.
 */
const hasRequest = ({ passengerSegments }: OfferJourney, ...codes: string[]) =>
  passengerSegments.some(({ ssrs }) => ssrs?.some(({ ssrCode }) => codes.includes(ssrCode)));

const hasCheckedBag = (journey: OfferJourney) => hasRequest(journey, ...CHECKED_BAG_SSR_CODES);

/** Whether this is the best bundle, either bought or as an upgrade. */
export const isQirest = (bundle: string | null | undefined) => soldBundleOf(bundle) === BundleCode.QIREST;

const OFFERS_FOR_BUNDLE: Readonly<Record<SoldBundle, Offer[]>> = {
  [BundleCode.NO]: [],
  [BundleCode.QIRA]: ['qirer', 'seat', 'checked-bag'],
  [BundleCode.QIRER]: ['seat'],
  [BundleCode.QIREST]: ['next-trip'],
};

/** The possible offers for the guests' fare, in the order of the cards. */
function offersForFare(context: OfferRuleContext): Offer[] {
  // The first entry speaks for all, both here and for the fare below: a bundle or fare that
  // differs further on doesn't change the list. The order of the checks matters, because the best
  // bundle leads to the next trip whatever the fare is, and the product class is asked before a
  // missing bundle is.
  const bundle = context.passengerSegments[0]?.bundleCode;
  if (isQirest(bundle)) return OFFERS_FOR_BUNDLE[BundleCode.QIREST];
  if (context.fares[0]?.productClass === ProductClass.NO) return hasCheckedBag(context) ? ['seat'] : ['carry-on', 'seat', 'checked-bag'];
  if (!bundle) return ['qirer', 'carry-on', 'seat'];
  // A bundle code that can't be resolved is treated like `NO` and gets no offers.
  return OFFERS_FOR_BUNDLE[soldBundleOf(bundle) ?? BundleCode.NO];
}

/** A better seat, if one is available for everybody. */
function seatFor(context: OfferRuleContext): CardName[] {
  const { journey, prices, canUpgradeFromQira, canUpgradeFromQirer } = context;
  const legs = journey.segments.flatMap((segment) => segment.legs);
  // One leg on an A220 is enough, even if the journey has others.
  const isA220 = legs.some(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220);
  // The request counts only together with an A220 leg. Otherwise this is false, and the conditions
  // for extra legroom decide alone.
  const hasFirstClass = isA220 && hasRequest(context, FirstClassSeat);
  // On an A220 the Velmar seat takes precedence: with prices of 120 for it and 40 for extra
  // legroom, only the Velmar card is shown. If it is available but has no price, there is no seat
  // card at all.
  if (isA220 && !hasFirstClass && canUpgradeFromQirer) return prices.velmar ? ['velmar'] : [];
  const isOffered = canUpgradeFromQira && !hasFirstClass && !hasRequest(context, PremiumEconomySeat) && prices['extra-legroom'];
  return isOffered ? ['extra-legroom'] : [];
}

function cardsFor(offer: Offer, context: OfferRuleContext): CardName[] {
  const { booking, nonrevBooking, prices, canUpgradeFromQira } = context;
  // Guests on standby get their seat at the gate, so they can't buy a better one or the bundle that includes it.
  if (nonrevBooking && (offer === 'seat' || offer === 'qirer')) return [];
  switch (offer) {
    case 'next-trip':
      return [offer];
    case 'seat':
      return seatFor(context);
    case 'carry-on':
      // The names of the two bag offers are also the keys of their prices, so renaming one
      // requires renaming the other.
      return prices[offer] && !hasRequest(context, CarryOn) ? [offer] : [];
    case 'checked-bag':
      return prices[offer] && !hasCheckedBag(context) ? [offer] : [];
    case 'qirer': {
      // Unlike the choice by fare, this looks at all journeys of the booking, so a corporate fare
      // on another journey withholds the bundle too.
      const fares = booking.journeys.flatMap(({ segments }) => segments.flatMap((segment) => segment.fares ?? []));
      const isCorporate = fares.some(({ productClass }) => productClass === ProductClass.BY);
      // A missing price counts as 0. A price of 1 is still withheld, while 1.5 passes.
      return !isCorporate && canUpgradeFromQira && (prices.bzu ?? 0) > LEAST_BUNDLE_PRICE ? [offer] : [];
    }
  }
}

type CardText = Pick<OfferCard, 'label' | 'title' | 'body' | 'ctaText' | 'promoItemId' | 'promoItemVariant'> & {
  trackedAs: string;
  picture: string;
  price?: keyof OfferPrices;
  /**
   * Gets the actions as an argument, so that this table can be one constant for all journeys.
   */
  action: (actions: OfferActions) => void;
};

/**
 * The item ids and the variants of bags and seats are the same as in `build-offer-cards`, so
 * analytics gets the same names from both sources. Change them in both places.
 */
const CARDS: Readonly<Record<CardName, CardText>> = {
  qirer: {
    label: 'QIRER BUNDLE',
    title: 'Treat yourself to the better trip',
    body: 'Extra legroom seat, checked bag, carry-on, Zone 1 boarding, free Wi-Fi.',
    ctaText: 'Upgrade to Qirer',
    trackedAs: 'qirer',
    picture: 'upgrade-to-qirer',
    price: 'bzu',
    promoItemId: 'bundle',
    promoItemVariant: 'qirer',
    action: ({ upgradeBundle }) => upgradeBundle(BundleCode.QIRER),
  },
  velmar: {
    label: 'VELMAR SEAT',
    title: 'Show up rested',
    body: 'Business-style seat with 39" pitch, complimentary snacks, drinks, and in-seat power.',
    ctaText: 'Move Up to Velmar',
    trackedAs: 'velmar',
    picture: 'upgrade-to-qirest',
    price: 'velmar',
    promoItemId: 'seat',
    promoItemVariant: 'velmar',
    action: ({ editSeatsAction }) => editSeatsAction(),
  },
  'extra-legroom': {
    label: 'EXTRA LEGROOM',
    title: 'Actually stretch out',
    body: 'Five extra inches of pitch in a premium seat.',
    ctaText: 'Get More Legroom',
    trackedAs: 'extralegroom',
    picture: 'upgrade-to-qirer',
    price: 'extra-legroom',
    promoItemId: 'seat',
    promoItemVariant: 'extra legroom',
    action: ({ editSeatsAction }) => editSeatsAction(),
  },
  'carry-on': {
    label: 'CARRY-ON BAG',
    title: 'Keep everything at your fingertips',
    body: 'One overhead bin bag, up to 22 x 14 x 9 in.',
    ctaText: 'Add to Booking',
    trackedAs: 'carryonbag',
    picture: 'carry-on-bag',
    price: 'carry-on',
    promoItemId: 'bag',
    promoItemVariant: 'carry-on',
    action: ({ editBagsAction }) => editBagsAction(),
  },
  'checked-bag': {
    label: 'CHECKED BAG',
    title: 'Bring what you need',
    body: 'Up to 50 lbs per bag, dropped at check-in.',
    ctaText: 'Add to Booking',
    trackedAs: 'checkedbag',
    picture: 'checked-bag',
    price: 'checked-bag',
    promoItemId: 'bag',
    promoItemVariant: 'checked',
    action: ({ editBagsAction }) => editBagsAction(),
  },
  'next-trip': {
    label: 'WHERE TO NEXT',
    title: 'Already loving Tavro?',
    body: 'Find low fares to your next getaway and book in a Tavro.',
    ctaText: 'Book Your Next Trip',
    trackedAs: 'booknow',
    picture: 'upgrade-to-qirest',
    action: ({ qirestBundleAction }) => qirestBundleAction(),
  },
};

function cardOf(name: CardName, prices: OfferPrices, actions: OfferActions): OfferCard {
  // These four fields are only material for the card. Taking them out leaves in `texts` just what
  // is copied unchanged; `price` is renamed because it is a key, and the amount found under it
  // takes the name on the next line.
  const { trackedAs, picture, price: priceName, action, ...texts } = CARDS[name];
  const price = priceName && prices[priceName];
  // Bags are priced per guest and reported without a price, the rest per guest and direction. A
  // checked bag at 35 reads "$35 per Guest", and the bundle at 79 reads "From $79 per Guest,
  // one-way". The next-trip card names no price, so it has no price line.
  const isBag = texts.promoItemId === 'bag';
  return {
    ...texts,
    ...OFFER_IMAGE,
    imageSrc: `/assets/images/${picture}.svg`,
    trackLabel: `mytrips_sidebarpromocard_${trackedAs}`,
    priceLine: price ? priceLineOf(price, !isBag) : undefined,
    promoPrice: isBag ? undefined : price,
    action: () => action(actions),
  };
}

/** The cards according to the app's own rules: extras that the guests don't have yet and that are available. */
export const populateOfferCards = (context: OfferRuleContext, actions: OfferActions): OfferCard[] =>
  offersForFare(context)
    .flatMap((offer) => cardsFor(offer, context))
    .map((name) => cardOf(name, context.prices, actions));
