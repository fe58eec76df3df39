import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

type Text = string | null | undefined;

/** The town of a rental desk; the order calls its state by another name than the quote. */
export interface RentalTown {
  city?: Text;
  stateCode?: Text;
  provinceState?: Text;
  countryCode?: Text;
}

/** "Tampa, FL", or with the country where there is no state. */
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
