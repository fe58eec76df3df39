import type { Passenger } from '../../core/model/booking/booking';
import { nameOf } from '../bags/page-guests';

/** The guests' names, with a number for each guest who has the same name as an earlier one. */
export function buildGuestSelectItems(guests: readonly Passenger[]): string[] {
  const names = guests.map(nameOf);
  return names.map((name, i) => {
    const before = names.slice(0, i).filter((each) => each === name).length;
    return before ? `${name} ${before + 1}` : name;
  });
}
