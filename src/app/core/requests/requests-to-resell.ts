import { LOYALTY_BENEFIT_NOTE } from '../config/shared-texts';
import type { Booking, Journey, PassengerSegment } from '../model/booking/booking';
import { hasPriorityBoarding } from '../model/booking/bundles';
import type { PerExtra } from '../model/booking/ssr-codes';
import { ASSISTANCE, ASSISTANCE_SSR_CODES, CHECKED_BAG_SSR_CODES, isBagSsr, SsrCode } from '../model/booking/ssr-codes';
import type { SsrKeyCount } from './missing-ssrs';
import type { SsrAvailability } from './ssr-availability';
import { getAvailableSsrs } from './ssr-availability';

/** The special services that follow the guests to another flight, with their names for travellers. */
const RESOLD: PerExtra<string> = {
  ...Object.fromEntries(ASSISTANCE_SSR_CODES.map((code) => [code, ASSISTANCE[code].kind])),
  [SsrCode.CarSeat]: 'Car Seat',
  [SsrCode.Stroller]: 'Stroller',
  // Only agents sell these two.
  [SsrCode.UnaccompaniedMinor]: 'Unaccompanied Minor Service',
  [SsrCode.ExpandedSpace]: 'Expanded Space',
  [SsrCode.PetInCabin]: 'Pet in Cabin',
  [SsrCode.TavroBy]: 'TavroBy Priority Boarding',
  [SsrCode.RefundableToOriginalFormOfPayment]: 'Refund to Original Form of Payment',
  [SsrCode.Wifi]: undefined,
  [SsrCode.CarryOn]: 'Carry-On Bag',
  ...Object.fromEntries(CHECKED_BAG_SSR_CODES.map((code) => [code, 'Checked Bag'])),
};

/** What bundles include besides bags. */
const BUNDLED: readonly string[] = [SsrCode.TavroBy, SsrCode.ExpandedSpace];

/** A special service that can't be sold for the new flight. */
export interface LostRequest {
  passengerKey: string;
  name: string;
}

const guestOn = ({ segments }: Journey, passengerKey: string): PassengerSegment | undefined =>
  segments[0]?.passengerSegment.find(({ value }) => value.passengerKey === passengerKey)?.value;

/**
 * The special services of a committed journey that can be sold again on the journey that replaces it, and those that can't. Leaves out
 * benefits, wifi, whatever the new bundle includes, and the bags, the space and the priority boarding of the old bundle.
 */
export function requestsToResell(
  { passengers }: Booking,
  from: Journey,
  to: Journey,
  offered: SsrAvailability,
  bundled: SsrAvailability,
): { keys: SsrKeyCount[]; lost: LostRequest[] } {
  const offers = getAvailableSsrs(offered, { journeyKeys: [to.journeyKey] });
  const included = getAvailableSsrs(bundled, { journeyKeys: [to.journeyKey] }).map(({ ssrCode }) => ssrCode);
  const [first] = from.segments;
  /** The airline's list of what bundles include leaves out priority boarding. */
  const isIncluded = (passengerKey: string, ssrCode: string) =>
    included.includes(ssrCode) || (ssrCode === (SsrCode.TavroBy as string) && hasPriorityBoarding(guestOn(to, passengerKey)?.bundleCode));
  /** What the guest has bought has a fee, unlike what came with the bundle. */
  const isFromBundle = ({ passengerKey, bundleCode }: PassengerSegment, ssrCode: string) =>
    !!bundleCode &&
    (isBagSsr(ssrCode) || BUNDLED.includes(ssrCode)) &&
    !passengers
      .find(({ value }) => value.passengerKey === passengerKey)
      ?.value.fees?.some((fee) => (fee.ssrCode ?? fee.code) === ssrCode && fee.flightReference === first!.flightReference);
  const keys: SsrKeyCount[] = [];
  const lost: LostRequest[] = [];
  let pets = 0;
  for (const guest of first!.passengerSegment.map(({ value }) => value)) {
    const { passengerKey } = guest;
    for (const { ssrCode, note } of guest.ssrs ?? []) {
      const name = RESOLD[ssrCode];
      if (!name || note === LOYALTY_BENEFIT_NOTE || isIncluded(passengerKey, ssrCode) || isFromBundle(guest, ssrCode)) continue;
      const offer = offers.find((each) => each.ssrCode === ssrCode);
      const own = offer?.passengersAvailability.find(({ value }) => value.passengerKey === passengerKey);
      const isPet = ssrCode === (SsrCode.PetInCabin as string);
      if (!own || (isPet && (offer!.available ?? 0) <= pets)) {
        lost.push({ passengerKey, name });
        continue;
      }
      if (isPet) pets += 1;
      keys.push({ ssrKey: own.value.ssrKey, count: 1, note: note ?? undefined });
    }
  }
  return { keys, lost };
}
