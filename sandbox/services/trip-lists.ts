import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { clock } from '../world/clock';
import { stationOf } from '../world/stations';
import { DAY, localTime } from '../world/time';
import type { Trip } from '../world/trips';
import { hasEnded, tripsOf, troubleOf } from '../world/trips';
import { hasRoom } from './hotels';
import { memberOf } from './member-of';
import { done } from './session-booking';

const LONGEST_CODE = 6;

/** Destinations that the airline has a postcard of. */
const PICTURED = ['ATL', 'AUS', 'BOS', 'DCA', 'DEN', 'LAS', 'MIA', 'MSP', 'ORD', 'PDX', 'PHX', 'SAN', 'SEA'];

const postcardOf = (station: string) => (PICTURED.includes(station) ? `/assets/images/${station.toLowerCase()}_postcard.svg` : null);

/** The alert on a trip's card. */
function alertOf(trip: Trip, now: number): [text: string | null, type: string | null] {
  const trouble = troubleOf(trip, now);
  if (trouble?.cancelled) return ['Flight Canceled', 'alert'];
  const minutes = trouble && (trouble.departureDelay || trouble.arrivalDelay);
  if (minutes) return minutes > 0 ? [`${minutes} minutes`, 'warn'] : [`${-minutes} minutes`, 'early'];
  const isOpen = trip.journeys.some(
    ({ departure }, i) => departure > now && departure < now + DAY && trip.booking.journeys[i]!.stays.some(({ lift }) => !lift),
  );
  return isOpen ? ['Check-in is open', 'info'] : [null, null];
}

/** Lists of trips contain days without a time. */
const dayOf = (moment: number, station: string) => `${localTime(moment, stationOf(station).zone).slice(0, 10)}T00:00:00`;

function summaryOf(trip: Trip, { world }: Call) {
  const { booking, journeys } = trip;
  const [first, last] = [journeys[0]!, journeys.at(-1)!];
  const now = clock.now();
  const [statusAlert, statusAlertType] = alertOf(trip, now);
  return {
    bookingKey: booking.key,
    recordLocator: booking.locator,
    lastName: booking.guests[0]!.name?.last ?? '',
    startDate: dayOf(first.departure, first.from),
    endDate: dayOf(last.arrival, last.to),
    nextDestination: first.to,
    postcardImageUrl: postcardOf(first.to),
    mobilePostcardImageUrl: postcardOf(first.to),
    bookingItems: { flight: true, car: !!booking.rentals?.length, hotel: hasRoom(world, booking.key) },
    statusAlert,
    statusAlertType,
  };
}

function tavroTrips(_: Wire, call: Call) {
  const now = clock.now();
  const trips = tripsOf(memberOf(call), call.world.bookings);
  const isPast = (trip: Trip) => hasEnded(trip, now);
  const listed = (list: Trip[]) => list.map((trip) => summaryOf(trip, call));
  return { upcomingTrips: listed(trips.filter((trip) => !isPast(trip))), pastTrips: listed(trips.filter(isPast).reverse()), ...done };
}

function myTrips(_: Wire, call: Call) {
  const bookings = tripsOf(memberOf(call), call.world.bookings).map(({ booking, journeys: [first] }) => ({
    bookingKey: booking.key,
    bookingStatus: 'Confirmed',
    destination: first!.to,
    editable: first!.departure > clock.now(),
    flightDate: localTime(first!.departure, stationOf(first!.from).zone),
    flightNumber: first!.segments[0]!.flight.number,
    name: { first: null, last: null, middle: null, suffix: null, title: null, ...booking.guests[0]!.name },
    origin: first!.from,
    recordLocator: booking.locator,
  }));
  return { bookings, ...done };
}

/** Adds a trip to the member's own if one of its guests has the member's last name. The trip is found by its code or by a ticket number. */
function addBooking({ input: { recordLocator, eticketNumber } }: Wire, call: Call) {
  const member = memberOf(call);
  const booking = recordLocator
    ? call.world.bookings.findFor(recordLocator, member.lastName)
    : call.world.bookings.all.find(({ locator }) => ticketOf(locator!) === eticketNumber);
  if (!booking?.guests.some(({ name }) => name?.last === member.lastName)) throw new Refusal('MT6', 'No booking of yours has this code.');
  member.addedTrips.add(booking.locator!);
  return done;
}

/** The ticket number: thirteen digits that are made from the trip's code. */
const ticketOf = (locator: string) =>
  `837${[...locator].map((letter) => String(letter.charCodeAt(0) % 100).padStart(2, '0')).join('')}`.slice(0, 13);

function lookupBooking({ pnr, lastName }: Wire, { world }: Call) {
  const code = String(pnr).trim();
  if (!/^[a-z\d]{6}$/i.test(code) && !/^\d{13}$/.test(code)) throw new Refusal('MT24', 'Invalid confirmation number format.');
  const byTicket = code.length > LONGEST_CODE ? world.bookings.all.find(({ locator }) => ticketOf(locator!) === code) : undefined;
  const booking = byTicket ?? world.bookings.find(code) ?? world.bookings.findByPartnersCode(code);
  if (!booking) throw new Refusal('MT26', 'There is no booking with this confirmation number.');
  if (!world.bookings.findFor(booking.locator!, lastName)) throw new Refusal('MT25', 'The last name does not match the booking.');
  return { booking: { recordLocator: booking.locator }, ...done };
}

/** A traveller's trips, and the search for one of them. */
export const tripLists: Service = {
  path: 'gateway/my-trips',
  operations: {
    tavroTrips: { tavroTrips },
    myTrips: { myTrips },
    addBooking: { addBooking },
    lookupBooking: { lookupBooking },
  },
};
