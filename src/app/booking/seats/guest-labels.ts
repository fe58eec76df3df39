import type { Passenger } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';

type NamedGuest = Pick<Passenger, 'name' | 'passengerTypeCode'>;

const fullNameOf = ({ name }: NamedGuest) => [name?.first, name?.last].filter(Boolean).join(' ');

/** The names of guests who don't have one yet. */
const PLACEHOLDERS = ['Adult Guest', 'Child Guest'];

const numbered = (label: string, before: number) => (before ? `${label} ${before + 1}` : label);

/** The guests' labels on the page, each of them unique. */
export function buildGuestSelectItems(guests: readonly NamedGuest[]): string[] {
  const names = guests.map(fullNameOf);
  const isChild = (i: number) =>
    PLACEHOLDERS.includes(names[i]!) ? names[i] === PLACEHOLDERS[1] : guests[i]!.passengerTypeCode === PAXTypes.CHD;
  return names.map((name, i) => {
    const before = names.slice(0, i);
    // Named guests count too: the adult after Ada is "Adult Guest 2".
    const isAlike = (each: string, k: number) => (PLACEHOLDERS.includes(name) ? isChild(k) === isChild(i) : each === name);
    return numbered(name, before.filter(isAlike).length);
  });
}
