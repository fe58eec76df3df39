import type { Booking, Journey } from '../../core/model/booking/booking';
import { ProductClass } from '../../core/model/booking/booking-codes';
import type { SoldBundle } from '../../core/model/booking/bundles';
import { continuedJourney } from '../../core/model/booking/continued-journey';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { calculateJourneyTotal } from '../../core/model/money/booking-totals';
import { getJourneyBuddyDiscount } from '../../core/model/money/buddy-discount';
import { betterBundle } from './better-bundle';
import type { JourneyPriceInfo } from './journey-price';
import { getJourneyPriceInfo } from './journey-price';
import type { PaymentSummary, PaymentSummaryLineType } from './payment-summary';
import { isLineOfType, sumLines } from './payment-summary';

/** The price of a journey's fare and bundle, each in its own currency. */
export interface FareAndBundleCost {
  fareCost: number;
  farePoints: number;
  bundleCost: number;
  bundlePoints: number;
}

/** One journey in the list of fares to pay, with its price or, for a change, the difference to the price before. */
export interface JourneyDisplayInfo {
  /** For a removed journey, the one that was booked. */
  journey: Journey;
  journeyIndex: number;
  /** In dollars, including the bundle. */
  totalPrice: number;
  cashPrice: number;
  pointsPrice: number;
  baseFare: number;
  fareAndBundleCost: FareAndBundleCost;
  /** The code of the bundle, or of the fare's class. */
  fareType: string;
  /** The bundle that a change gives to guests who had a smaller one. */
  betterBundle?: SoldBundle;
  /** The airline has changed the price of the journey since it was booked. */
  repriced: boolean;
}

/** The fares to pay, and the total of their bundles. */
export interface JourneyLines {
  journeys: JourneyDisplayInfo[];
  bundlePrices: { price: number; points: number };
  /** The tax included in the price of the bundles. */
  bundleFees: number;
}

/** What the fares are compared with, and how they are shown. */
export interface JourneyComparison {
  /** The booking as the airline has it; null when there is nothing to compare with. */
  committed: Booking | null;
  /** Compares every journey with the one that it replaces, even if nothing has changed. */
  showFareDiff?: boolean;
  bundlesInPoints?: boolean;
}

/** How a journey changes: it replaces another one, is removed, or gets a new price from the airline. */
interface JourneyChange {
  now?: Journey;
  before?: Journey;
  repriceAmount?: number;
}

interface Costs extends FareAndBundleCost {
  baseFare: number;
  bundleFee: number;
}

interface Line {
  info: JourneyDisplayInfo;
  bundleFee: number;
}

/** The journeys to pay for: all of them for a new booking, and for a change those whose price is different. */
export function listJourneys(booking: Booking, comparison: JourneyComparison): JourneyLines {
  const { committed, showFareDiff } = comparison;
  const lineOf = (index: number, change: JourneyChange) => lineOfChange(index, change, booking, comparison);
  if (!committed) return gather(booking.journeys.map((now, i) => lineOf(i, { now })));

  /** How much more the same journey costs than when it was booked, without its seats, bags and extras. */
  const ifRepriced = (index: number, now: Journey, before: Journey) => {
    const repriceAmount = subtractAmounts(calculateJourneyTotal(now, booking, true), calculateJourneyTotal(before, committed, true));
    return repriceAmount ? [lineOf(index, { now, before, repriceAmount })] : [];
  };
  const pairs = booking.journeys.map((now) => ({ now, before: continuedJourney(now, booking, committed) }));
  if (booking.journeys.length < committed.journeys.length) {
    return gather(
      committed.journeys.flatMap((before, i) => {
        const kept = pairs.find((pair) => pair.before === before)?.now;
        return kept ? ifRepriced(i, kept, before) : [lineOf(i, { before })];
      }),
    );
  }
  return gather(
    pairs.flatMap(({ now, before }, i) =>
      before?.journeyKey === now.journeyKey && !showFareDiff ? ifRepriced(i, now, before) : [lineOf(i, { now, before })],
    ),
  );
}

/** The price of the journey now, less that of the journey before. */
function lineOfChange(
  journeyIndex: number,
  { now, before, repriceAmount }: JourneyChange,
  booking: Booking,
  { committed, bundlesInPoints }: JourneyComparison,
): Line {
  const priceOf = (journey: Journey | undefined, source: Booking | null) =>
    journey && source ? getJourneyPriceInfo(journey, source, bundlesInPoints) : undefined;
  const [priceNow, priceBefore] = [priceOf(now, booking), priceOf(before, committed)];
  // For a new booking, discounts have lines of their own.
  const [costNow, costBefore] = [costsOf(priceNow, committed && now), costsOf(priceBefore, before)];
  const minus = (name: keyof Costs) => subtractAmounts(costNow[name], costBefore[name]);
  const fareAndBundleCost: FareAndBundleCost = {
    fareCost: minus('fareCost'),
    farePoints: minus('farePoints'),
    bundleCost: minus('bundleCost'),
    bundlePoints: minus('bundlePoints'),
  };
  const totalPrice = repriceAmount ?? addAmounts(fareAndBundleCost.fareCost, fareAndBundleCost.bundleCost);
  return {
    info: {
      journey: (now ?? before)!,
      journeyIndex,
      totalPrice,
      cashPrice: totalPrice,
      pointsPrice: now ? costNow.farePoints + costNow.bundlePoints : fareAndBundleCost.farePoints + fareAndBundleCost.bundlePoints,
      baseFare: minus('baseFare'),
      fareAndBundleCost,
      fareType: (priceNow ?? priceBefore)?.fareType ?? ProductClass.NO,
      betterBundle: now && before && betterBundle(now, before),
      repriced: repriceAmount !== undefined,
    },
    bundleFee: minus('bundleFee'),
  };
}

function costsOf(price: JourneyPriceInfo | undefined, discounted: Journey | null | undefined): Costs {
  const {
    farePrice = 0,
    baseFare = 0,
    promoDiscount = 0,
    baseFarePoints = 0,
    bundlePrice = 0,
    bundleFee = 0,
    isBundleInPoints,
  } = price ?? {};
  return {
    fareCost: subtractAmounts(farePrice, getJourneyBuddyDiscount(discounted)?.total ?? 0),
    farePoints: baseFarePoints,
    bundleCost: isBundleInPoints ? 0 : bundlePrice,
    bundlePoints: isBundleInPoints ? bundlePrice : 0,
    baseFare: subtractAmounts(baseFare, discounted ? promoDiscount : 0),
    // This tax is paid in points, like the rest of the bundle.
    bundleFee: isBundleInPoints ? 0 : bundleFee,
  };
}

/**
 * Lists the removed journeys and those with a new price, with the differences that the airline has calculated. These are in dollars, so a
 * journey that was bought with points may have none.
 */
export function listJourneysOfSummary(
  { lineItems }: PaymentSummary,
  booking: Booking,
  committed: Booking,
  bundlesInPoints = false,
): JourneyLines {
  return gather(
    committed.journeys.flatMap((journey, journeyIndex): Line[] => {
      const lines = lineItems.filter((line) => line.journeyIndex === journeyIndex);
      const isKept = booking.journeys.some((each) => continuedJourney(each, booking, committed) === journey);
      if (isKept && !lines.length) return [];
      const removed = costsOf(isKept ? undefined : getJourneyPriceInfo(journey, committed, bundlesInPoints), journey);
      const [farePoints, bundlePoints] = [subtractAmounts(0, removed.farePoints), subtractAmounts(0, removed.bundlePoints)];
      const fareCost = sumLines(lines, 'fareDifference', 'repriceAdjustment');
      const bundleCost = sumLines(lines, 'bundleDifference');
      const totalPrice = addAmounts(fareCost, bundleCost);
      const segment = journey.segments[0];
      return [
        {
          info: {
            journey,
            journeyIndex,
            totalPrice,
            cashPrice: totalPrice,
            pointsPrice: farePoints + bundlePoints,
            baseFare: fareCost,
            fareAndBundleCost: { fareCost, farePoints, bundleCost, bundlePoints },
            fareType: segment?.passengerSegment[0]?.value.bundleCode || segment?.fares?.[0]?.productClass || ProductClass.NO,
            repriced: lines.some((line) => isLineOfType(line, 'repriceAdjustment')),
          },
          bundleFee: 0,
        },
      ];
    }),
  );
}

/** Applies the prices that the airline has calculated for replaced flights. An exchange is free. */
export function withSummary(lines: JourneyLines, { lineItems }: PaymentSummary): JourneyLines {
  const journeys = lines.journeys.map((info): JourneyDisplayInfo => {
    const own = lineItems.filter(({ journeyIndex }) => journeyIndex === info.journeyIndex);
    const has = (type: PaymentSummaryLineType) => own.some((line) => isLineOfType(line, type));
    if (has('repriceAdjustment')) {
      const totalPrice = sumLines(own, 'repriceAdjustment');
      return { ...info, totalPrice, cashPrice: totalPrice, repriced: true };
    }
    const { fareAndBundleCost: known } = info;
    const fareAndBundleCost = has('exchange')
      ? { fareCost: 0, farePoints: 0, bundleCost: 0, bundlePoints: 0 }
      : {
          ...known,
          fareCost: has('fareDifference') ? sumLines(own, 'fareDifference') : known.fareCost,
          bundleCost: has('bundleDifference') ? sumLines(own, 'bundleDifference') : known.bundleCost,
        };
    const totalPrice = addAmounts(fareAndBundleCost.fareCost, fareAndBundleCost.bundleCost);
    return { ...info, totalPrice, cashPrice: totalPrice, fareAndBundleCost, repriced: false };
  });
  return { ...lines, journeys };
}

function gather(lines: Line[]): JourneyLines {
  const journeys = lines.map(({ info }) => info);
  const bundles = journeys.map(({ fareAndBundleCost }) => fareAndBundleCost);
  return {
    journeys,
    bundlePrices: {
      price: addAmounts(...bundles.map(({ bundleCost }) => bundleCost)),
      points: bundles.reduce((sum, { bundlePoints }) => sum + bundlePoints, 0),
    },
    bundleFees: addAmounts(...lines.map(({ bundleFee }) => bundleFee)),
  };
}
