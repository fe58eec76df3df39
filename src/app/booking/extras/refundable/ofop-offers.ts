import type { Booking } from '../../../core/model/booking/booking';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { addAmounts } from '../../../core/model/money/amounts';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import { getAvailableSsrs } from '../../../core/requests/ssr-availability';
import type { PendingSsrs } from '../guest-extras';
import { hasExtra, toKeyCounts } from '../guest-extras';

type Maybe<T> = T | null | undefined;

const OFOP = SsrCode.RefundableToOriginalFormOfPayment;

const offersOf = (availability: Maybe<SsrAvailability>) =>
  (availability?.journeySsrs ?? []).flatMap(({ journeyKey }) =>
    getAvailableSsrs(availability, { journeyKeys: [journeyKey], ssrCodes: [OFOP] })
      .flatMap(({ passengersAvailability }) => passengersAvailability)
      .map(({ value }) => ({ ...value, journeyKey })),
  );

/** For all guests on all journeys. */
export const getOfopPriceFromSsrAvailability = (availability: Maybe<SsrAvailability>) =>
  addAmounts(...offersOf(availability).map(({ price }) => price || 0));

export const checkIsOfopSelected = (booking: Maybe<Booking>) => getSsrs(booking, { ssrCodes: [OFOP] }).length > 0;

/** The changes still to be sent to make the current booking refundable, or not refundable any more. */
export function pendingOfop(isWanted: boolean, booking: Maybe<Booking>, availability: Maybe<SsrAvailability>): PendingSsrs {
  if (!isWanted) return { removeSsrs: getSsrs(booking, { ssrCodes: [OFOP] }).map(({ ssrKey }) => ssrKey), addSsrs: [] };
  const missing = offersOf(availability).filter(
    ({ passengerKey, journeyKey }) => !hasExtra(booking, OFOP, { paxKey: passengerKey, journeyKey }),
  );
  return { removeSsrs: [], addSsrs: toKeyCounts(missing.map(({ ssrKey }) => ssrKey)) };
}
