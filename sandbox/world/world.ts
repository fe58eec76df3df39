import { postpone, scheduleOf } from './booking';
import type { Booking } from './booking';
import { Bookings } from './bookings';
import { clock } from './clock';
import { demoMembers } from './demo-members';
import { demoBookings, demoTripsOf } from './demo-trips';
import { Flags } from './flags';
import { Identity } from './identity';
import { Members } from './members';
import type { Place } from './on-board';
import { OnBoard } from './on-board';
import { Sessions } from './sessions';
import { waivedFees } from './special-cases';
import { DAY, MINUTE } from './time';
import { totalsOf, WAIVED } from './totals';

/** The trip whose guest takes the phone on board, and what is unusual about the flight. */
export type Boarding = { recordLocator: string } & Partial<Omit<Place, 'leg'>>;

/** Everything that one airline knows: its fixed data, and what travellers have done. */
export class World {
  readonly members = new Members(demoMembers());
  private readonly kept = new Bookings(this.members.list);
  private demoTripsSince = 0;
  readonly identity = new Identity();
  readonly flags = new Flags();
  readonly sessions = new Sessions();
  readonly onBoard = new OnBoard();
  /** What trip protection has cost, in cents, by the booking's key. It is paid to the insurer, so the booking's price doesn't include it. */
  readonly premiums = new Map<string, number>();

  get bookings() {
    // A sandbox that runs for days resets the demo trips daily. When its clock was moved it doesn't, because the trips should continue.
    const isTime = clock.now() > this.demoTripsSince + DAY && !(this.demoTripsSince && clock.isMoved());
    if (isTime) this.beginDemoTrips();
    return this.kept;
  }

  /** Resets every demo trip, whatever travellers have changed. */
  beginDemoTrips() {
    this.demoTripsSince = clock.now();
    for (const booking of demoBookings(this.members.list)) this.kept.keep(booking);
  }

  /** Copies a demo trip in its original state, under a new code and for a traveller without an account. */
  copyTrip(locator: string, firstName: string, lastName: string) {
    const trip = demoBookings(this.members.list).find((booking) => booking.locator === locator);
    if (!trip) throw new Error(`No demo trip "${locator}"`);
    const copy = { ...trip, locator: undefined, contacts: trip.contacts.map((contact) => ({ ...contact, customerNumber: null })) };
    copy.guests.forEach((guest, i) => {
      const name = { first: guest.name?.first ?? null, middle: null, last: lastName };
      Object.assign(guest, { customerNumber: null, program: null, name: i ? name : { ...name, first: firstName } });
    });
    if (lastName === waivedFees.lastName) waiveFees(copy);
    this.bookings.keep(copy);
    return { recordLocator: copy.locator };
  }

  /**
   * Puts the phone on the next flight of a trip, which then counts as in the air whatever the time. Returns false if the trip has no such
   * flight.
   */
  board({ recordLocator, minutesFlown, ...oddities }: Boarding) {
    const segments = this.bookings.find(recordLocator)?.journeys.flatMap((journey) => scheduleOf(journey).segments);
    const leg = segments?.flatMap(({ legs }) => legs).find(({ arrival }) => arrival > clock.now());
    const flown = leg && leg.departure < clock.now() ? Math.floor((clock.now() - leg.departure) / MINUTE) : 40;
    if (leg) this.onBoard.board({ leg, minutesFlown: minutesFlown ?? flown, ...oddities });
    return !!leg;
  }

  /** Lets the flights of a trip that haven't left yet leave later. */
  postpone({ recordLocator, minutes }: { recordLocator: string; minutes: number }) {
    const booking = this.bookings.find(recordLocator);
    if (!booking) throw new Error(`No trip "${recordLocator}"`);
    for (const journey of booking.journeys.filter((each) => scheduleOf(each).departure > clock.now())) postpone(journey, minutes);
    booking.version += 1;
    return { journeyKeys: booking.journeys.map(({ key }) => key) };
  }

  /** All bookings with the payments taken for them, in cents, for tests that compare them with what a traveller sees. */
  sales() {
    return this.bookings.all.map((booking) => {
      const { total, balance, points, pointsBalance } = totalsOf(booking);
      const flights = booking.journeys.map((journey) => {
        const { from, to, date } = scheduleOf(journey);
        return { key: journey.key, from, to, date, isCheckedIn: journey.stays.every(({ lift }) => !!lift) };
      });
      return {
        locator: booking.locator,
        guests: booking.guests.map(({ name }) => `${name?.first} ${name?.last}`),
        price: total,
        taken: total - balance,
        points,
        pointsTaken: points - pointsBalance,
        payments: booking.payments.map(({ amount }) => amount),
        flights,
        requests: booking.journeys.flatMap(({ stays }) => stays.flatMap(({ services }) => services.map(({ code }) => code))).sort(),
      };
    });
  }

  /** The demo travellers and their trips, for the greeting of `npm start`. */
  travellers(): { email: string; password: string; who: string; trips: { locator: string; what: string }[] }[] {
    const demo = this.members.list.filter(({ about }) => about);
    return demo.map((member) => ({
      email: member.email,
      password: member.password ?? '',
      who: `${member.firstName} ${member.lastName}, ${member.about}`,
      trips: demoTripsOf(member),
    }));
  }
}

/** The traveller has paid only the rest. */
function waiveFees(booking: Booking) {
  for (const { charges } of booking.guests.flatMap(({ fees }) => fees.filter(({ type }) => type === 'SsrFee')))
    charges.push(...charges.map((charge) => ({ ...charge, detail: WAIVED })));
  booking.payments[0]!.amount += totalsOf(booking).balance;
}
