import type { PassengerAddress } from '../../core/model/booking/booking';
import { findRegion } from '../../core/model/forms/address-regions';

/** An address as entered in the form. */
export interface TypedAddress {
  country: string;
  addressOne: string;
  city: string;
  postalCode: string;
}

/** The suggestion that the traveller chose, with the country that was selected then. */
export interface ChosenAddress extends TypedAddress {
  provinceState: string;
  /** The analytics name of the service that found it. */
  providerDetail: string;
}

const isSamePlace = (one: Omit<TypedAddress, 'country'>, other: Omit<TypedAddress, 'country'>) =>
  one.addressOne === other.addressOne && one.city === other.city && one.postalCode === other.postalCode;

/** Whether the form still contains the chosen suggestion. */
export const isStillChosen = (typed: TypedAddress, chosen: ChosenAddress | null): chosen is ChosenAddress =>
  !!chosen && isSamePlace(typed, chosen);

/**
 * The code of an address's state. The form has no field for it: it comes from the chosen suggestion or the stored address, as long as the
 * traveller hasn't changed that.
 */
export function currentProvinceState(typed: TypedAddress, chosen: ChosenAddress | null, stored: PassengerAddress): string {
  const codeOf = (state: string) => findRegion(state, typed.country)?.abbreviation.toUpperCase();
  if (chosen?.provinceState && chosen.country === typed.country && isStillChosen(typed, chosen)) return codeOf(chosen.provinceState) ?? '';
  const kept = { addressOne: stored.lineOne ?? '', city: stored.city ?? '', postalCode: stored.postalCode ?? '' };
  const isKept = !!stored.provinceState && stored.countryCode === typed.country && isSamePlace(typed, kept);
  // Keeps a stored state that is in no list, because otherwise each save would change it.
  return isKept ? (codeOf(stored.provinceState!) ?? stored.provinceState!) : '';
}
