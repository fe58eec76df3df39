import { LOYALTY_BENEFIT_NOTE } from '../../../core/config/shared-texts';
import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { addAncillaryDetail } from '../../../core/model/booking/ancillary-differences';
import type { Booking } from '../../../core/model/booking/booking';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { Maybe } from '../../../core/model/maybe';
import { journeyLabel } from './changed-fees';
import { firstGuestSsrs, pairJourneys } from './first-guest';

/** Lists the journeys that have lost or gained wifi, except as a benefit. */
export function getWifiDifferences(booking: Booking, previous: Maybe<Booking>, differences: AncillaryDifferences) {
  const title = 'WiFi';
  const journeysBeyond = (one: Maybe<Booking>, other: Maybe<Booking>) =>
    pairJourneys(one, other)
      .filter((pair) => {
        const [now, before] = [pair.journey, pair.other].map((each) => firstGuestSsrs(each, SsrCode.Wifi));
        return now!.length && !before!.length && !now!.some(({ note }) => note === LOYALTY_BENEFIT_NOTE);
      })
      .map(({ journey }) => journeyLabel(journey));
  const [removed, added] = [journeysBeyond(previous, booking), journeysBeyond(booking, previous)];
  if (removed.length) addAncillaryDetail(differences, false, { title, details: removed });
  if (added.length) addAncillaryDetail(differences, true, { title, details: added });
}
