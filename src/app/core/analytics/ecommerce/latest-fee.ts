/*
 * Finds a guest's fees for one code on one flight and adds up the charges of the newest.
 */
import type { Booking } from '../../model/booking/booking';
import { sumServiceCharges } from '../../model/money/service-charges';

/** The last amount that a guest paid for something on a flight. */
export function getLatestFeeAmount(
  passengers: Booking['passengers'],
  flightReference: string | null | undefined,
  passengerKey: string,
  code: string,
): number {
  const guest = passengers.find(({ value }) => value.passengerKey === passengerKey)?.value;
  const fees = (guest?.fees ?? []).filter((fee) => fee.flightReference === flightReference && fee.code === code);
  // Newest first. A missing date makes the difference NaN, which then counts as equal. Sorting is
  // done on the filtered copy, so the booking keeps its order.
  const [latest] = fees.sort((a, b) => Date.parse(b.createdDate ?? '') - Date.parse(a.createdDate ?? '') || 0);
  return sumServiceCharges(latest?.serviceCharges);
}
