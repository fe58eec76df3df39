import type { Booking, Journey } from '../../core/model/booking/booking';
import { ProductClass } from '../../core/model/booking/booking-codes';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { calculateJourneyTotal } from '../../core/model/money/booking-totals';
import { getJourneyBuddyDiscount } from '../../core/model/money/buddy-discount';
import { getJourneyPriceInfo } from './journey-price';
import type { PaymentSummary } from './payment-summary';
import { isLineOfType, sumLines } from './payment-summary';

/** What a journey's fare and bundle cost, each in the currency that it is priced in. */
export interface FareAndBundleCost {
  fareCost: number;
  farePoints: number;
  bundleCost: number;
  bundlePoints: number;
}

/** One journey among the fares of a payment: its price, or in a change what it costs more or less than before. */
export interface JourneyDisplayInfo {
  /** Of a journey that was removed, as it was booked. */
  journey: Journey;
  journeyIndex: number;
  /** Dollars, with the bundle. */
  totalPrice: number;
  cashPrice: number;
  pointsPrice: number;
  baseFare: number;
  fareAndBundleCost: FareAndBundleCost;
  /** The code of the bundle, or of the fare's class. */
  fareType: string;
  /** The airline has priced the journey anew since it was booked. */
  repriced: boolean;
}

/** The fares of a payment, and what their bundles come to. */
export interface JourneyLines {
  journeys: JourneyDisplayInfo[];
  bundlePrices: { price: number; points: number };
  /** The tax that the bundles' prices hold. */
  bundleFees: number;
}

/** What the fares are compared with, and how they are shown. */
export interface JourneyComparison {
  /** The booking as the airline holds it; null when there is nothing to compare with. */
  committed: Booking | null;
  /** Every journey is compared with the one in its place, changed or not. */
  showFareDiff?: boolean;
  bundlesInPoints?: boolean;
}

/** What is special about a journey in a change: it has gone, it stands in another's place, or it has a new price. */
interface JourneyChange {
  removed?: boolean;
  originalJourney?: Journey;
  repriceAmount?: number;
}

type Line = Omit<JourneyLines, 'journeys'> & { info: JourneyDisplayInfo };

/** What the same journey costs more than when it was booked; its seats, bags and extras don't count. */
export function getJourneyFareDiff(committed: Booking, booking: Booking, key: string): number {
  const [now, before] = [booking, committed].map((each) => ({ each, journey: each.journeys.find(({ journeyKey }) => journeyKey === key) }));
  if (!now?.journey || !before?.journey) return 0;
  return subtractAmounts(calculateJourneyTotal(now.journey, now.each, true), calculateJourneyTotal(before.journey, before.each, true));
}

/** The journeys that a payment is for: all of a new booking, and of a change those that cost something else than before. */
export function listJourneys(booking: Booking, { committed, showFareDiff, bundlesInPoints }: JourneyComparison): JourneyLines {
  const lineOf = (journey: Journey, index: number, change: JourneyChange = {}) =>
    addJourneyDisplayInfo(journey, index, change, booking, committed ?? booking, bundlesInPoints);
  if (!committed) return gather(booking.journeys.map((journey, i) => lineOf(journey, i)));

  const repriced = (journey: Journey, i: number) => {
    const repriceAmount = getJourneyFareDiff(committed, booking, journey.journeyKey);
    return repriceAmount ? [lineOf(journey, i, { repriceAmount })] : [];
  };
  if (booking.journeys.length < committed.journeys.length) {
    return gather(
      committed.journeys.flatMap((before, i) => {
        const kept = booking.journeys.find(({ journeyKey }) => journeyKey === before.journeyKey);
        return kept ? repriced(kept, i) : [lineOf(before, i, { removed: true })];
      }),
    );
  }
  return gather(
    booking.journeys.flatMap((journey, i) => {
      const originalJourney = committed.journeys[i];
      const isSame = originalJourney?.journeyKey === journey.journeyKey;
      return isSame && !showFareDiff ? repriced(journey, i) : [lineOf(journey, i, { originalJourney })];
    }),
  );
}

function addJourneyDisplayInfo(
  journey: Journey,
  journeyIndex: number,
  { removed, originalJourney, repriceAmount }: JourneyChange,
  booking: Booking,
  committed: Booking,
  bundlesInPoints?: boolean,
): Line {
  const price = getJourneyPriceInfo(journey, removed ? committed : booking, bundlesInPoints);
  const { isBundleInPoints, bundlePrice, bundleFee } = price;
  const inItsCurrency = (amount: number) => ({ dollars: isBundleInPoints ? 0 : amount, points: isBundleInPoints ? amount : 0 });
  const bundle = inItsCurrency(bundlePrice);
  const cost: FareAndBundleCost = {
    fareCost: price.farePrice,
    farePoints: price.baseFarePoints,
    bundleCost: bundle.dollars,
    bundlePoints: bundle.points,
  };
  let baseFare = price.baseFare;
  if (originalJourney) {
    const before = getJourneyPriceInfo(originalJourney, committed, bundlesInPoints);
    const bundleBefore = inItsCurrency(before.bundlePrice);
    const [buddyBefore = 0, buddyNow = 0] = [originalJourney, journey].map((each) => getJourneyBuddyDiscount(each)?.total);
    cost.fareCost = addAmounts(cost.fareCost, -before.farePrice, buddyBefore, -buddyNow);
    cost.farePoints -= before.baseFarePoints;
    cost.bundleCost = subtractAmounts(cost.bundleCost, bundleBefore.dollars);
    cost.bundlePoints -= bundleBefore.points;
    baseFare = subtractAmounts(baseFare, before.baseFare);
  }
  const sign = removed ? -1 : 1;
  const signed = (amount: number) => sign * amount + 0;
  const totalPrice = repriceAmount ?? signed(addAmounts(cost.fareCost, cost.bundleCost));
  return {
    info: {
      journey,
      journeyIndex,
      totalPrice,
      cashPrice: totalPrice,
      pointsPrice: signed(price.baseFarePoints + bundle.points),
      baseFare: signed(baseFare),
      fareAndBundleCost: {
        fareCost: signed(cost.fareCost),
        farePoints: signed(cost.farePoints),
        bundleCost: signed(cost.bundleCost),
        bundlePoints: signed(cost.bundlePoints),
      },
      fareType: price.fareType ?? ProductClass.NO,
      repriced: repriceAmount !== undefined,
    },
    bundlePrices: { price: bundle.dollars, points: bundle.points },
    bundleFees: bundleFee,
  };
}

/** As the airline itself has worked a change out. */
export function listJourneysOfSummary({ lineItems }: PaymentSummary, { journeys }: Booking): JourneyLines {
  return gather(
    journeys.flatMap((journey, journeyIndex): Line[] => {
      const lines = lineItems.filter((line) => line.journeyIndex === journeyIndex);
      if (!lines.length) return [];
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
            pointsPrice: 0,
            baseFare: fareCost,
            fareAndBundleCost: { fareCost, farePoints: 0, bundleCost, bundlePoints: 0 },
            fareType: segment?.passengerSegment[0]?.value.bundleCode || segment?.fares?.[0]?.productClass || ProductClass.NO,
            repriced: lines.some((line) => isLineOfType(line, 'repriceAdjustment')),
          },
          bundlePrices: { price: bundleCost, points: 0 },
          bundleFees: 0,
        },
      ];
    }),
  );
}

const gather = (lines: Line[]): JourneyLines => ({
  journeys: lines.map(({ info }) => info),
  bundlePrices: {
    price: addAmounts(...lines.map(({ bundlePrices }) => bundlePrices.price)),
    points: lines.reduce((sum, { bundlePrices }) => sum + bundlePrices.points, 0),
  },
  bundleFees: addAmounts(...lines.map((line) => line.bundleFees)),
});
