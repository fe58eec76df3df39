import type { PassengerAddress } from '../../core/model/booking/booking';
import { findRegion } from '../../core/model/forms/address-regions';

/** An address as the form holds it. */
export interface TypedAddress {
  country: string;
  addressOne: string;
  city: string;
  postalCode: string;
}

/** What was chosen from the suggestions, in the country that was selected then. */
export interface ChosenAddress extends TypedAddress {
  provinceState: string;
  /** The name of who found it, for analytics. */
  providerDetail: string;
}

const isSamePlace = (one: Omit<TypedAddress, 'country'>, other: Omit<TypedAddress, 'country'>) =>
  one.addressOne === other.addressOne && one.city === other.city && one.postalCode === other.postalCode;

/** Whether what stands in the form is still the suggestion that was chosen. */
export const isStillChosen = (typed: TypedAddress, chosen: ChosenAddress | null): chosen is ChosenAddress =>
  !!chosen && isSamePlace(typed, chosen);

/**
 * The state that goes with an address, as its code. The form doesn't ask for it: it comes along with a suggestion or with what is stored,
 * as long as nobody has typed over that.
 */
export function currentProvinceState(typed: TypedAddress, chosen: ChosenAddress | null, stored: PassengerAddress): string {
  const codeOf = (state: string) => findRegion(state, typed.country)?.abbreviation.toUpperCase();
  if (chosen?.provinceState && chosen.country === typed.country && isStillChosen(typed, chosen)) return codeOf(chosen.provinceState) ?? '';
  const kept = { addressOne: stored.lineOne ?? '', city: stored.city ?? '', postalCode: stored.postalCode ?? '' };
  const isKept = !!stored.provinceState && stored.countryCode === typed.country && isSamePlace(typed, kept);
  // Where no list of states tells its code, it stays as it is, or each save would change it.
  return isKept ? (codeOf(stored.provinceState!) ?? stored.provinceState!) : '';
}
