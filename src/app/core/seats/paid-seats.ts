import type { Booking } from '../model/booking/booking';
import { continuedJourney } from '../model/booking/continued-journey';
import { addAmounts } from '../model/money/amounts';
import { shortDollars } from '../model/money/whole-prices';
import { includedSeatOf, SeatType } from './seat-class';
import { buildSeatsByJourney } from './seats-by-journey';

/** A guest's better bundle on a journey. */
export interface NewBundle {
  journeyKey: string;
  passengerKey: string;
  bundleCode: string;
}

/** The guests whose bundle on a journey has changed, even if they now take another flight. */
export const newBundlesOf = (before: Booking, after: Booking): NewBundle[] =>
  after.journeys.flatMap((journey) => {
    const { journeyKey, segments } = journey;
    const segmentBefore = continuedJourney(journey, after, before)?.segments[0];
    return (segments[0]?.passengerSegment ?? []).flatMap(({ value: { passengerKey, bundleCode } }) => {
      const stay = segmentBefore?.passengerSegment.find(({ value }) => value.passengerKey === passengerKey);
      return stay && bundleCode && stay.value.bundleCode !== bundleCode ? [{ journeyKey, passengerKey, bundleCode }] : [];
    });
  });

/** From the cheapest to the best. */
const SEAT_TYPES = Object.values(SeatType);

/**
 * Tells guests who have already paid for a seat that their new bundle includes how to get their money back, because the airline only returns
 * it for a seat that they give up. Empty if nobody has. `after` is the booking with the new bundles, if there already is one.
 */
export function paidSeatsNote(before: Booking, bundles: readonly NewBundle[], after = before) {
  const [seats, charged] = [before, after].map(buildSeatsByJourney);
  const paid = bundles.flatMap(({ journeyKey, passengerKey, bundleCode }) => {
    const included = includedSeatOf(bundleCode);
    const journey = after.journeys.find((each) => each.journeyKey === journeyKey);
    const earlier = journey && continuedJourney(journey, after, before);
    const current = Object.values(charged![journeyKey]?.[passengerKey] ?? {});
    // Other flights may have other references, but their parts are in the same order.
    return Object.values(seats![earlier?.journeyKey ?? '']?.[passengerKey] ?? {}).flatMap((seat, part) => {
      const { unitType, unitDesignator } = seat!;
      const now = current[part];
      if (!included || !unitType || SEAT_TYPES.indexOf(unitType) > SEAT_TYPES.indexOf(included)) return [];
      const isPaidTwice = now?.unitDesignator === unitDesignator && now.price > 0;
      return isPaidTwice ? [{ ...now, type: unitType === included ? `${included} ` : '' }] : [];
    });
  });
  if (!paid.length) return '';
  const names = new Intl.ListFormat('en-US').format(paid.map(({ unitDesignator }) => unitDesignator));
  const price = shortDollars(addAmounts(...paid.map((seat) => seat.price)));
  // Any other seat returns the price of a lesser one.
  const type = paid.every((seat) => seat.type === paid[0]!.type) ? paid[0]!.type : '';
  const [word, others] = paid.length > 1 ? ['seats', `other ${type}seats`] : ['seat', `another ${type}seat`];
  return `You've already paid ${price} for ${word} ${names}. To get it back, choose ${others} after the upgrade.`;
}
