import type { Booking } from '../../core/model/booking/booking';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { calculateJourneyTotal } from '../../core/model/money/booking-totals';
import type { PaymentSummary, PaymentSummaryLineItem } from '../../payment/changes/payment-summary';
import { isLineOfType, sumLines } from '../../payment/changes/payment-summary';
import type { FareProperties } from './fare-properties';

/** The total cost of a change. */
export interface ChangeTotal {
  /** Whether the price of a journey that stays has changed. */
  repriceCondition: boolean;
  /** For one guest. */
  totalPriceDiff: number;
  /** The amounts that aren't for flights, for all guests. Null if the airline's summary is missing. */
  besides: Readonly<Record<'bags' | 'seats' | 'extras', number>> | null;
}

/** The airline's prices for each journey. There may be more journeys than in the committed booking. */
export function farePropertiesOf({ lineItems }: PaymentSummary, journeyCount: number): FareProperties[] {
  const ofJourneys = lineItems.filter((line) => typeof line.journeyIndex === 'number');
  const length = Math.max(journeyCount, ...ofJourneys.map(({ journeyIndex }) => journeyIndex! + 1));
  return Array.from({ length }, (_, i) => {
    const lines = ofJourneys.filter(({ journeyIndex }) => journeyIndex === i);
    const lastOf = (type: 'fareDifference' | 'bundleDifference') => lines.findLast((line) => isLineOfType(line, type))?.totalAmount ?? 0;
    const perGuest = (line: PaymentSummaryLineItem) => (line.isExchange ? 0 : (line.perPassengerAmount ?? 0));
    return {
      exchange: lines.some(({ isExchange }) => isExchange),
      priceDiff: addAmounts(...lines.map(perGuest)),
      fareDiff: lastOf('fareDifference'),
      bundleDiff: lastOf('bundleDifference'),
    };
  });
}

export const changeTotalOf = ({ lineItems, total }: PaymentSummary, guests: number): ChangeTotal => ({
  repriceCondition: lineItems.some((line) => isLineOfType(line, 'repriceAdjustment')),
  totalPriceDiff: (total ?? 0) / (guests || 1),
  besides: {
    bags: sumLines(lineItems, 'bagChanges'),
    seats: sumLines(lineItems, 'seatChanges'),
    extras: sumLines(lineItems, 'extrasChanges'),
  },
});

/** The price difference of each journey for all guests together, comparing the session with the committed booking; 0 for an exchange. */
export const getJourneyFarePriceDifferences = (committed: Booking, changed: Booking, exchangeFlags: readonly boolean[]) =>
  committed.journeys.map((journey, i) =>
    exchangeFlags[i]
      ? 0
      : subtractAmounts(calculateJourneyTotal(changed.journeys[i], changed, true), calculateJourneyTotal(journey, committed, true)),
  );

/** Whether changing only one journey has changed a price. If both change, or there is only one, no other journey could be affected. */
export const checkRepriceCondition = (differences: readonly number[], isAdjustingJourneyFlags: readonly boolean[]) =>
  differences.length > 1 && new Set(isAdjustingJourneyFlags).size > 1 && differences.some((difference) => difference !== 0);
