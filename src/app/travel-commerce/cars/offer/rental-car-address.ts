import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

type Text = string | null | undefined;

/** The town of a rental desk. The order and the quote use different names for its state. */
export interface RentalTown {
  city?: Text;
  stateCode?: Text;
  provinceState?: Text;
  countryCode?: Text;
}

/** "Tampa, FL", or with the country if there is no state. */
export function rentalCarAddress(town: RentalTown | null | undefined) {
  const city = town?.city?.trim();
  if (!city) return '';
  const region = [town?.stateCode, town?.provinceState, town?.countryCode].map((each) => each?.trim()).find(Boolean);
  return region ? `${city}, ${region}` : city;
}

@Pipe({ name: 'rentalCarAddress' })
export class RentalCarAddressPipe implements PipeTransform {
  readonly transform = rentalCarAddress;
}
