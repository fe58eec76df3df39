import { LOYALTY_BENEFIT_NOTE } from '../../../core/config/shared-texts';
import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { addAncillaryDetail } from '../../../core/model/booking/ancillary-differences';
import type { Booking } from '../../../core/model/booking/booking';
import type { ChargeChange } from '../../../core/model/booking/booking-changes';
import { includedPriorityBoarding } from '../../../core/model/booking/booking-predicates';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { Maybe } from '../../../core/model/maybe';
import { addAmounts, subtractAmounts } from '../../../core/model/money/amounts';
import { sumServiceCharges } from '../../../core/model/money/service-charges';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import { getFeesBeyond, journeyLabel } from './changed-fees';

const CODE = SsrCode.TavroBy;

/** The journeys that have lost or gained priority boarding, without duplicates, and the price difference for all guests. */
export function getTqbyDifferences(booking: Booking, previous?: Booking | null) {
  const beyond = (one: Maybe<Booking>, other: Maybe<Booking>) => {
    // If the bundle includes it on every journey, there is nothing to list.
    const guests = includedPriorityBoarding(booking) === 'all' ? [] : booking.passengers;
    const changes = guests.map(({ value }) => getFeesBeyond(CODE, value.passengerKey, one, other));
    const prices = changes.flatMap(({ fees, journeys }) =>
      journeys.map(({ segments }) =>
        sumServiceCharges(fees.find(({ flightReference }) => flightReference === segments[0]?.flightReference)?.serviceCharges),
      ),
    );
    const labels = changes.flatMap(({ journeys }) => journeys.map(journeyLabel));
    return { details: [...new Set(labels)], price: addAmounts(...prices) };
  };
  const [removed, added] = [beyond(previous, booking), beyond(booking, previous)];
  return {
    journey: {
      removedTqbyDetails: removed.details,
      addedTqbyDetails: added.details,
      price: subtractAmounts(added.price, removed.price),
    },
  };
}

/** Leaves out benefits, since they have no price. */
export function addTqbyDifferences(
  differences: AncillaryDifferences,
  changes: ChargeChange[],
  booking: Booking,
  previous?: Booking | null,
) {
  const title = 'TavroBy Priority Boarding';
  const { removedTqbyDetails, addedTqbyDetails, price } = getTqbyDifferences(booking, previous).journey;
  const [now, before] = [booking, previous].map((each) => getSsrs(each, { ssrCodes: [CODE] }));
  const isBenefit = ({ note }: { note?: string | null }) => note === LOYALTY_BENEFIT_NOTE;

  if (removedTqbyDetails.length && !(before!.length && before!.every(isBenefit))) {
    changes.push({ action: 'remove', resource: 'ssr', code: CODE, amount: subtractAmounts(0, price) });
    addAncillaryDetail(differences, false, { title, details: removedTqbyDetails });
  }
  if (addedTqbyDetails.length && !now!.some(isBenefit)) {
    // Names the journeys only if the bundles of the others include priority boarding.
    const isPartly = now!.length > 0 && includedPriorityBoarding(booking) !== 'none';
    addAncillaryDetail(differences, true, { title, details: isPartly ? addedTqbyDetails : [] });
  }
}
