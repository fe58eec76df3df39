import { BundleCode, BUNDLES, ProductClass, SOLD_BUNDLES } from '../../../core/model/booking/bundles';
import type { AvailabilityRequest, PaxTypeCriteria } from '../../../core/model/flights/availability-request';
import { SEARCH_SETTINGS } from '../../../core/model/flights/availability-request';

/** The parameters of a travel agency's link, as they appear in the address. */
export interface AgencyLink {
  origin: string;
  destination: string;
  beginDate: string;
  endDate?: string;
  /** In JSON. */
  passengers: string;
  infantCount?: string;
  searchOriginMacs?: string;
  searchDestinationMacs?: string;
  /** The flights in each direction, one for each segment: "Q3214,Q3518", or the parameter repeated. */
  outbound: string | string[];
  return?: string | string[];
  /** Not empty if a return journey must be sold. */
  returnFlight?: string;
  /** The fare product for both directions, or for each of them. */
  product?: string;
  outboundProduct?: string;
  returnProduct?: string;
  /** Takes precedence over the products. */
  bundleCode?: string;
  outboundBundleCode?: string;
  returnBundleCode?: string;
  sourceOrganization: string;
}

export type Way = 'outbound' | 'return';

/** Ignores upper and lower case, which agencies mix. */
export function getDefaultBundleForProduct(product?: string, directionProduct?: string) {
  const name = (product || directionProduct || '').toLowerCase();
  return SOLD_BUNDLES.find((code) => BUNDLES[code].name.toLowerCase() === name);
}

const productsOf = (link: AgencyLink, way: Way) => [link.product, way === 'outbound' ? link.outboundProduct : link.returnProduct] as const;

export const bundleOf = (link: AgencyLink, way: Way) =>
  link.bundleCode ||
  (way === 'outbound' ? link.outboundBundleCode : link.returnBundleCode) ||
  getDefaultBundleForProduct(...productsOf(link, way));

export const productClassOf = (link: AgencyLink, way: Way) =>
  getDefaultBundleForProduct(...productsOf(link, way)) === BundleCode.NO ? ProductClass.NO : ProductClass.G;

/** Reads only the fields a search needs, and accepts counts written as text. Throws if the text isn't a list of guests. */
export function parsePassengerInfo(passengers: string): PaxTypeCriteria {
  const { types } = JSON.parse(passengers) as { types: { type: string; count: number | string; discountCode?: string }[] };
  return { types: types.map(({ type, count, discountCode }) => ({ type, count: Number(count), ...(discountCode && { discountCode }) })) };
}

export const countSearchGuests = ({ types }: PaxTypeCriteria) => types.reduce((sum, { count }) => sum + count, 0);

/** Returns an empty list if an agency leaves the parameter empty. */
export const flightsOf = (flights: string | string[] | undefined) =>
  [flights ?? []].flat().flatMap((each) => each.split(',').filter(Boolean));

export const availabilityRequestOf = (link: AgencyLink): AvailabilityRequest => ({
  origin: link.origin,
  destination: link.destination,
  beginDate: link.beginDate,
  endDate: link.endDate || null,
  infantCount: Number(link.infantCount) || 0,
  passengers: parsePassengerInfo(link.passengers),
  searchDestinationMacs: link.searchDestinationMacs === 'true',
  searchOriginMacs: link.searchOriginMacs === 'true',
  ...SEARCH_SETTINGS,
  codes: { sourceOrganization: link.sourceOrganization },
});
