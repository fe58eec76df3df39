import { addAmounts } from '../../core/model/money/amounts';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { isSameSeat } from '../../core/seats/seat-selection';

/**
 * What the chosen seats cost beyond those paid for, below 0 when cheaper ones take their place. A seat that its guest keeps costs
 * nothing, whatever its price is today.
 */
export function getPaymentTotal(selectedSeats: readonly SeatSelection[], originalSeats: readonly SeatSelection[]): number {
  const beyond = (seats: readonly SeatSelection[], others: readonly SeatSelection[]) =>
    seats.filter((seat) => !others.some((other) => isSameSeat(seat, other))).map(({ unit }) => unit.price ?? 0);
  return addAmounts(...beyond(selectedSeats, originalSeats), ...beyond(originalSeats, selectedSeats).map((price) => -price));
}
