import type { Booking, Journey } from '../../../core/model/booking/booking';
import { hasPriorityBoarding } from '../../../core/model/booking/bundles';
import { FeeCode } from '../../../core/model/booking/fee-codes';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { addAmounts } from '../../../core/model/money/amounts';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import type { GuestOnJourney, PendingSsrs } from '../guest-extras';
import { findOffer, getBookedExtra, hasExtra, toKeyCounts } from '../guest-extras';

/** The guests who gain or lose priority boarding, on all of their journeys. */
export interface TqbyChanges {
  add: TqbyChange[];
  remove: TqbyChange[];
}

export interface TqbyChange {
  paxKey: string;
  initial: boolean;
  original: boolean;
}

type Maybe<T> = T | null | undefined;

const TQBY = SsrCode.TavroBy;

/** The guests' journeys on which their bundle doesn't already include priority boarding. */
function withoutPriority(booking: Booking, paxKeys = booking.passengers.map(({ value }) => value.passengerKey)): GuestOnJourney[] {
  const bundlesOf = ({ segments }: Journey, paxKey: string) =>
    segments
      .flatMap(({ passengerSegment }) => passengerSegment)
      .filter(({ value }) => value.passengerKey === paxKey)
      .map(({ value }) => value.bundleCode);
  return booking.journeys.flatMap((journey) =>
    paxKeys
      .filter((paxKey) => {
        const bundles = bundlesOf(journey, paxKey);
        return !bundles.length || !bundles.every(hasPriorityBoarding);
      })
      .map((paxKey) => ({ paxKey, journeyKey: journey.journeyKey })),
  );
}

/** The price of priority boarding for all guests together, and for one guest on one journey. */
export function getTqbyFromSsrAvailability(offers: Maybe<SsrAvailability>, booking: Maybe<Booking>) {
  const prices = (booking ? withoutPriority(booking) : []).flatMap((each) => findOffer(offers, TQBY, each)?.price ?? []);
  return { price: addAmounts(...prices), individualPrice: prices[0] ?? 0, quantityInBooking: prices.length };
}

/** Whether the booking has paid for it. Benefits and charges for another kind of priority boarding don't count. */
export const isTqbyIncludedInBooking = (booking: Maybe<Booking>) =>
  getSsrs(booking, { ssrCodes: [TQBY] }).length > 0 &&
  !!booking?.breakdown?.passengerTotals?.specialServices?.charges?.some(
    ({ code, amount }) => code === FeeCode.PriorityBoarding && amount > 0,
  );

export const getTqbyJourneyInfo = (booking: Maybe<Booking>, journeyKey: string, paxKey: string) =>
  getBookedExtra(booking, TQBY, { paxKey, journeyKey });

/** The changes still to be sent, based on the current booking, since a failed save may already have made some of them. */
export function pendingTqby({ add, remove }: TqbyChanges, booking: Booking, offers: Maybe<SsrAvailability>): PendingSsrs {
  const keysOf = (changes: TqbyChange[]) => changes.map(({ paxKey }) => paxKey);
  const missing = withoutPriority(booking, keysOf(add)).filter((each) => !hasExtra(booking, TQBY, each));
  return {
    // What a bundle includes stays.
    removeSsrs: withoutPriority(booking, keysOf(remove)).flatMap((each) => getBookedExtra(booking, TQBY, each).ssrKeys),
    addSsrs: toKeyCounts(missing.map((each) => findOffer(offers, TQBY, each)?.ssrKey)),
  };
}

/** The price of priority boarding, including pending changes, on top of what the committed booking has paid for it. */
export function getTqbyTotal({ add, remove }: TqbyChanges, booking: Booking, committed: Maybe<Booking>, offers: Maybe<SsrAvailability>) {
  const paid = (each: Maybe<Booking>, paxKeys?: string[]) =>
    (each?.journeys ?? []).flatMap(({ journeyKey }) =>
      (paxKeys ?? each!.passengers.map(({ value }) => value.passengerKey)).map((key) => getTqbyJourneyInfo(each, journeyKey, key).price),
    );
  const added = withoutPriority(
    booking,
    add.map(({ paxKey }) => paxKey),
  )
    .filter((each) => !hasExtra(booking, TQBY, each))
    .map((each) => findOffer(offers, TQBY, each)?.price ?? 0);
  const given = [
    ...paid(
      booking,
      remove.map(({ paxKey }) => paxKey),
    ),
    ...paid(committed),
  ];
  return addAmounts(...paid(booking), ...added, ...given.map((price) => -price));
}
