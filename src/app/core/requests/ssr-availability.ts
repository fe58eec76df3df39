import type { SsrBundleMode } from '../model/booking/request-codes';
import type { SsrCode } from '../model/booking/ssr-codes';

/** The special services on offer for a booking, by journey and by segment. */
export interface SsrAvailability {
  errorCode?: string | null;
  journeySsrs: { journeyKey: string; ssrs: SsrOffer[] }[];
  segmentSsrs: { segmentKey: string; ssrs: SsrOffer[] }[];
}

export interface SsrOffer {
  ssrCode: SsrCode | string;
  name?: string | null;
  /** How many are left. Missing means none. */
  available?: number | null;
  /** One entry for each guest. */
  passengersAvailability: { key: string; value: GuestSsrOffer }[];
}

export interface GuestSsrOffer {
  passengerKey: string;
  /** In dollars. */
  price: number;
  /** The key for selling the service to this guest. */
  ssrKey: string;
}

export interface InputSsrAvailability {
  passengerKeys: string[];
  /** Set for a card holder, who gets some services free. */
  memberId?: string | null;
  /** Set to read what the bundles contain instead of what can be bought. */
  ssrAvailabilityMode?: SsrBundleMode;
}

/**
 * Lists the journeys' offers, each with all its guests. An empty filter for guests or codes keeps everything, an empty one for journeys
 * nothing.
 */
export function getAvailableSsrs(
  availability: SsrAvailability | null | undefined,
  filter: { journeyKeys?: readonly string[]; passengerKeys?: readonly string[]; ssrCodes?: readonly string[] } = {},
): SsrOffer[] {
  const { journeyKeys, passengerKeys = [], ssrCodes = [] } = filter;
  const isMeant = ({ ssrCode, passengersAvailability }: SsrOffer) =>
    (!ssrCodes.length || ssrCodes.includes(ssrCode)) &&
    (!passengerKeys.length || passengersAvailability.some(({ value }) => passengerKeys.includes(value.passengerKey)));
  return (availability?.journeySsrs ?? [])
    .filter(({ journeyKey }) => !journeyKeys || journeyKeys.includes(journeyKey))
    .flatMap(({ ssrs }) => ssrs.filter(isMeant));
}

/** Whether the service with this key is free for its guest. */
export const isSsrIncluded = ({ passengersAvailability }: SsrOffer, ssrKey: string) =>
  passengersAvailability.some(({ value }) => value.ssrKey === ssrKey && value.price === 0);

/** Whether a bundle contains the service. Needs the bundles' availability. */
export const isBundleSsr = (bundleAvailability: SsrAvailability, ssrKey: string) =>
  getAvailableSsrs(bundleAvailability).some(({ passengersAvailability }) =>
    passengersAvailability.some(({ value }) => value.ssrKey === ssrKey),
  );

/** The price of a bag for a guest on the journey with this index. The bundle's price takes priority over the single bag's. */
export function calculateBagSsrCost(
  aLaCarte: SsrAvailability,
  bundleAvailability: SsrAvailability,
  ssrCode: string,
  journeyIndex: number,
  passengerKey: string,
): number | undefined {
  const journey = aLaCarte.journeySsrs[journeyIndex];
  const priceIn = (ssrs: SsrOffer[] | undefined) =>
    ssrs?.find((ssr) => ssr.ssrCode === ssrCode)?.passengersAvailability.find(({ key }) => key === passengerKey)?.value.price;
  const bundle = bundleAvailability.journeySsrs.find(({ journeyKey }) => journeyKey === journey?.journeyKey);
  return priceIn(bundle?.ssrs) ?? priceIn(journey?.ssrs);
}
