import { addAmounts } from '../../core/model/money/amounts';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { isSameSeat } from '../../core/seats/seat-selection';

/**
 * The price of the chosen seats on top of those already paid for; negative if they are cheaper. A seat that the guest keeps costs nothing,
 * whatever its price today.
 */
export function getPaymentTotal(selectedSeats: readonly SeatSelection[], originalSeats: readonly SeatSelection[]): number {
  const beyond = (seats: readonly SeatSelection[], others: readonly SeatSelection[]) =>
    seats.filter((seat) => !others.some((other) => isSameSeat(seat, other))).map(({ unit }) => unit.price ?? 0);
  return addAmounts(...beyond(selectedSeats, originalSeats), ...beyond(originalSeats, selectedSeats).map((price) => -price));
}
