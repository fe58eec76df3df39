import type { Passenger } from '../../core/model/booking/booking';
import { nameOf } from '../../core/model/booking/guest-name';
import { standInName } from '../bags/page-guests';

/** The guests' first names, or their full labels if somebody else has the same first name or the guest has no name yet. */
export function buildShortNames(guests: readonly Passenger[]): string[] {
  const labels = buildGuestSelectItems(guests);
  return guests.map(({ name }, i) => {
    const isAlone = guests.filter((guest) => guest.name?.first === name?.first).length === 1;
    return isAlone && name?.first && name.last !== standInName(i) ? name.first : labels[i]!;
  });
}

/** The guests' names, with a number for each guest who has the same name as an earlier one. */
export function buildGuestSelectItems(guests: readonly Passenger[]): string[] {
  const names = guests.map(nameOf);
  return names.map((name, i) => {
    const before = names.slice(0, i).filter((each) => each === name).length;
    return before ? `${name} ${before + 1}` : name;
  });
}
