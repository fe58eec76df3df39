import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { addAncillaryDetail } from '../../../core/model/booking/ancillary-differences';
import type { Booking } from '../../../core/model/booking/booking';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { Maybe } from '../../../core/model/maybe';
import { firstGuestSsrs, pairJourneys } from './first-guest';

/** Lists, once for the whole booking, that it has become refundable or no longer is. */
export function getOfopDifferences(booking: Booking, previous: Maybe<Booking>, differences: AncillaryDifferences) {
  const detail = { title: 'Refund to Original Form of Payment', details: [] };
  const hasMore = (one: Maybe<Booking>, than: Maybe<Booking>) =>
    pairJourneys(one, than).some(({ journey, other }) => {
      const [now, before] = [journey, other].map((each) => firstGuestSsrs(each, SsrCode.RefundableToOriginalFormOfPayment).length);
      return !!now && !before;
    });
  if (hasMore(previous, booking)) addAncillaryDetail(differences, false, detail);
  if (hasMore(booking, previous)) addAncillaryDetail(differences, true, detail);
}
