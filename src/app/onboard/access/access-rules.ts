import { getLatestFeeAmount } from '../../core/analytics/ecommerce/latest-fee';
import type { ViasatConfig } from '../../core/config/environment';
import type { User } from '../../core/model/account';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { BUNDLE_FREE_WIFI } from '../../core/model/booking/booking-codes';
import { isUserOnBooking } from '../../core/model/booking/booking-predicates';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { inDollars } from '../../core/model/money/whole-prices';
import { MessagingAccessState, WifiAccessState } from '../../core/model/wifi-access-state';
import { getSsrs } from '../../core/requests/booked-ssrs';
import type { PortalDevice } from '../portal/portal-records';
import { TEST_DEVICE } from '../portal/portal-records';
import { WifiPriceLabel } from './wifi-documents';

/** The state of this device's internet access on this flight. */
export interface Access {
  /** Undefined until the first check has finished. */
  state?: WifiAccessState;
  messaging: MessagingAccessState;
  device?: PortalDevice;
  /** Whether the aircraft can reach the ground; undefined at first. */
  groundLink?: boolean;
  /** The price of wifi, or what is still to be paid for it. */
  price?: string;
  /** Why it costs nothing. */
  subtitle: WifiPriceLabel;
}

export const NO_ACCESS: Access = { messaging: MessagingAccessState.NO_ACCESS, subtitle: WifiPriceLabel.BASIC };

/** The access that the portal already gives the device. */
export function accessByPolicy({ devicePolicy }: PortalDevice, config: ViasatConfig): Partial<Access> {
  const { FULL_ACCESS, SPONSORED_ACCESS } = MessagingAccessState;
  if (devicePolicy === config.upgradedPolicy) return { state: WifiAccessState.FULL_ACCESS, messaging: FULL_ACCESS };
  if (devicePolicy === config.sponsoredInternetPolicy) return { state: WifiAccessState.SPONSORED_ACCESS, messaging: SPONSORED_ACCESS };
  return devicePolicy === config.promotedServicesPolicy ? { messaging: SPONSORED_ACCESS } : {};
}

/** Whether the device already has full access. */
export const isUpgraded = ({ devicePolicy, deviceCategory }: PortalDevice, { upgradedPolicy }: ViasatConfig) =>
  devicePolicy === upgradedPolicy || deviceCategory === TEST_DEVICE;

export const isWifiBooked = (booking: Booking, journeyKey: string) =>
  getSsrs(booking, { journeyKeys: [journeyKey], ssrCodes: [SsrCode.Wifi] }).length > 0;

export const balanceOf = (booking: Booking) => booking.breakdown?.balanceDue ?? 0;

/** Whether anybody has paid for wifi on this journey. It may be free on one journey and paid for on the other. */
function hasPaidForWifi({ journeys, passengers }: Booking, journeyKey: string) {
  const segments = journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? [];
  return segments.some(({ flightReference }) =>
    passengers.some(({ value }) => getLatestFeeAmount(passengers, flightReference, value.passengerKey, FeeCode.Wifi) > 0),
  );
}

/** The access that comes with a journey that includes wifi. Free wifi is granted through the sponsors' page. */
export function checkESIStatus(
  booking: Booking,
  journeyKey: string,
  device: PortalDevice | undefined,
  config: ViasatConfig,
): WifiAccessState {
  if (balanceOf(booking) > 0) return WifiAccessState.SSR_COMMITTED_BALDUE;
  if (hasPaidForWifi(booking, journeyKey)) return WifiAccessState.SSR_COMMITTED;
  return device?.devicePolicy === config.promotedServicesPolicy
    ? WifiAccessState.AD_ALREADY_WATCHED
    : WifiAccessState.SPONSORED_ACCESS_ELIGIBLE;
}

export const journeyHasQirerOrQirestBundle = (journey: Journey | undefined) =>
  !!journey?.segments.some(({ passengerSegment }) => BUNDLE_FREE_WIFI[passengerSegment[0]?.value.bundleCode ?? '']);

interface WhoAndWhat {
  booking: Booking;
  journeyKey: string | null;
  user: User | null;
  isCardHolder: boolean;
}

/** Undefined if neither the card nor the bundle includes wifi. */
export function whyItIsFree({ booking, journeyKey, user, isCardHolder }: WhoAndWhat): WifiPriceLabel | undefined {
  if (isCardHolder && isUserOnBooking({ user, booking })) return WifiPriceLabel.CARDHOLDER;
  const journey = booking.journeys.find((each) => each.journeyKey === journeyKey);
  return journeyHasQirerOrQirestBundle(journey) ? WifiPriceLabel.BUNDLED : undefined;
}

export const formatWifiPrice = (dollars: number) => `${inDollars(dollars)} or ${dollarsInPoints(dollars)} TavroPoints`;
