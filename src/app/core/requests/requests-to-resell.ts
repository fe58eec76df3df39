import { LOYALTY_BENEFIT_NOTE } from '../config/shared-texts';
import type { Journey } from '../model/booking/booking';
import { ASSISTANCE_SSR_CODES, BAG_SSR_CODES, CHILD_GEAR_SSR_CODES, NON_BAG_EXTRA_SSR_CODES, SsrCode } from '../model/booking/ssr-codes';
import type { SsrKeyCount } from './missing-ssrs';
import type { SsrAvailability } from './ssr-availability';
import { getAvailableSsrs } from './ssr-availability';

const RESOLD: readonly string[] = [...ASSISTANCE_SSR_CODES, ...CHILD_GEAR_SSR_CODES, ...NON_BAG_EXTRA_SSR_CODES, ...BAG_SSR_CODES];

/**
 * The special services of a journey that can be sold again on the journey that replaces it. Leaves out benefits, wifi and whatever the new
 * bundle includes. `petsLeftBehind` contains the guests whose pets have no place.
 */
export function requestsToResell(from: Journey, toJourneyKey: string, offered: SsrAvailability, bundled: SsrAvailability) {
  const offers = getAvailableSsrs(offered, { journeyKeys: [toJourneyKey] });
  const included = getAvailableSsrs(bundled, { journeyKeys: [toJourneyKey] }).map(({ ssrCode }) => ssrCode);
  const keys: SsrKeyCount[] = [];
  const petsLeftBehind: string[] = [];
  let pets = 0;
  for (const { passengerKey, ssrs } of from.segments[0]!.passengerSegment.map(({ value }) => value)) {
    for (const { ssrCode, note } of ssrs ?? []) {
      const isResold = RESOLD.includes(ssrCode) && ssrCode !== (SsrCode.Wifi as string) && !included.includes(ssrCode);
      if (!isResold || note === LOYALTY_BENEFIT_NOTE) continue;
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
