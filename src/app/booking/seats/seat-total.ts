import { addAmounts } from '../../core/model/money/amounts';
import type { SeatSelection } from '../../core/seats/seat-selection';

const isSameSeat = (a: SeatSelection, b: SeatSelection) =>
  a.unit.unitKey === b.unit.unitKey && a.passengerKey === b.passengerKey && a.segmentKey === b.segmentKey;

/**
 * What the chosen seats cost beyond those paid for, below 0 when cheaper ones take their place. A seat that its guest keeps costs
 * nothing, whatever its price is today.
 */
export function getPaymentTotal(selectedSeats: readonly SeatSelection[], originalSeats: readonly SeatSelection[]): number {
  const beyond = (seats: readonly SeatSelection[], others: readonly SeatSelection[]) =>
    seats.filter((seat) => !others.some((other) => isSameSeat(seat, other))).map(({ unit }) => unit.price ?? 0);
  return addAmounts(...beyond(selectedSeats, originalSeats), ...beyond(originalSeats, selectedSeats).map((price) => -price));
}
