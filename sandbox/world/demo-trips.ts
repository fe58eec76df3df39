/*
 * Builds the bookings that the sandbox starts with, from a table in which an entry describes a
 * trip by its flags and by a function that picks its flights around the current time.
 * `demoBookings` matches entries to members by first name and skips those without a member or
 * without a flight. `bookingFor` then assembles the booking in a fixed order, with the payment
 * last because it covers whatever balance has built up. A delay or a cancellation isn't set here:
 * the searches look for a flight that already has one. `demoTripsOf` reads the same table, but
 * takes just locators and descriptions from it.
 */
import type { Booking } from './booking';
import { nobody, scheduleOf } from './booking';
import type { BundleCode } from './bundles';
import { isTaken, cabinOf } from './cabins';
import { clock } from './clock';
import type { Member } from './members';
import { drop, fateOf, operationOf } from './operations';
import { newPayment } from './payments';
import type { Rental } from './rental-cars';
import { addJourney, newBooking, sellBundle } from './sale';
import type { Journey, Segment } from './schedule';
import { journeysOn } from './schedule';
import { takeSeat } from './seats';
import type { Fate } from './special-cases';
import { checkInRefusals } from './special-cases';
import { bookingWithoutBids } from './special-cases';
import { addService, serviceKey, specialServices } from './special-services';
import { stationOf } from './stations';
import { addDays, DAY, HOUR, localTime, MINUTE } from './time';
import { totalsOf } from './totals';

/** A trip that a demo traveller has from the start. Together they cover the states that the trip, check-in and home pages distinguish. */
interface DemoTrip {
  locator: string;
  /** The traveller's first name. */
  traveller: string;
  /**
   * Printed next to the locator in the greeting. It has no influence on the booking, so it must be
   * kept in step with the other fields by hand.
   */
  what: string;
  /** Its flights, chosen relative to the current time. */
  journeys: (now: number) => (Journey | undefined)[];
  /** First names and types of the other guests. */
  family?: Record<string, 'ADT' | 'CHD'>;
  /** The first name of an infant on the traveller's lap. */
  infant?: string;
  /** On the first journey. */
  isCheckedIn?: true;
  /**
   * Needs a second journey, since the car is returned before the flight back leaves.
   */
  hasCar?: true;
  /** Its seats are held until somebody pays. */
  isUnpaid?: true;
  /** Sold by a travel agency through its own system. */
  byAgency?: true;
  isStandby?: true;
  /** The traveller has seats, and on the outbound journey a checked bag and a wheelchair. */
  isPacked?: true;
  /** All guests have free wifi on board. */
  hasWifi?: true;
  /** Its guests have misbehaved on an earlier flight. */
  isWatched?: true;
  /** The bundle of all guests. Without one they have only the fare that bundles are added to. */
  bundle?: BundleCode;
  /** On the bare fare, which isn't fully refunded. */
  isNoFlex?: true;
  /** Another airline flies the last journey. */
  partnerLocator?: string;
  /**
   * Minutes by which the first journey now leaves later than booked. `journeys` supplies the new
   * time, and `carBetween` subtracts this to get back to the booked arrival.
   */
  movedBy?: number;
  /** The airline has taken its flight out of the timetable. */
  isDropped?: true;
  /** The only choices that the airline offers for its change. */
  choices?: string[];
}

/**
 * A flight with any fate at all, even if it's merely oversold, doesn't count as usual.
 */
const isUsual = (fate?: Fate): boolean => !fate;
const isLate = (fate?: Fate) => !!fate?.minutesLate && fate.minutesLate[0] > 0;
/**
 * With a first entry of 200 a flight is both late and very late, with 45 it's just late, and with
 * 0 it's neither.
 */
const isVeryLate = (fate?: Fate) => !!fate?.minutesLate && fate.minutesLate[0] >= 180;
const isCancelled = (fate?: Fate) => !!fate?.cancelled;
const isOversold = (fate?: Fate) => !!fate?.oversold;

/** Flown in both directions twice an hour, day and night, so that there is always a flight in every state. */
const busyRoute = [
  ['DEN', 'LAS'],
  ['LAS', 'DEN'],
] as const;

/** Routes abroad that are flown several times a day. */
const routesAbroad = [
  ['JFK', 'SDQ'],
  ['LAX', 'MEX'],
  ['MIA', 'CUN'],
  ['MIA', 'SJO'],
] as const;

/** The first nonstop flight on these routes that leaves between two moments and whose fate `fits`. */
function leaving(
  from: number,
  to: number,
  fits = isUsual,
  routes: readonly (readonly [string, string])[] = busyRoute,
): Journey | undefined {
  // This is the UTC date, which can differ from the date at the airport: in the evening in Denver
  // it's already the next day in UTC. The search therefore starts a day early. The later days
  // cover windows that run past midnight, such as the one from 26 to 41 hours ahead.
  const day = new Date(from).toISOString().slice(0, 10);
  const flights = [-1, 0, 1, 2].flatMap((shift) => routes.flatMap(([start, end]) => journeysOn(start, end, addDays(day, shift))));
  return flights
    .filter(({ departure, segments: [{ flight } = { flight: undefined }, ...others] }) => {
      // Both ends of the window are included. A second segment means a change of planes, which
      // rules the journey out.
      return !others.length && departure >= from && departure <= to && fits(flight && fateOf(flight));
    })
    .sort((a, b) => a.departure - b.departure)[0];
}

/** The next flight with an unusual fate. The day on which clocks are set back may have none on the usual routes. */
const troubled = (now: number, fits: (fate?: Fate) => boolean) =>
  leaving(now + HOUR, now + DAY, fits) ?? leaving(now + HOUR, now + DAY, fits, [['BOS', 'DCA']]);

/**
 * Also the default test of `soon`, which passes the current time as a second argument that has no
 * effect here.
 */
const areUsual = (segments: readonly Segment[]) => segments.every(({ flight }) => isUsual(fateOf(flight)));

/**
 * Takes the first match in the order that `journeysOn` returns, possibly with a change of planes,
 * as long as each of its flights is usual. `days` counts from now and is negative for past trips.
 * The result is undefined if nothing on that UTC date qualifies.
 */
const on = (from: string, to: string, now: number, days: number) =>
  journeysOn(from, to, new Date(now + days * DAY).toISOString().slice(0, 10)).find(({ segments }) => areUsual(segments));

/** The first flight lands so late that the second one, which leaves on time, has gone. */
const isMissed = ([first, second]: readonly Segment[], now: number) =>
  !!second && areUsual([second]) && first!.arrival + operationOf(first!.legs.at(-1)!, now).arrivalDelay * MINUTE > second.departure;

/**
 * The counterpart of `isMissed`: the first flight is usual, but the first leg of the second one is
 * cancelled. A nonstop journey has no second segment and so never matches.
 */
const isBroken = ([first, second]: readonly Segment[], now: number) =>
  !!second && areUsual([first!]) && operationOf(second.legs[0]!, now).cancelled;

/** The first journey, nonstop or with a change of planes, that leaves between an hour and a day from now. */
const soon = (from: string, to: string, now: number, fits: typeof isMissed = areUsual) =>
  [-1, 0, 1]
    .flatMap((shift) => journeysOn(from, to, addDays(new Date(now).toISOString().slice(0, 10), shift)))
    .filter(({ departure, segments }) => departure >= now + HOUR && departure < now + DAY && fits(segments, now))
    .sort((a, b) => a.departure - b.departure)[0];

/**
 * `journeys` is a function so that flights are looked up when the bookings are made, not when the
 * module loads. Put the outbound journey first: `isCheckedIn`, `movedBy` and `isDropped` apply to
 * the first journey alone, and `partnerLocator` to the last.
 */
const trips: DemoTrip[] = [
  {
    locator: 'AHEADX',
    traveller: 'Maya',
    what: 'in six weeks, there and back',
    journeys: (now) => [on('BOS', 'SAN', now, 42), on('SAN', 'BOS', now, 49)],
  },
  {
    locator: 'CHECKN',
    traveller: 'Maya',
    what: 'check-in is open',
    journeys: (now) => {
      const out = leaving(now + 5 * HOUR, now + 20 * HOUR);
      // The busy route is searched in both directions, so the outbound flight may start at either
      // end. The return takes its airports from the flight found, and is left out if there was
      // none. Its six days count from now, not from the departure.
      return [out, out && on(out.to, out.from, now, 6)];
    },
  },
  {
    locator: 'PASTXX',
    traveller: 'Maya',
    what: 'flown two weeks ago',
    journeys: (now) => [on('BOS', 'DCA', now, -16), on('DCA', 'BOS', now, -14)],
  },
  {
    locator: 'BOARDX',
    traveller: 'Noah',
    what: 'checked in, boarding',
    journeys: (now) => [leaving(now + 12 * MINUTE, now + HOUR)],
    isCheckedIn: true,
  },
  { locator: 'DELAYD', traveller: 'Priya', what: 'delayed', journeys: (now) => [troubled(now, isLate)] },
  { locator: 'CANCLD', traveller: 'Luis', what: 'cancelled', journeys: (now) => [troubled(now, isCancelled)] },
  {
    locator: 'FAMILY',
    traveller: 'Hana',
    what: 'in five weeks, with her husband and daughter, a hotel and a car',
    journeys: (now) => [on('DEN', 'MIA', now, 35), on('MIA', 'DEN', now, 41)],
    family: { Ken: 'ADT', Emi: 'CHD' },
    hasCar: true,
    bundle: 'EZU',
  },
  {
    locator: 'ABROAD',
    traveller: 'Hana',
    what: 'to Mexico in seven weeks, with her husband and a lap infant',
    journeys: (now) => [on('DEN', 'CUN', now, 49), on('CUN', 'DEN', now, 56)],
    family: { Ken: 'ADT' },
    infant: 'Yui',
  },
  { locator: 'TARDYX', traveller: 'Hana', what: 'late', journeys: (now) => [troubled(now, isLate)] },
  { locator: 'GROUND', traveller: 'Hana', what: 'cancelled', journeys: (now) => [troubled(now, isCancelled)] },
  {
    locator: 'SHARED',
    traveller: 'Hana',
    what: 'returns with another airline, where its code is PARTNR',
    journeys: (now) => [on('DEN', 'AUS', now, 70), on('AUS', 'DEN', now, 73)],
    partnerLocator: 'PARTNR',
  },
  {
    locator: 'MOVEDX',
    traveller: 'Hana',
    what: 'leaves three hours later than booked',
    journeys: (now) => [on('DEN', 'PHX', now, 90)],
    movedBy: 180,
  },
  {
    locator: 'BEENTO',
    traveller: 'Hana',
    what: 'flown a month ago',
    journeys: (now) => [on('DEN', 'SEA', now, -33), on('SEA', 'DEN', now, -30)],
  },
  {
    locator: 'NEWDAY',
    traveller: 'Nora',
    what: 'leaves a day later than booked, with a rental car from the day before',
    journeys: (now) => [on('DEN', 'SAN', now, 50), on('SAN', 'DEN', now, 55)],
    hasCar: true,
    movedBy: DAY / MINUTE,
  },
  {
    locator: 'CREDIT',
    traveller: 'Nora',
    what: 'leaves four hours later than booked, with a rental car; only a credit is offered',
    journeys: (now) => [on('DEN', 'SEA', now, 64), on('SEA', 'DEN', now, 68)],
    hasCar: true,
    movedBy: 240,
    choices: ['CREDIT'],
  },
  {
    locator: 'DROPPD',
    traveller: 'Nora',
    what: 'in twelve weeks; the airline no longer operates the flight',
    journeys: (now) => [on('DEN', 'MIA', now, 84)],
    isDropped: true,
  },
  {
    locator: 'DEARER',
    traveller: 'Nora',
    what: 'in eight weeks; the return flight costs more on its own',
    journeys: (now) => [on('ORD', 'PDX', now, 56), on('PDX', 'ORD', now, 60)],
  },
  {
    locator: 'ONHOLD',
    traveller: 'Nora',
    what: 'in ten weeks, not paid for yet',
    journeys: (now) => [on('DEN', 'AUS', now, 70), on('AUS', 'DEN', now, 74)],
    isUnpaid: true,
  },
  {
    locator: 'CARWTS',
    traveller: 'Nora',
    what: 'hours late, with a rental car',
    // Unlike the other delayed trips, this one needs a flight back, because the rental ends
    // shortly before it.
    journeys: (now) => {
      const out = troubled(now, isVeryLate);
      return [out, out && on(out.to, out.from, now, 6)];
    },
    hasCar: true,
  },
  {
    locator: 'LOADED',
    traveller: 'Grace',
    what: 'in nine weeks, with a seat, a bag and a wheelchair',
    journeys: (now) => [on('DEN', 'AUS', now, 63), on('AUS', 'DEN', now, 70)],
    bundle: 'EZU',
    isPacked: true,
  },
  {
    locator: 'STORMY',
    traveller: 'Grace',
    what: 'in three weeks; because of a storm, its flights can be changed free of charge',
    journeys: (now) => [on('DEN', 'MSP', now, 21), on('MSP', 'DEN', now, 25)],
    bundle: 'EZU',
    isPacked: true,
  },
  ...Object.entries(checkInRefusals).map(([locator, { what }]) => ({
    locator,
    traveller: 'Iris',
    what: `check-in is open; ${what.toLowerCase()}`,
    // One trip for each reason to refuse check-in, with the key of that reason as its locator. The
    // window is the same as for CHECKN, so it's the locator that sets these trips apart, not the
    // flight.
    journeys: (now: number) => [leaving(now + 5 * HOUR, now + 20 * HOUR)],
  })),
  {
    locator: 'INTLCK',
    traveller: 'Joel',
    what: 'check-in is open, abroad, with his wife and a lap infant',
    // The window is wider than on the busy route because these routes have fewer flights a day.
    journeys: (now) => [leaving(now + 4 * HOUR, now + 23 * HOUR, isUsual, routesAbroad)],
    family: { Mina: 'ADT' },
    infant: 'Ella',
  },
  {
    locator: 'TRIOCK',
    traveller: 'Joel',
    what: 'check-in is open, with his wife and daughter',
    journeys: (now) => [leaving(now + 6 * HOUR, now + 21 * HOUR)],
    family: { Mina: 'ADT', Suri: 'CHD' },
  },
  {
    locator: 'WATCHD',
    traveller: 'Joel',
    what: 'check-in is open, on the watch list',
    journeys: (now) => [leaving(now + 5 * HOUR, now + 20 * HOUR)],
    isWatched: true,
  },
  {
    locator: 'PASSES',
    traveller: 'Rosa',
    what: 'checked in for a trip abroad with a connection, with her husband, daughter and a baby',
    // `soon` takes whichever journey leaves first, and looks at connections as well as nonstop
    // flights.
    journeys: (now) => [soon('BOS', 'CUN', now), on('CUN', 'BOS', now, 8)],
    family: { Mateo: 'ADT', Elena: 'CHD' },
    infant: 'Luna',
    isCheckedIn: true,
  },
  {
    locator: 'UNSEEN',
    traveller: 'Rosa',
    what: 'checked in, but somebody at the airport must check the documents first',
    journeys: (now) => [soon('ATL', 'MEX', now)],
    isCheckedIn: true,
  },
  {
    locator: 'PACKED',
    traveller: 'Vera',
    what: 'oversold, with her husband; check-in is open',
    journeys: (now) => [leaving(now + 5 * HOUR, now + 20 * HOUR, isOversold)],
    family: { Nils: 'ADT' },
  },
  {
    locator: bookingWithoutBids.locator,
    traveller: 'Vera',
    what: 'oversold, a day later; every bid is refused',
    // The window starts more than a day ahead, so `bookingFor` gives this guest no seat, unlike
    // those of PACKED.
    journeys: (now) => [leaving(now + 26 * HOUR, now + 41 * HOUR, isOversold)],
  },
  {
    locator: 'BUNDLE',
    traveller: 'Dario',
    what: 'in the air, with wifi in the bundle',
    // The flight left between 20 and 80 minutes ago. As its departure is in the past, the purchase
    // is dated 20 days before the flight instead of 20 days before now.
    journeys: (now) => [leaving(now - 80 * MINUTE, now - 20 * MINUTE)],
    bundle: 'BZU',
    hasWifi: true,
  },
  {
    locator: 'AGENCY',
    traveller: 'Otto',
    what: 'in nine weeks, sold by a travel agency and not paid for yet',
    journeys: (now) => [on('DEN', 'AUS', now, 63), on('AUS', 'DEN', now, 67)],
    isUnpaid: true,
    byAgency: true,
  },
  {
    locator: 'STNDBY',
    traveller: 'Otto',
    what: 'in eleven weeks, on standby',
    journeys: (now) => [on('DEN', 'SEA', now, 77), on('SEA', 'DEN', now, 80)],
    isStandby: true,
  },
  {
    locator: 'GROUPS',
    traveller: 'Otto',
    what: 'in thirteen weeks, with a group',
    journeys: (now) => [on('DEN', 'SAN', now, 91), on('SAN', 'DEN', now, 95)],
    family: { Ada: 'ADT', Finn: 'ADT' },
    bundle: 'GZU',
  },
  {
    locator: 'NOFLEX',
    traveller: 'Otto',
    what: 'in fourteen weeks, on No Flex fares',
    journeys: (now) => [on('DEN', 'PHX', now, 98), on('PHX', 'DEN', now, 101)],
    isNoFlex: true,
  },
  { locator: 'FLYING', traveller: 'Grace', what: 'in the air', journeys: (now) => [leaving(now - 80 * MINUTE, now - 20 * MINUTE)] },
  {
    locator: 'MISSED',
    traveller: 'Arlo',
    what: 'the first flight lands too late for the second one',
    // At any time, one of the two routes has such a journey ahead.
    journeys: (now) => [soon('BOS', 'ATL', now, isMissed) ?? soon('SEA', 'SAN', now, isMissed)],
  },
  {
    locator: 'BROKEN',
    traveller: 'Beth',
    what: 'the second flight is cancelled',
    // The second route is searched just when the first one has no such journey ahead.
    journeys: (now) => [soon('ATL', 'LAS', now, isBroken) ?? soon('PHX', 'SEA', now, isBroken)],
  },
  {
    locator: 'VOIDED',
    traveller: 'Cora',
    what: 'checked in, then cancelled',
    journeys: (now) => [troubled(now, isCancelled)],
    isCheckedIn: true,
  },
  {
    locator: 'UNPAID',
    traveller: 'Evan',
    what: 'check-in is open, but nobody has paid yet',
    journeys: (now) => [leaving(now + 5 * HOUR, now + 20 * HOUR)],
    isUnpaid: true,
  },
];

/** The member's demo trips, for the greeting of `npm start`. */
export const demoTripsOf = ({ firstName }: Member) =>
  trips.filter(({ traveller }) => traveller === firstName).map(({ locator, what }) => ({ locator, what }));

/** The demo trips as bookings: paid weeks ago, and with seats if the flight is soon. */
export function demoBookings(members: readonly Member[]): Booking[] {
  // Read once, so that the windows of all trips are measured from the same moment.
  const now = clock.now();
  return trips.flatMap((trip) => {
    const member = members.find(({ firstName }) => firstName === trip.traveller);
    // Directions for which no flight was found are dropped. If none is left, the trip gets no
    // booking, so a gap in the timetable doesn't stop the others from being made.
    const flights = trip.journeys(now).filter((journey) => !!journey);
    return member && flights.length ? [bookingFor(member, trip, flights)] : [];
  });
}

/**
 * Starts from an empty booking and fills in guests, contacts, journeys and extras, in that order.
 * Journeys must be added before bundles, services and seats, which are attached to them. Whatever
 * costs money has to come before the payment at the end.
 */
function bookingFor(member: Member, trip: DemoTrip, journeys: readonly Journey[]): Booking {
  const { locator, family = {}, infant, hasCar, isWatched, partnerLocator, movedBy, bundle, isCheckedIn, isPacked, hasWifi } = trip;
  const { customerNumber, programNumber, profile, email } = member;
  // Unpaid trips were booked an hour ago. For others the earlier of now and the departure counts,
  // so that a past trip was bought before it was flown: one that left 33 days ago was bought 53
  // days ago, and one still ahead 20 days ago.
  const boughtAt = trip.isUnpaid ? clock.now() - HOUR : Math.min(clock.now(), journeys[0]!.departure) - 20 * DAY;
  // Each person gets an entry of their own, even if types repeat: a family of two adults gives
  // three entries of "ADT". The traveller comes first and the family follows in its own order,
  // which the guest indexes below rely on.
  const types = ['ADT', ...Object.values(family)].map((type) => ({ type, count: 1 }));
  const booking: Booking = { ...newBooking({ types }), locator, partnerLocator, bookedAt: new Date(boughtAt).toISOString() };
  const name = { first: profile.firstName, last: profile.lastName };
  // Just the first guest is tied to the member's account. `creditLandedFlights` finds the booker's
  // own bundle and extras by this customer number.
  Object.assign(booking.guests[0]!, {
    name: { ...name, middle: null },
    gender: profile.gender,
    dateOfBirth: profile.birthdate,
    residentCountry: 'US',
    customerNumber,
    program: { code: 'TR', levelCode: null, number: programNumber },
  });
  Object.keys(family).forEach((first, i) => {
    const isChild = family[first] === 'CHD';
    // Counted back from the current year, so that a child stays a child whenever the sandbox runs.
    // In 2030 a child is born on 2 May 2023, and is 6 or 7 depending on the day.
    const year = clock.date().getUTCFullYear() - (isChild ? 7 : 39);
    const about = { gender: isChild ? 'Female' : 'Male', dateOfBirth: `${year}-05-02`, residentCountry: 'US' };
    Object.assign(booking.guests[i + 1]!, { name: { ...name, first, middle: null }, ...about });
  });
  // An infant has no entry among the guests but belongs to the first of them. It's 240 days old
  // now, and so 296 days old on the return of ABROAD, 56 days ahead.
  if (infant) {
    const dateOfBirth = new Date(clock.now() - 240 * DAY).toISOString().slice(0, 10);
    booking.guests[0]!.infant = { ...nobody(), name: { ...name, first: infant, middle: null }, gender: 'Female', dateOfBirth };
  }
  // The contact of type "B" makes this the member's own booking for `creditLandedFlights`, which
  // then credits points for journeys that have landed.
  booking.contacts = ['P', 'B'].map((type) => ({ type, customerNumber, name, email }));
  // Fares are quoted for the day of purchase, not for today. AHEADX leaves in 42 days and was
  // bought 20 days ago, which makes 62 days in advance.
  const terms = { quotedOn: booking.bookedAt!.slice(0, 10), inPoints: false, forCardholder: false };
  for (const journey of journeys) addJourney(booking, { journey, fareClass: trip.isNoFlex ? 'NO' : 'EZ', terms });
  if (bundle) for (const journey of booking.journeys) sellBundle(booking, journey, bundle);
  if (partnerLocator) booking.journeys.at(-1)!.byPartner = true;
  if (movedBy) booking.journeys[0]!.movedBy = movedBy;
  if (isWatched) booking.isWatched = true;
  if (trip.byAgency) booking.byAgency = true;
  if (trip.isStandby) booking.isStandby = true;
  // Added directly to each guest's stay on each journey, without `addService` and without a price.
  if (hasWifi) for (const { services } of booking.journeys.flatMap(({ stays }) => stays)) services.push({ code: 'WIFI', note: null });
  // `carBetween` reads the second journey without a check, so a trip with a car must have found
  // both of its flights.
  if (hasCar) booking.rentals = [carBetween(journeys[0]!, journeys[1]!, member, movedBy)];
  if (isPacked) pack(booking);
  // Flights that have already left also meet the second condition. `seat` covers the whole
  // booking, so a return days later gets seats too.
  if (isPacked || journeys[0]!.departure < clock.now() + DAY) seat(booking);
  if (isCheckedIn) {
    // Checks in all guests, but for the outbound journey only.
    for (const stay of booking.journeys[0]!.stays) stay.lift = 'CheckedIn';
    // The traveller has a Known Traveler Number, and a passport that the airline has verified.
    Object.assign(booking.guests[0]!, { documents: [{ documentTypeCode: 'K', number: 'TT7654321' }], verified: ['P'] });
  }
  if (trip.choices) booking.choices = trip.choices;
  // Drops the legs of the first flight. If the journey has a connection, the later flights stay.
  if (trip.isDropped) journeys[0]!.segments[0]!.legs.forEach(drop);
  if (trip.isUnpaid) return booking;
  // Pays the whole balance, so it must follow everything that adds a charge. Anything sold after
  // this point would leave an amount open. The payment is then dated to the time of booking.
  const payment = newPayment({ code: 'VI', amount: totalsOf(booking).balance, account: '4111XXXXXXXX1111' });
  booking.payments = [{ ...payment, createdAt: booking.bookedAt! }];
  return booking;
}

/** Rented from about half an hour after the booked arrival until an hour before the flight back. */
function carBetween(out: Journey, back: Journey, { profile, email }: Member, movedBy = 0): Rental {
  // The car is picked up and returned at the destination, so both times are local there.
  const { code: place, zone } = stationOf(out.to);
  // Rounds down to a full half hour before converting to local time.
  const at = (moment: number) => localTime(Math.floor(moment / (30 * MINUTE)) * 30 * MINUTE, zone);
  // An arrival at 14:20 gives 15:20 and then 15:00, so the pick-up is 40 minutes after landing. A
  // flight back at 10:10 gives 9:10 and then 9:00. If the outbound journey was moved by 1440
  // minutes, the pick-up stays a day before the new arrival, because the rental was made for the
  // old one.
  const [pickUp, dropOff] = [at(out.arrival - movedBy * MINUTE + HOUR), at(back.departure - HOUR)];
  const { firstName, lastName, birthdate: birthDate } = profile;
  const driver = { key: 'D1', isPrimary: true, firstName, lastName, birthDate, emailAddress: email };
  return { key: 'demo-car', company: 'ZI', category: 'ICAR', place, pickUp, dropOff, next: 'create', driver, picture: '' };
}

/**
 * Serves the first guest on the first journey only. The price for that journey is worked out first
 * because it's part of the key by which the service is added.
 */
function pack(booking: Booking) {
  const [journey, guest] = [booking.journeys[0]!, booking.guests[0]!];
  for (const code of ['CB1', 'WCHS']) {
    const price = specialServices[code]!.price(scheduleOf(journey));
    addService(booking, serviceKey(journey.key, code, guest.key, price), null);
  }
}

/** Gives the guests the first free seats of the cheapest class. */
function seat(booking: Booking) {
  for (const journey of booking.journeys) {
    for (const segment of scheduleOf(journey).segments) {
      // A seat must be free on each leg, since a guest keeps it when the plane stops on the way.
      const free = cabinOf(segment.flight.aircraft).seats.filter(
        (each) => each.class === 'standard' && segment.legs.every((leg) => !isTaken(leg, each.designator)),
      );
      // The list of free seats is complete before the first guest takes one, so guest and seat
      // share an index and no two guests get the same seat. If there are fewer free seats than
      // guests, the last guests go without.
      booking.guests.forEach((guest, i) => free[i] && takeSeat(booking, { journey, segment, seat: free[i] }, guest));
    }
  }
}
