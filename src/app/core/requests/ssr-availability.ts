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
  /** How many are left; none when left out. */
  available?: number | null;
  /** One entry for each guest. */
  passengersAvailability: { key: string; value: GuestSsrOffer }[];
}

export interface GuestSsrOffer {
  passengerKey: string;
  /** In dollars. */
  price: number;
  /** Under which the service is sold to this guest. */
  ssrKey: string;
}

export interface InputSsrAvailability {
  passengerKeys: string[];
  /** Of a card holder, who gets some services free. */
  memberId?: string | null;
  /** What the bundles hold; without it, what can be bought. */
  ssrAvailabilityMode?: SsrBundleMode;
}

/** Lists the offers of the journeys, each whole. An empty list of guests or codes filters nothing, one of journeys leaves nothing. */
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

/** Whether the guest whose key it is gets the service free. */
export const isSsrIncluded = ({ passengersAvailability }: SsrOffer, ssrKey: string) =>
  passengersAvailability.some(({ value }) => value.ssrKey === ssrKey && value.price === 0);

/** Whether a bundle holds the service. The offers are those of the bundles. */
export const isBundleSsr = (bundleAvailability: SsrAvailability, ssrKey: string) =>
  getAvailableSsrs(bundleAvailability).some(({ passengersAvailability }) =>
    passengersAvailability.some(({ value }) => value.ssrKey === ssrKey),
  );

/** What a bag costs a guest on the first or the second journey: a bundle's price beats that of the single bag. */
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
