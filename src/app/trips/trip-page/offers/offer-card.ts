/** A card beside the trip that offers an extra. Its texts are shown unchanged. */
export interface OfferCard {
  imageSrc?: string;
  imageWidth?: number;
  imageHeight?: number;
  /** Small text above the title. Without a label, `subtitle` is shown there. */
  label?: string;
  subtitle?: string;
  title: string;
  /** An array is shown as a bulleted list. */
  body?: string | readonly string[];
  priceLine?: PriceLine;
  ctaText: string;
  /** The button's label for analytics. */
  trackLabel: string;
  action: () => void;
  /** The offer's name for analytics. Offers without one aren't reported. */
  promoItemId?: 'bag' | 'seat' | 'bundle';
  promoItemVariant?: string;
  promoPrice?: number;
}

export interface PriceLine {
  leadingText?: string;
  amount: string;
  trailingText?: string;
}

/** The actions of the cards for one journey. */
export interface OfferActions {
  /** Opens the search for another trip. */
  qirestBundleAction: () => void;
  editBagsAction: () => void;
  editSeatsAction: () => void;
  upgradeBundle: (bundleCode: string) => void;
}

export const OFFER_IMAGE = { imageWidth: 1024, imageHeight: 682 };

export const isPrice = (price: number | null | undefined): price is number => Number.isFinite(price) && price! > 0;

/** Seats and bundles are priced for one journey, starting at this amount. */
export const priceLineOf = (price: number, isForJourney: boolean): PriceLine =>
  isForJourney
    ? { leadingText: 'From ', amount: `$${price}`, trailingText: ' per Guest, one-way' }
    : { amount: `$${price}`, trailingText: ' per Guest' };
