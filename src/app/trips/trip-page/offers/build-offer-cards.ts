/*
 * Turns the offers that the gateway has chosen into cards. Texts come from the offer where it has
 * them, while a missing button text, the action and the analytics fields are derived from its type
 * and code. One offer with neither a tracking label nor a code makes the whole list fail.
 */
import { BundleCode, BUNDLES, byBundleCode, soldBundleOf } from '../../../core/model/booking/bundles';
import { CHECKED_BAG_SSR_CODES, SsrCode } from '../../../core/model/booking/ssr-codes';
import type { OfferActions, OfferCard } from './offer-card';
import { isPrice, OFFER_IMAGE, priceLineOf } from './offer-card';

type Text = string | null;

/** An offer that the gateway has chosen for a traveller. */
export interface TemptationOffer {
  /** "bags", "seats", "bundles" or an unknown type. */
  type?: Text;
  /** The code of the offered special service or bundle. */
  code?: Text;
  price?: number | null;
  subtitle?: Text;
  title?: Text;
  name?: Text;
  body?: Text | string[];
  description?: Text;
  ctaText?: Text;
  trackLabel?: Text;
  imageSrc?: Text;
}

const PROMO_ITEMS: Readonly<Partial<Record<string, OfferCard['promoItemId']>>> = { bags: 'bag', seats: 'seat', bundles: 'bundle' };

const PROMO_VARIANTS: Readonly<Partial<Record<string, string>>> = {
  [SsrCode.CarryOn]: 'carry-on',
  ...Object.fromEntries(CHECKED_BAG_SSR_CODES.map((code) => [code, 'checked'])),
  [SsrCode.FirstClassSeat]: 'velmar',
  [SsrCode.PremiumEconomySeat]: 'extra legroom',
  ...byBundleCode(({ theme }) => theme),
};

function defaultOfferCtaText({ type, code }: TemptationOffer) {
  // A bundle code that can't be resolved gets the name of the Qirer bundle.
  if (type === 'bundles') return `Upgrade to ${BUNDLES[soldBundleOf(code) ?? BundleCode.QIRER].name}`;
  if (type === 'seats') return code === SsrCode.FirstClassSeat ? 'Move Up to Velmar' : 'Get More Legroom';
  return 'Add to Booking';
}

/**
 * An empty label counts as missing here, whereas the card's other texts are replaced only if they
 * are null or undefined. The code `ABC` would give `mytrips_sidebarpromocard_abc`.
 */
function trackLabelOf({ trackLabel, code }: TemptationOffer) {
  if (trackLabel) return trackLabel;
  if (!code) throw new Error('An offer came without a code');
  return `mytrips_sidebarpromocard_${code.toLowerCase()}`;
}

/**
 * Types other than bundles and seats open the bags, in line with the default button text "Add to
 * Booking".
 */
function offerAction({ type, code }: TemptationOffer, actions: OfferActions) {
  if (type === 'bundles') return () => actions.upgradeBundle(code ?? '');
  return type === 'seats' ? actions.editSeatsAction : actions.editBagsAction;
}

/**
 * For a type outside `PROMO_ITEMS` the result is empty, so the card has no `promoItemId` and isn't
 * reported. Bags are reported without a price, as they are by the app's own cards.
 */
function promotionOf({ type, code, price }: TemptationOffer): Pick<OfferCard, 'promoItemId' | 'promoItemVariant' | 'promoPrice'> {
  const promoItemId = PROMO_ITEMS[type ?? ''];
  if (!promoItemId) return {};
  return { promoItemId, promoItemVariant: PROMO_VARIANTS[code ?? ''], promoPrice: type !== 'bags' && isPrice(price) ? price : undefined };
}

/** The gateway's offers as cards, in the same order. The app fills in missing texts. */
export const buildOfferCards = (offers: readonly TemptationOffer[], actions: OfferActions): OfferCard[] =>
  offers.map((offer) => ({
    label: offer.subtitle ?? undefined,
    title: offer.title ?? offer.name ?? '',
    body: offer.body ?? offer.description ?? undefined,
    ctaText: offer.ctaText ?? defaultOfferCtaText(offer),
    trackLabel: trackLabelOf(offer),
    action: offerAction(offer, actions),
    ...(offer.imageSrc && { imageSrc: offer.imageSrc, ...OFFER_IMAGE }),
    priceLine: isPrice(offer.price) ? priceLineOf(offer.price, offer.type === 'seats' || offer.type === 'bundles') : undefined,
    ...promotionOf(offer),
  }));
