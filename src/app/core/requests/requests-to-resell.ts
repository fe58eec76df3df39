import { LOYALTY_BENEFIT_NOTE } from '../config/shared-texts';
import type { Booking, Journey, PassengerSegment } from '../model/booking/booking';
import {
  ASSISTANCE_SSR_CODES,
  BAG_SSR_CODES,
  CHILD_GEAR_SSR_CODES,
  isBagSsr,
  NON_BAG_EXTRA_SSR_CODES,
  SsrCode,
} from '../model/booking/ssr-codes';
import type { SsrKeyCount } from './missing-ssrs';
import type { SsrAvailability } from './ssr-availability';
import { getAvailableSsrs } from './ssr-availability';

const RESOLD: readonly string[] = [...ASSISTANCE_SSR_CODES, ...CHILD_GEAR_SSR_CODES, ...NON_BAG_EXTRA_SSR_CODES, ...BAG_SSR_CODES];

/**
 * The special services of a committed journey that can be sold again on the journey that replaces it. Leaves out benefits, wifi, whatever
 * the new bundle includes, and the bags of the old bundle. `petsLeftBehind` contains the guests whose pets have no place.
 */
export function requestsToResell(
  { passengers }: Booking,
  from: Journey,
  toJourneyKey: string,
  offered: SsrAvailability,
  bundled: SsrAvailability,
) {
  const offers = getAvailableSsrs(offered, { journeyKeys: [toJourneyKey] });
  const included = getAvailableSsrs(bundled, { journeyKeys: [toJourneyKey] }).map(({ ssrCode }) => ssrCode);
  const [first] = from.segments;
  /** Bags that the guest has bought have a fee, unlike those that came with the bundle. */
  const isBundledBag = ({ passengerKey, bundleCode }: PassengerSegment, ssrCode: string) =>
    !!bundleCode &&
    isBagSsr(ssrCode) &&
    !passengers
      .find(({ value }) => value.passengerKey === passengerKey)
      ?.value.fees?.some((fee) => (fee.ssrCode ?? fee.code) === ssrCode && fee.flightReference === first!.flightReference);
  const keys: SsrKeyCount[] = [];
  const petsLeftBehind: string[] = [];
  let pets = 0;
  for (const guest of first!.passengerSegment.map(({ value }) => value)) {
    const { passengerKey } = guest;
    for (const { ssrCode, note } of guest.ssrs ?? []) {
      const isResold = RESOLD.includes(ssrCode) && ssrCode !== (SsrCode.Wifi as string) && !included.includes(ssrCode);
      if (!isResold || note === LOYALTY_BENEFIT_NOTE || isBundledBag(guest, ssrCode)) continue;
      const offer = offers.find((each) => each.ssrCode === ssrCode);
      const own = offer?.passengersAvailability.find(({ value }) => value.passengerKey === passengerKey);
      if (!own) continue;
      const isPet = ssrCode === (SsrCode.PetInCabin as string);
      if (isPet && (offer!.available ?? 0) <= pets) {
        petsLeftBehind.push(passengerKey);
        continue;
      }
      if (isPet) pets += 1;
      keys.push({ ssrKey: own.value.ssrKey, count: 1, note: note ?? undefined });
    }
  }
  return { keys, petsLeftBehind };
}
