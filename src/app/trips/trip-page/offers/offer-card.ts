/** A card beside the trip that offers something for it. Its texts are shown as they stand. */
export interface OfferCard {
  imageSrc?: string;
  imageWidth?: number;
  imageHeight?: number;
  /** Stands small above the title; `subtitle` does where there is none. */
  label?: string;
  subtitle?: string;
  title: string;
  /** A list is shown as one. */
  body?: string | readonly string[];
  priceLine?: PriceLine;
  ctaText: string;
  /** Names the press on the button to analytics. */
  trackLabel: string;
  action: () => void;
  /** Names the offer to analytics, which hears of no others. */
  promoItemId?: 'bag' | 'seat' | 'bundle';
  promoItemVariant?: string;
  promoPrice?: number;
}

export interface PriceLine {
  leadingText?: string;
  amount: string;
  trailingText?: string;
}

/** What the cards do, for the journey that they are about. */
export interface OfferActions {
  /** To the search for another trip. */
  qirestBundleAction: () => void;
  editBagsAction: () => void;
  editSeatsAction: () => void;
  upgradeBundle: (bundleCode: string) => void;
}

export const OFFER_IMAGE = { imageWidth: 1024, imageHeight: 682 };

export const isPrice = (price: number | null | undefined): price is number => Number.isFinite(price) && price! > 0;

/** Seats and bundles are bought for a journey, and their price is the lowest. */
export const priceLineOf = (price: number, isForJourney: boolean): PriceLine =>
  isForJourney
    ? { leadingText: 'From ', amount: `$${price}`, trailingText: ' per Guest, one-way' }
    : { amount: `$${price}`, trailingText: ' per Guest' };
