import { Gender } from '../wire-enums';
import type { Passenger } from './booking';

/** Identifies a guest by name, gender and date of birth, in a text that is safe in a URL. */
export function stringifyPassenger({ name, info }: Passenger) {
  const gender = Object.values<string | null | undefined>(Gender).indexOf(info?.gender);
  const parts = [name?.first, name?.middle, name?.last, gender < 0 ? '' : `${gender}`, info?.dateOfBirth];
  const bytes = new TextEncoder().encode(parts.filter(Boolean).join(' ').trim());
  return btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_');
}
