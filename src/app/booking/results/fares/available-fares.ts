import { calculateAdjustJourneyFare, isWithinExchangeWindow } from '../../../core/model/booking/adjust-journey-fare';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import type { SeatCounts } from '../../../core/model/booking/bundle-seats';
import { getAvailableBundleCodes, setAvailabilityByBundleCode } from '../../../core/model/booking/bundle-seats';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import { addAmounts, subtractAmounts } from '../../../core/model/money/amounts';
import type { JourneyFares } from './journey-fares';
import { bundlePriceOf, farePointsOf, farePriceOf, faresOfJourney, fareUnder } from './journey-fares';
import { pricePerGuest } from './prices';
import type { SelectedFare } from './selected-fare';

/** One way to buy a journey: a fare and a bundle, their prices for one guest, and the number of seats left. */
export interface AvailableFare {
  id: string;
  bundleCode: BundleCode;
  /** Empty if the journey isn't sold this way. */
  fareKey: string;
  productClass: string;
  farePrice: number;
  farePoints: number;
  bundleCost: number;
  /** The price to show in dollars; null without a fare. */
  displayAmount: number | null;
  /** Whether `displayAmount` is a difference from another price. */
  isDifference: boolean;
  /** Whether the booked flight can be exchanged for this one free of charge. */
  exchange: boolean;
  finalAvailableCount: number;
  lessThanNine: boolean;
  soldOut: boolean;
  /** The points it costs without the airline's credit card, if that differs. Includes the bundle if it's paid in points. */
  originalTotalPoints?: number;
}

/** The booked journey to be replaced, and the price one guest paid for it. */
export interface ReplacedJourney {
  departure: string;
  fareAmount: number;
  bundleAmount: number;
  bundleCode: string;
  /** Whether the booking can be changed free of charge to a flight on a nearby day. */
  allowFareOverride: boolean;
}

interface Offer {
  availability: Availability;
  journey: AvailabilityJourney;
  /** The number of guests who need a seat. */
  guests: number;
  /** Counted from the seat maps if the plane stops on the way, since a seat may not be free on every leg. */
  openSeats?: SeatCounts;
  replaced?: ReplacedJourney | null;
}

/** Every way to buy the journey, starting with the bare fare; empty if the journey has no fares. */
export function createAvailableFares(offer: Offer): AvailableFare[] {
  const fares = faresOfJourney(offer.availability, offer.journey);
  if (!fares.noFlex && !fares.branded) return [];
  const codes = getAvailableBundleCodes(offer.journey).filter((code) => !offer.replaced || code !== BundleCode.NO);
  return codes.map((code) => createAvailableFare(offer, fares, code));
}

/** Whether the fare is on sale and has a seat for every guest. */
export const canSeatEverybody = ({ fareKey, soldOut }: Pick<AvailableFare, 'fareKey' | 'soldOut'>) => !!fareKey && !soldOut;

/** A card for a bundle that the journey doesn't offer. */
export const unavailableFare = (journeyKey: string, bundleCode: BundleCode): AvailableFare => ({
  id: `${journeyKey}-${bundleCode}`,
  bundleCode,
  fareKey: '',
  productClass: '',
  farePrice: 0,
  farePoints: 0,
  bundleCost: 0,
  displayAmount: null,
  isDifference: false,
  exchange: false,
  finalAvailableCount: 0,
  lessThanNine: false,
  soldOut: false,
});

function createAvailableFare({ availability, journey, guests, openSeats, replaced }: Offer, fares: JourneyFares, bundleCode: BundleCode) {
  const fare = fareUnder(bundleCode, fares);
  const none = unavailableFare(journey.journeyKey, bundleCode);
  if (!fare) return none;
  const bundleCost = bundlePriceOf(availability, journey, fare, bundleCode);
  const farePrice = farePriceOf(fare);
  const exchange = !!replaced && isWithinExchangeWindow(replaced.departure, journey.designator.departure, replaced.allowFareOverride);
  const { priceDiff } = calculateAdjustJourneyFare(
    exchange,
    replaced?.fareAmount ?? 0,
    farePrice,
    replaced?.bundleAmount ?? 0,
    bundleCost,
    replaced?.bundleCode === bundleCode,
  );
  const finalAvailableCount = Math.min(seatsFor(bundleCode, journey, openSeats), seatsAtFare(journey, fare.fareAvailabilityKey));
  return {
    ...none,
    fareKey: fare.fareAvailabilityKey,
    productClass: fare.fares[0]?.productClass ?? '',
    farePrice,
    farePoints: farePointsOf(fare, fares),
    bundleCost,
    displayAmount: priceDiff,
    isDifference: !!replaced,
    exchange,
    finalAvailableCount,
    lessThanNine: finalAvailableCount <= 9,
    soldOut: finalAvailableCount <= 0 || finalAvailableCount < guests,
  };
}

/** The number of seats that come with the bundle; 0 if neither the seat map nor the legs list any. */
function seatsFor(bundleCode: BundleCode, journey: AvailabilityJourney, openSeats?: SeatCounts) {
  if (openSeats && bundleCode !== BundleCode.NO) return openSeats[bundleCode] ?? 0;
  return setAvailabilityByBundleCode(journey, new Map()).get(bundleCode) ?? 0;
}

const seatsAtFare = ({ fares }: AvailabilityJourney, fareKey: string) =>
  Math.min(
    ...fares
      .filter(({ fareAvailabilityKey }) => fareAvailabilityKey === fareKey)
      .flatMap(({ details }) => details.map(({ availableCount }) => availableCount ?? 0)),
  );

/**
 * Shows bundle prices as the difference from the bare fare. If the bare fare is free or sold out, Qira shows its full price, and the others
 * show the difference from Qira.
 */
export function setRelativeBundleAmounts(fares: readonly AvailableFare[]): AvailableFare[] {
  const bare = fares.find((fare) => fare.bundleCode === BundleCode.NO && canSeatEverybody(fare));
  const qira = fares.find(({ bundleCode, fareKey }) => bundleCode === BundleCode.QIRA && fareKey);
  const above = (fare: AvailableFare) => {
    if (bare?.farePrice) return addAmounts(fare.bundleCost, subtractAmounts(qira?.farePrice ?? 0, bare.farePrice));
    return subtractAmounts(fare.displayAmount ?? 0, qira?.displayAmount ?? 0);
  };
  const isWhole = (fare: AvailableFare) => !fare.fareKey || fare.bundleCode === BundleCode.NO || (fare === qira && !bare?.farePrice);
  return fares.map((fare) => (isWhole(fare) ? fare : { ...fare, displayAmount: above(fare), isDifference: true }));
}

/** Adds the regular points prices to a card holder's fares. `originals` are the same fares at regular prices. */
export const withOriginalPoints = (fares: readonly AvailableFare[], originals: readonly AvailableFare[], bundlesAsPoints: boolean) =>
  fares.map((fare) => {
    const original = originals.find(({ bundleCode, fareKey }) => bundleCode === fare.bundleCode && fareKey);
    if (!original || !fare.fareKey) return fare;
    const [before, now] = [original, fare].map((each) => pricePerGuest(selectedFareOf(each), bundlesAsPoints).points);
    return before === now ? fare : { ...fare, originalTotalPoints: before };
  });

/** The journey's fare with a bundle, as its card offers it; null if it isn't on sale or can't seat everybody. */
export function getSelectedFare(offer: Offer, bundleCode: string): SelectedFare | null {
  const fare = createAvailableFares(offer).find((each) => each.bundleCode === (bundleCode as BundleCode) && canSeatEverybody(each));
  return fare ? selectedFareOf(fare) : null;
}

export const selectedFareOf = ({ fareKey, bundleCode, bundleCost, farePrice, farePoints }: AvailableFare): SelectedFare => ({
  fareKey,
  bundleCode,
  bundlePrice: bundleCost,
  farePrice,
  farePoints,
});
