import type { Booking } from '../../core/model/booking/booking';

/** The names of the lap infants, by the guest who carries them. */
const infantsOf = ({ passengers }: Booking) =>
  new Map(
    passengers.flatMap(({ value: { passengerKey, infant } }) =>
      infant ? [[passengerKey, [infant.name?.first, infant.name?.last].filter(Boolean).join(' ')] as const] : [],
    ),
  );

/** The lap infants that a change adds to a booked trip or removes from it. */
export function getInfantEdits(before: Booking, after: Booking) {
  const [then, now] = [infantsOf(before), infantsOf(after)];
  const only = (some: typeof then, others: typeof then, text: string) =>
    [...some].filter(([passengerKey]) => !others.has(passengerKey)).map(([, name]) => ({ name, text }));
  return [...only(now, then, 'Lap infant added'), ...only(then, now, 'Lap infant removed')];
}
