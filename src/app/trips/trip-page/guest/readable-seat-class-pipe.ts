/*
 * Turns a seat class into display text for templates through a fixed table.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { SeatClass } from '../../../core/seats/seat-class';

const NAMES: Readonly<Partial<Record<string, string>>> = {
  [SeatClass.BUSINESS]: 'First Class Seat',
  [SeatClass.PREMIUM]: 'Extra Legroom Seat',
  [SeatClass.ECONOMY]: 'Standard Seat',
};

/** Converts a seat's class into its name for travellers. */
@Pipe({ name: 'readableSeatClass' })
export class ReadableSeatClassPipe implements PipeTransform {
  transform(seatClass: string | null | undefined): string {
    // A missing class or one without an entry gives an empty text, so templates need no check.
    return NAMES[seatClass ?? ''] ?? '';
  }
}
