/*
 * Sells journeys and bundles into the session's booking, cancels journeys and moves them to other
 * flights. Fares arrive as keys, and readChoices turns them into quotes for both a sale and a
 * move, refusing those that don't fit. The operations change the booking in the session, and
 * compare it with the committed one where refunds or free moves depend on that. Requests are
 * checked before journeys are added, cancelled or moved, so a refusal leaves the journeys as they
 * were.
 */
import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { BookedJourney, Booking } from '../world/booking';
import { scheduleOf } from '../world/booking';
import { isBundle } from '../world/bundles';
import type { Quote } from '../world/fare-keys';
import { readFareKey } from '../world/fare-keys';
import { moveJourney, repriceWhatIsLeft } from '../world/moved-journeys';
import { isRefundedInFull } from '../world/payments';
import { addJourney, cancelJourney, canHaveBundle, dropCancelFees, isGone, newBooking, overlap, sellBundle } from '../world/sale';
import { snatchedFares } from '../world/special-cases';
import { daysBetween } from '../world/time';
import { waiversFor } from '../world/travel-waivers';
import { mayMoveForNothing } from './open-cases';
import { bookingOf, changed, done } from './session-booking';
import { sessionOf } from './session-of';

/** How many days earlier or later a flight can be moved free of charge, if there is a reason for it. */
const EXCHANGE_DAYS = 14;

interface FareChoice {
  journeyKey: string;
  fareAvailabilityKey: string;
}

/** Reads the chosen fares. Refuses a fare that has too few seats, or that belongs to another journey or currency. */
export function readChoices(keys: FareChoice[], guests: number, loyalty?: string): Quote[] {
  return keys.map(({ journeyKey, fareAvailabilityKey }) => {
    const quote = readFareKey(fareAvailabilityKey);
    if (!quote || quote.journey.key !== journeyKey) throw new Refusal('NV2', 'No such fare on this journey.');
    // PointsOnly asks for points and MonetaryOnly for money. Any other value, or none, takes the
    // fare's own currency, so the next check then passes.
    const asked = loyalty === 'PointsOnly' ? true : loyalty === 'MonetaryOnly' ? false : quote.terms.inPoints;
    if (asked !== quote.terms.inPoints) throw new Refusal('NV2', 'The fare was quoted in the other currency.');
    // Counts the whole party, since a fare with one seat left is no use to two guests.
    if (isGone(quote, guests)) throw new Refusal('NV2', 'The fare is gone.');
    return quote;
  });
}

/** Refuses fares that somebody else has just bought. */
function refuseSnatched(quotes: Quote[]) {
  // Both conditions must hold: the station is at either end of the journey, and the date ends with
  // the chosen day.
  const isSnatched = ({ journey: { from, to, date } }: Quote) =>
    [from, to].includes(snatchedFares.station) && date.endsWith(snatchedFares.dayOfMonth);
  if (quotes.some(isSnatched)) throw new Refusal('B13', 'The fare has sold out.');
}

/** Sells a trip into the session's booking, or into a new one. */
export function sellTrip(trip: Wire, call: Call): Booking {
  const session = sessionOf(call);
  // The trip's passengers matter only for a new booking. A booking that is already in the session
  // keeps its own guests.
  const booking = session.booking ?? newBooking({ types: trip.passengers.types, infantCount: trip.infantCount }, trip.sourceOrganization);
  if (!booking.guests.length) throw new Refusal('B7', 'A trip needs guests.');
  const quotes = readChoices(trip.keys ?? [], booking.guests.length, trip.loyalty);
  // Compares the new flights with the booked ones and also with each other, so two journeys chosen
  // together can clash as well.
  if (trip.preventOverlap && overlap([...booking.journeys.map(scheduleOf), ...quotes.map(({ journey }) => journey)]))
    throw new Refusal('NV4', 'The flights overlap.');
  // A booking without a locator skips this refusal, so a first purchase isn't stopped by it.
  if (booking.locator) refuseSnatched(quotes);
  // From here on the booking changes, so checks that can refuse the sale belong above. What is
  // already in the booking is repriced before the new journeys join it.
  repriceWhatIsLeft(booking);
  dropCancelFees(booking);
  for (const quote of quotes) addJourney(booking, quote);
  // Comes last, so a new booking reaches the session only when the whole sale has succeeded.
  session.booking = booking;
  return booking;
}

function journeyOf(booking: Booking, key: string): BookedJourney {
  const journey = booking.journeys.find((each) => each.key === key);
  if (!journey) throw new Refusal('B0', 'The booking has no such journey.');
  return journey;
}

/** The app shows the bundles of a trip for points in points while this flag is on. */
export const sellsInPoints = ({ terms }: BookedJourney, { world }: Call) =>
  terms.inPoints && world.flags.payload.features['bundle-points']?.defaultValue === true;

function sellBundleV2({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  const journey = journeyOf(booking, input.journeyKey);
  if (!isBundle(input.bundleCode) || !canHaveBundle(journey, input.bundleCode)) throw new Refusal('B83', 'The journey has no such bundle.');
  sellBundle(booking, journey, input.bundleCode, sellsInPoints(journey, call));
  return changed(booking);
}

function deleteJourneys({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  // Finds all journeys before it cancels the first, so one unknown key refuses the request with
  // nothing cancelled.
  const journeys = (input.journeyKeys as string[]).map((key) => journeyOf(booking, key));
  const committed = call.world.bookings.find(booking.locator);
  // A booking that was never committed counts as refunded in full.
  const isInFull = !committed || isRefundedInFull(committed);
  for (const journey of journeys) cancelJourney(booking, journey, isInFull);
  return done;
}

function moveTrip({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  if (booking.locator !== input.recordLocator) throw new Refusal('B10', 'The session holds another booking.');
  const from = journeyOf(booking, input.fromJourneyKey);
  const quotes = readChoices([{ journeyKey: input.toJourneyKey, fareAvailabilityKey: input.fareKey }], booking.guests.length);
  refuseSnatched(quotes);
  const [to] = quotes as [Quote];
  // Counts in both directions and includes the limit: 14 days earlier or later is near, 15 is not.
  const isNear = Math.abs(daysBetween(scheduleOf(from).date, to.journey.date)) <= EXCHANGE_DAYS;
  const committed = call.world.bookings.find(booking.locator)!;
  // Being near is not enough. The committed booking must also have a travel waiver or another
  // reason for a free move.
  const isFree = isNear && (waiversFor(committed).length > 0 || mayMoveForNothing(committed));
  // An unknown bundle code doesn't stop the move, unlike in sellBundleV2. It is passed on as no
  // bundle.
  moveJourney(booking, from, to, isFree, isBundle(input.bundleCode) ? input.bundleCode : undefined);
  return done;
}

/** Sells, changes and removes journeys and bundles in a session. */
export const bookingTrips: Service = {
  path: 'gateway/booking',
  operations: {
    sellTripV2: { sellTripV2: ({ input }: Wire, call) => changed(sellTrip(input.trip, call)) },
    sellBundleV2: { sellBundleV2 },
    deleteJourneys: { deleteJourneys },
    moveTrip: { moveTrip },
    saveResumableBooking: {
      // Stores nothing itself. The booking is looked up only so that an error from bookingOf
      // reaches the app.
      saveResumableBooking: (_, call) => {
        bookingOf(call);
        return { result: true, ...done };
      },
    },
  },
};
