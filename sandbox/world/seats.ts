import type { BookedJourney, Booking, Guest, Stay } from './booking';
import { dropFees, scheduleOf } from './booking';
import type { Cabin, Seat } from './cabins';
import { cabinOf, isTaken } from './cabins';
import { clock } from './clock';
import type { Segment } from './schedule';
import { distance } from './stations';
import type { Leg } from './timetable';
import { planeOf } from './timetable';

/** Identifies a seat on a leg, unique across all flights. */
export const unitKey = (leg: Leg, designator: string) => `${leg.key}.${designator}`;

/** Groups of seats with the same price: first class, legroom, the front and the back of the rest, and the last rows, where families sit. */
export const seatGroups = [1, 2, 3, 4, 5] as const;
export type SeatGroup = (typeof seatGroups)[number];

export function groupOf(seat: Seat, { seats }: Cabin): SeatGroup {
  if (seat.class === 'first') return 1;
  if (seat.class === 'legroom') return 2;
  const standard = [...new Set(seats.filter((each) => each.class === 'standard').map(({ y }) => y))];
  const row = standard.indexOf(seat.y);
  if (row >= standard.length - 5) return 5;
  return row < standard.length / 2 ? 3 : 4;
}

/** What a seat costs a guest, in cents, depending on the guest's bundle. */
export function seatPrice(booking: Booking, stay: Stay, segment: Segment, group: SeatGroup): number {
  const miles = distance(segment.from, segment.to);
  const legroom = 25 + Math.round(miles / 80);
  const withChildren = booking.guests.some(({ type }) => type === 'CHD');
  const prices = { 1: 70 + Math.round(miles / 15), 2: legroom, 3: 14 + Math.round(miles / 250), 4: 9, 5: withChildren ? 0 : 9 };
  if (stay.bundle === 'AZU') return 0;
  if (stay.bundle === 'BZU') return group === 1 ? (prices[1] - legroom) * 100 : 0;
  return prices[group] * 100;
}

interface Place {
  journey: BookedJourney;
  segment: Segment;
  seat: Seat;
}

/** Finds a seat on a booking's flights. If the plane stops on the way, `unit` names the seat on the first leg. */
export function placeOf(booking: Booking, unit: string): Place | undefined {
  for (const journey of booking.journeys) {
    for (const segment of scheduleOf(journey).segments) {
      const leg = segment.legs[0]!;
      const seat = cabinOf(leg.flight.aircraft).seats.find(({ designator }) => unit === unitKey(leg, designator));
      if (seat) return { journey, segment, seat };
    }
  }
  return undefined;
}

export const stayOf = (journey: BookedJourney, segment: Segment, guest: string) =>
  journey.stays.find((stay) => stay.segment === segment.key && stay.guest === guest);

export function releaseSeat(booking: Booking, { segment }: Place, stay: Stay) {
  delete stay.seat;
  dropFees(booking, (fee, { key }) => key === stay.guest && fee.type === 'SeatFee' && fee.reference === segment.reference);
}

/** Gives a guest a seat and releases the previous one. */
export function takeSeat(booking: Booking, place: Place, guest: Guest) {
  const { journey, segment, seat } = place;
  const stay = stayOf(journey, segment, guest.key)!;
  releaseSeat(booking, place, stay);
  stay.seat = seat.designator;
  const price = seatPrice(booking, stay, segment, groupOf(seat, cabinOf(segment.flight.aircraft)));
  if (!price) return;
  guest.fees.push({
    code: 'SEAT',
    type: 'SeatFee',
    service: null,
    reference: segment.reference,
    createdAt: clock.iso(),
    charges: [{ type: 'ServiceCharge', code: 'SEAT', amount: price }],
  });
}

export type SeatState = 'Open' | 'Reserved' | 'HeldForAnotherSession' | 'HeldForThisSession' | 'ReservedForPnr';

interface Holders {
  /** The booking of the session that asks. */
  own: Booking | undefined;
  inSessions: readonly Booking[];
  committed: readonly Booking[];
}

/** The seats that a booking has in one plane on any of these legs. */
const seatsHeld = ({ journeys }: Booking, legs: readonly Leg[]) =>
  journeys.flatMap((journey) =>
    scheduleOf(journey)
      .segments.filter((segment) => segment.legs.some((leg) => legs.some((each) => planeOf(each) === planeOf(leg))))
      .flatMap(({ key }) => journey.stays.flatMap((stay) => (stay.segment === key && stay.seat ? [stay.seat] : []))),
  );

/** Returns a function that says whether a seat is free or who has it, from a session's point of view, for guests who fly all these legs. */
export function seatStates(legs: readonly Leg[], { own, inSessions, committed }: Holders): (designator: string) => SeatState {
  const held = (bookings: readonly Booking[]) => new Set(bookings.flatMap((booking) => seatsHeld(booking, legs)));
  const isOwn = ({ locator }: Booking) => !!locator && locator === own?.locator;
  const states: [SeatState, Set<string>][] = [
    ['ReservedForPnr', held(committed.filter(isOwn))],
    ['HeldForThisSession', held(own ? [own] : [])],
    ['Reserved', held(committed.filter((booking) => !isOwn(booking)))],
    ['HeldForAnotherSession', held(inSessions.filter((booking) => booking !== own))],
  ];
  return (designator) =>
    states.find(([, seats]) => seats.has(designator))?.[0] ?? (legs.some((leg) => isTaken(leg, designator)) ? 'Reserved' : 'Open');
}
