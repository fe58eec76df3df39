import type { Booking, PassengerSegment } from './booking';
import { includedBagCodes } from './bundles';
import { continuedJourney } from './continued-journey';
import type { PerExtra } from './ssr-codes';
import { BAG_SSR_CODES, SsrCode } from './ssr-codes';

/** A guest on a flight. */
export interface Place {
  journeyKey: string;
  segmentKey: string;
  passengerKey: string;
}

/** The extras that travellers choose on a page of their own. */
const EXTRAS: PerExtra<true> = {
  [SsrCode.PetInCabin]: true,
  [SsrCode.TavroBy]: true,
  [SsrCode.RefundableToOriginalFormOfPayment]: true,
  [SsrCode.Wifi]: undefined,
};

/** The bags that a guest has bought, without those that come with the bundle. */
function boughtBags({ ssrs, bundleCode }: PassengerSegment) {
  const included = includedBagCodes(bundleCode);
  const bought: readonly string[] = BAG_SSR_CODES.filter((code) => !included.includes(code));
  return (ssrs ?? []).map(({ ssrCode }) => ssrCode).filter((code) => bought.includes(code));
}

const chosenBy = {
  seats: ({ seats }: PassengerSegment) => (seats ?? []).map(({ unitDesignator }) => unitDesignator),
  bags: boughtBags,
  extras: ({ ssrs }: PassengerSegment) => (ssrs ?? []).map(({ ssrCode }) => ssrCode).filter((code) => EXTRAS[code]),
};

function compare(kind: keyof typeof chosenBy, booking: Booking, other?: Booking | null): Place[] {
  // On a flight with a stop, the record may have the same seat for each part.
  const chosen = (guest: PassengerSegment | undefined) => (guest ? [...new Set(chosenBy[kind](guest))].sort().join() : '');
  const places = booking.journeys.flatMap((journey) => {
    const before = continuedJourney(journey, booking, other);
    // Guests have a seat on each part of a journey, but bags and extras on all of it. The new flights may have more parts or fewer.
    return (kind === 'seats' ? journey.segments : journey.segments.slice(0, 1)).flatMap(({ segmentKey, passengerSegment }, i) => {
      const guestsBefore = before?.segments[i]?.passengerSegment;
      return passengerSegment
        .filter(
          ({ value }) => chosen(value) !== chosen(guestsBefore?.find((each) => each.value.passengerKey === value.passengerKey)?.value),
        )
        .map(({ value }) => ({
          isEmpty: !chosen(value),
          place: { journeyKey: journey.journeyKey, segmentKey, passengerKey: value.passengerKey },
        }));
    });
  });
  return places.sort((a, b) => Number(a.isEmpty) - Number(b.isEmpty)).map(({ place }) => place);
}

/**
 * Where the session's booking differs from the committed one, in the order of travel. Travellers come back to correct that, and a press in
 * another place would buy something a second time. So might one where something was given up or has gone with its flight: these places come
 * last. Until a trip is paid for, everything on it counts if nothing has changed.
 */
export function changedPlaces(kind: keyof typeof chosenBy, booking: Booking, committed: Booking | null, isInTheMaking: boolean) {
  const changed = compare(kind, booking, committed);
  return changed.length || !isInTheMaking ? changed : compare(kind, booking);
}
