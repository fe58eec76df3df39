import type { BillingAddress } from '../../core/model/booking/purchase';
import { ADDRESS_FIELD_RULES } from '../../core/model/forms/address-fields';
import { findRegion } from '../../core/model/forms/address-regions';

type Fields = Record<string, string>;
type Address = BillingAddress | null | undefined;

export const streetFields = (address: Address): Fields => ({
  'Avs::Address1': address?.line1 ?? '',
  ...(address?.line2 && { 'Avs::Address2': address.line2 }),
  'Avs::City': address?.city ?? '',
  'Avs::Country': address?.countryCode ?? '',
});

/** State and postal code. Each is left out only if the country doesn't require it and none was given. */
export function regionFields(address: Address): Fields {
  const { stateRequired, postalCodeRequired } = ADDRESS_FIELD_RULES[address?.countryCode ?? ''] ?? ADDRESS_FIELD_RULES.default;
  const [given, zip] = [address?.state, address?.zip].map((text) => text?.trim() ?? '') as [string, string];
  // Banks compare the code, but some forms and wallets give the state's name.
  const state = findRegion(given, address?.countryCode)?.abbreviation.toUpperCase() ?? given;
  return {
    ...((stateRequired || state) && { 'Avs::StateOrProvince': state }),
    ...((postalCodeRequired || zip) && { 'Avs::PostalCode': zip }),
  };
}
