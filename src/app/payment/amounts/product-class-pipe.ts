import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

const names: Readonly<Partial<Record<string, string>>> = {
  AZ: 'Qirest',
  BY: 'TavroCorp',
  BZ: 'Qirer',
  EZ: 'Qira',
  FG: 'Federal Government',
  MR: 'Must Ride',
  NO: 'No Flex',
  NR: 'Nonrevenue',
  PS: 'Positive Space',
  SA: 'Space Available',
};

/** The name by which travellers know a fare's class; empty if it has none. */
@Pipe({ name: 'productClassPipe' })
export class ProductClassPipe implements PipeTransform {
  transform(productClass: string | null | undefined) {
    return names[productClass ?? ''] ?? '';
  }
}
