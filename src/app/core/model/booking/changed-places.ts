import type { Booking, PassengerSegment } from './booking';
import { BundleCode, BUNDLES, soldBundleOf } from './bundles';
import { BAG_SSR_CODES, SsrCode } from './ssr-codes';

/** A guest on a flight. */
export interface Place {
  journeyKey: string;
  segmentKey: string;
  passengerKey: string;
}

const EXTRAS: readonly string[] = [SsrCode.PetInCabin, SsrCode.TavroBy, SsrCode.RefundableToOriginalFormOfPayment];

/** The bags that a guest has bought, without those that come with the bundle. */
function boughtBags({ ssrs, bundleCode }: PassengerSegment) {
  const { carryOn, checked } = BUNDLES[soldBundleOf(bundleCode) ?? BundleCode.NO].bags;
  const [carryOnBag, ...checkedBags] = BAG_SSR_CODES;
  const bought: readonly string[] = [...(carryOn ? [] : [carryOnBag!]), ...checkedBags.slice(checked)];
  return (ssrs ?? []).map(({ ssrCode }) => ssrCode).filter((code) => bought.includes(code));
}

const chosenBy = {
  seats: ({ seats }: PassengerSegment) => (seats ?? []).map(({ unitDesignator }) => unitDesignator),
  bags: boughtBags,
  extras: ({ ssrs }: PassengerSegment) => (ssrs ?? []).map(({ ssrCode }) => ssrCode).filter((code) => EXTRAS.includes(code)),
};

function compare(kind: keyof typeof chosenBy, { journeys }: Booking, other?: Booking | null): Place[] {
  // On a flight with a stop, the record may have the same seat for each part.
  const chosen = (guest: PassengerSegment | undefined) => (guest ? [...new Set(chosenBy[kind](guest))].sort().join() : '');
  const places = journeys.flatMap(({ journeyKey, segments }, i) =>
    segments.flatMap(({ segmentKey, passengerSegment }, j) => {
      const before = other?.journeys[i]?.segments[j]?.passengerSegment;
      return passengerSegment
        .filter(({ value }) => chosen(value) !== chosen(before?.find((each) => each.value.passengerKey === value.passengerKey)?.value))
        .map(({ value }) => ({ isEmpty: !chosen(value), place: { journeyKey, segmentKey, passengerKey: value.passengerKey } }));
    }),
  );
  const held = places.filter(({ isEmpty }) => !isEmpty);
  return (held.length ? held : places).map(({ place }) => place);
}

/**
 * Where the session's booking differs from the committed one, in the order of travel. Travellers come back to correct that, and a press in
 * another place would buy something a second time. So would one where something was given up or has gone with its flight: these places only
 * count if there are no others. Until a trip is paid for, everything on it counts if nothing has changed.
 *
 * Compares flights by position, because guests keep their seats and bags when another flight replaces theirs.
 */
export function changedPlaces(kind: keyof typeof chosenBy, booking: Booking, committed: Booking | null, isInTheMaking: boolean) {
  const changed = compare(kind, booking, committed);
  return changed.length || !isInTheMaking ? changed : compare(kind, booking);
}
