import type { Booking } from './booking';
import { scheduleOf } from './booking';
import { totalOf as rentalsTotal } from './rental-cars';
import type { Charge } from './taxes';
import { infantTaxesOf } from './taxes';

/** Marks the line with which an agent takes back a fee. */
export const WAIVED = 'Fee OR';

/** What a charge adds to the total, in cents. Discounts reduce it, and included charges are already part of another price. */
export function worth({ type, amount, detail }: Charge): number {
  if (type.startsWith('Included') || type === 'FarePoints') return 0;
  return type.endsWith('Discount') || detail === WAIVED ? -amount : amount;
}

export const sumOf = (charges: readonly Charge[]) => charges.reduce((sum, charge) => sum + worth(charge), 0);

export const pointsIn = (charges: readonly Charge[]) =>
  charges.reduce((sum, { type, amount }) => (type === 'FarePoints' ? sum + amount : sum), 0);

/** All guests' charges for the journeys, which are the same for each guest. */
export const fareCharges = (booking: Booking) => booking.journeys.flatMap(({ charges }) => booking.guests.flatMap(() => charges.flat()));

const feeCharges = (booking: Booking, inPoints: boolean) =>
  booking.guests.flatMap(({ fees }) => fees.filter((fee) => !!fee.inPoints === inPoints).flatMap(({ charges }) => charges));

/** What the lap infants cost. */
export const infantCharges = (booking: Booking) =>
  booking.guests
    .filter(({ infant }) => infant)
    .flatMap(() => booking.journeys.flatMap((journey) => scheduleOf(journey).segments.flatMap(infantTaxesOf)));

/** What a booking costs and what is still due, in cents and in points. */
export function totalsOf(booking: Booking) {
  const fares = fareCharges(booking);
  const total = sumOf(fares) + sumOf(feeCharges(booking, false)) + sumOf(infantCharges(booking)) + rentalsTotal(booking.rentals);
  const points = pointsIn(fares) + sumOf(feeCharges(booking, true));
  const paid = (inPoints: boolean) =>
    booking.payments.filter(({ code }) => (code === 'LP') === inPoints).reduce((sum, { amount }) => sum + amount, 0);
  return { total, points, balance: total - paid(false), pointsBalance: points - paid(true) };
}
