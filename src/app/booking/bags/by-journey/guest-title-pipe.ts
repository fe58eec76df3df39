import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Passenger } from '../../../core/model/booking/booking';
import { nameOf } from '../../../core/model/booking/guest-name';

const TYPES: Readonly<Partial<Record<string, string>>> = { ADT: 'Adult', ADC: 'Adult', CHD: 'Child', INFT: 'Infant' };

/** Reads a guest's index (from 0) and type from the reservation system's key. */
function readKey(passengerKey: string): string[] {
  try {
    return atob(passengerKey.replaceAll('-', '=')).split('!');
  } catch {
    return [];
  }
}

/** A guest's name, or "Adult Guest 1" based on the key; empty if the key can't be read. */
export function guestTitle(passengerKey: string, passengers: readonly Passenger[]): string {
  if (!passengerKey) return '';
  const guest = passengers.find((passenger) => passenger.passengerKey === passengerKey);
  if (guest?.name) return nameOf(guest);
  const [index, type] = readKey(passengerKey);
  if (type === undefined) return '';
  const number = index && Number.isInteger(Number(index)) ? String(Number(index) + 1) : '';
  const word = TYPES[type] ?? '';
  return word || number ? [word, 'Guest', number].filter(Boolean).join(' ') : '';
}

@Pipe({ name: 'guestTitle' })
export class GuestTitlePipe implements PipeTransform {
  readonly transform = guestTitle;
}
