import { getLatestFeeAmount } from '../../core/analytics/ecommerce/latest-fee';
import type { Booking } from '../../core/model/booking/booking';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { addAmounts } from '../../core/model/money/amounts';
import { distinctSeats } from '../../core/seats/booked-seats';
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

/** The seats that a flight change gives up together with their flights, and what was paid for each. */
export function getReplacedSeats(booking: Booking, before: Booking | null) {
  const isOn = (journeyKey: string) => booking.journeys.some((journey) => journey.journeyKey === journeyKey);
  const segments = before?.journeys.filter(({ journeyKey }) => !isOn(journeyKey)).flatMap((journey) => journey.segments) ?? [];
  return segments.flatMap(({ flightReference, passengerSegment }) =>
    passengerSegment.flatMap(({ value }) =>
      distinctSeats(value).map(({ unitDesignator }) => ({
        passengerKey: value.passengerKey,
        unitDesignator,
        price: getLatestFeeAmount(before!.passengers, flightReference, value.passengerKey, FeeCode.Seat),
      })),
    ),
  );
}
