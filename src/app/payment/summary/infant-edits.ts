import type { Booking } from '../../core/model/booking/booking';
import { nameOf } from '../../core/model/booking/guest-name';

/** The names of the lap infants, by the guest who carries them. */
const infantsOf = ({ passengers }: Booking) =>
  new Map(passengers.flatMap(({ value: { passengerKey, infant } }) => (infant ? [[passengerKey, nameOf(infant)] as const] : [])));

/** The names of the lap infants in `booking` whose guests carry none in the other one. */
export function infantsBeyond(booking: Booking, other: Booking): string[] {
  const others = infantsOf(other);
  return [...infantsOf(booking)].filter(([passengerKey]) => !others.has(passengerKey)).map(([, name]) => name);
}

/** The lap infants that a change adds to a booked trip or removes from it. */
export const getInfantEdits = (before: Booking, after: Booking) => [
  ...infantsBeyond(after, before).map((name) => ({ name, text: 'Lap infant added' })),
  ...infantsBeyond(before, after).map((name) => ({ name, text: 'Lap infant removed' })),
];
