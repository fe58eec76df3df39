/*
 * Turns the comparison of a booking with its committed state into rows of a title and details.
 * Infants come first, then bundles, then bags, seats and extras, and that order is what callers
 * receive. Only the added side of the ancillary differences is read, so removals and prices don't
 * show up here.
 */
import type { AncillaryDetail } from '../../core/model/booking/ancillary-differences';
import type { Booking } from '../../core/model/booking/booking';
import { getBundleName } from '../../core/model/booking/booking-predicates';
import { continuedJourney } from '../../core/model/booking/continued-journey';
import type { TravelCommerceOrder } from '../../core/model/booking/purchase';
import { infantsBeyond } from '../summary/infant-edits';
import { getAncillaryTotals } from './ancillary-totals';
import { betterBundle } from './better-bundle';

/**
 * Gives at most one row per journey, however many guests move up. A journey that continues none of
 * `committed` gives no row, as there is no earlier bundle to rank against.
 */
function betterBundles(booking: Booking, committed: Booking): AncillaryDetail[] {
  return booking.journeys.flatMap((journey) => {
    const before = continuedJourney(journey, booking, committed);
    const { origin, destination } = journey.designator;
    const bundle = before && betterBundle(journey, before);
    return bundle ? [{ title: `${getBundleName(bundle)} Bundle`, details: [`${origin} - ${destination}`] }] : [];
  });
}

/** Names what a change adds to a booked trip: lap infants, better bundles, bags, seats and extras. */
export function addedByChange(booking: Booking, committed: Booking, order: TravelCommerceOrder | null): AncillaryDetail[] {
  const { bags, seats, extras } = getAncillaryTotals(booking, committed, { order });
  return [
    ...infantsBeyond(booking, committed).map((title) => ({ title, details: ['Lap infant added'] })),
    ...betterBundles(booking, committed),
    ...[bags, seats, extras].flatMap(({ details }) => details.addedAncillaryDetails),
  ];
}
