/*
 * Draws the seat maps of a booking's flights with a price per guest, and gives seats to guests or
 * takes them back. Both changes start in readPlace, which turns the request's keys into a booking,
 * a place and a guest, and they check the seat before they touch the booking. The maps and the
 * changes work on the session's booking, whose stays hold the chosen seats. States and types of
 * seats are names inside the sandbox and become numbers only on the way out.
 */
import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { BookedJourney, Booking } from '../world/booking';
import { scheduleOf } from '../world/booking';
import type { Segment } from '../world/schedule';
import { placeOf, releaseSeat, seatGroups, seatPrice, seatStates, stayOf, takeSeat } from '../world/seats';
import { dollars } from './flight-forms';
import { guestOf } from './guest-details';
import type { Unit } from './seat-units';
import { seatMapHead, unitsOf } from './seat-units';
import { bookingOf, changed, done } from './session-booking';

// The gateway sends numbers for these names.
const availabilities: Record<string, number> = {
  Unknown: 0,
  Reserved: 1,
  HeldForAnotherSession: 3,
  HeldForThisSession: 4,
  Open: 5,
  ReservedForPnr: 11,
};
const types: Record<string, number> = { NormalSeat: 1, LabelRuler: 21 };

/**
 * Replaces the two names by their numbers and keeps the rest of the unit: an Open NormalSeat goes
 * out with availability 5 and type 1. A name that the tables lack would go out as undefined, so a
 * new state needs a row above.
 */
const numbered = (unit: Unit) => ({ ...unit, availability: availabilities[unit.availability], type: types[unit.type] });

/** What each group of seats costs one guest on a flight. */
function feesOf(booking: Booking, journey: BookedJourney, segment: Segment, passengerKey: string) {
  // Relies on the guest having a stay on this segment, because the price is worked out from that
  // stay.
  const stay = stayOf(journey, segment, passengerKey)!;
  const groups = seatGroups.map((group) => {
    const amount = dollars(seatPrice(booking, stay, segment, group));
    return [group, { group, fees: [{ serviceCharges: [{ amount, code: 'SEAT', type: 'ServiceCharge' }] }] }];
  });
  return { passengerKey, groups: Object.fromEntries(groups) as Record<string, unknown> };
}

/**
 * The seat map of a flight. If the plane stops on the way, this is the first leg's map, and only seats that are free on all legs are open.
 */
function seatMapOf(booking: Booking, journey: BookedJourney, segment: Segment, passengerKeys: string[], call: Call) {
  const leg = segment.legs[0]!;
  const { type, suffix } = leg.flight.aircraft;
  const units = unitsOf(leg, call, segment.legs).map(numbered);
  return {
    seatMap: {
      ...seatMapHead(leg),
      equipmentType: type,
      equipmentTypeSuffix: suffix,
      decks: { 1: { deckNumber: 1, compartments: { Y: { compartmentDesignator: 'Y', units } } } },
    },
    fees: Object.fromEntries(passengerKeys.map((key) => [key, feesOf(booking, journey, segment, key)])),
  };
}

function bookingApoSeatMap({ passengerKeys }: Wire, call: Call) {
  const booking = bookingOf(call);
  const keys = (passengerKeys as string[]).map((key) => guestOf(booking, key).key);
  // Gives one flat list with a map per segment: a journey of two segments and one of a single
  // segment make three maps.
  const data = booking.journeys.flatMap((journey) =>
    scheduleOf(journey).segments.map((segment) => seatMapOf(booking, journey, segment, keys, call)),
  );
  return { apoBookingSeatMap: { data }, ...done };
}

function readPlace(input: Wire, call: Call) {
  const booking = bookingOf(call);
  const place = placeOf(booking, input.unitKey);
  if (!place) throw new Refusal('NV7', 'The booking has no flight with this seat.');
  return { booking, place, guest: guestOf(booking, input.passengerKey) };
}

function addSeat({ input }: Wire, call: Call) {
  const { booking, place, guest } = readPlace(input, call);
  const { bookings, sessions } = call.world;
  const { journey, segment, seat } = place;
  // Weighs the seat over all legs of the segment, against this booking, the other sessions and the
  // committed bookings.
  const stateOf = seatStates(segment.legs, { own: booking, inSessions: sessions.bookings, committed: bookings.all });
  // The two states refused below don't say which guest of this booking has a seat, so the
  // companions' stays are compared here. The guest's own seat doesn't count, and choosing it again
  // is no conflict.
  const isCompanions = journey.stays.some(
    (stay) => stay.segment === segment.key && stay.seat === seat.designator && stay.guest !== guest.key,
  );
  if (isCompanions || ['Reserved', 'HeldForAnotherSession'].includes(stateOf(seat.designator)))
    throw new Refusal('NV8', 'Somebody else has taken the seat.');
  takeSeat(booking, place, guest);
  return changed(booking);
}

function removeSeat({ input }: Wire, call: Call) {
  const { booking, place, guest } = readPlace(input, call);
  const stay = stayOf(place.journey, place.segment, guest.key)!;
  // The request must name the seat that the guest has now. If the guest has moved from 12A to 14C,
  // a late request to remove 12A is refused and 14C stays.
  if (stay.seat !== place.seat.designator) throw new Refusal('NV7', 'The guest does not have this seat.');
  releaseSeat(booking, place, stay);
  return changed(booking);
}

/** Seat maps with prices for every guest, and the seats that guests choose. */
export const bookingSeats: Service = {
  path: 'gateway/booking',
  operations: { bookingApoSeatMap: { bookingApoSeatMap }, addSeat: { addSeat }, removeSeat: { removeSeat } },
};
