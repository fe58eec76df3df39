import type { BillingAddress } from '../../core/model/booking/purchase';
import { findRegion, RegionType } from '../../core/model/forms/address-regions';

/** An address in the insurer's format. */
export interface InsuranceAddress {
  street1?: string | null;
  street2?: string | null;
  city?: string | null;
  stateCode?: string | null;
  countryCode?: string | null;
  postalCode?: string | null;
}

/** Used until the address is complete, so that there is a price early on. */
const defaultAddress: BillingAddress = {
  line1: '123 Main St',
  line2: 'STE 100',
  city: 'NoWhereVille',
  state: 'california',
  countryCode: 'US',
  zip: '12345',
};

export const completeAddress = (address: BillingAddress): BillingAddress => {
  const { state, countryCode, city, line1, zip } = address;
  return state && countryCode && city && line1 && (zip?.length ?? 0) >= 5 ? address : defaultAddress;
};

/** The insurer sells only in the states of the United States. Null for a territory, or another country. */
export function usStateAddress({ line1, line2, city, state, countryCode, zip }: BillingAddress): InsuranceAddress | null {
  const region = countryCode === 'US' ? findRegion(state, countryCode) : undefined;
  if (region?.type !== RegionType.State) return null;
  return { street1: line1, street2: line2, city, stateCode: region.abbreviation, countryCode, postalCode: zip?.trim() };
}
