import { scheduleOf } from './booking';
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
import { DAY, MINUTE } from './time';
import { totalsOf } from './totals';

/** Who takes the phone on board, and what is odd about the flight. */
export type Boarding = { recordLocator: string } & Partial<Omit<Place, 'leg'>>;

/** All that one airline knows: what stands fixed, and what travellers have done. */
export class World {
  private readonly kept = new Bookings();
  private demoTripsSince = 0;
  readonly members = new Members(demoMembers());
  readonly identity = new Identity();
  readonly flags = new Flags();
  readonly sessions = new Sessions();
  readonly onBoard = new OnBoard();

  get bookings() {
    // A sandbox that runs for days begins the demo trips anew; whoever moves its clock wants to see them go on.
    const isTime = clock.now() > this.demoTripsSince + DAY && !(this.demoTripsSince && clock.isMoved());
    if (isTime) this.beginDemoTrips();
    return this.kept;
  }

  /** Each demo trip stands again as it did at first, whatever travellers have made of it. */
  beginDemoTrips() {
    this.demoTripsSince = clock.now();
    for (const booking of demoBookings(this.members.list)) this.kept.keep(booking);
  }

  /** Books one of the demo trips once more as it stood at first, for somebody without an account and under a code of its own. */
  copyTrip(locator: string, firstName: string, lastName: string) {
    const trip = demoBookings(this.members.list).find((booking) => booking.locator === locator);
    if (!trip) throw new Error(`No demo trip "${locator}"`);
    const copy = { ...trip, locator: undefined, contacts: trip.contacts.map((contact) => ({ ...contact, customerNumber: null })) };
    copy.guests.forEach((guest, i) => {
      const name = { first: guest.name?.first ?? null, middle: null, last: lastName };
      Object.assign(guest, { customerNumber: null, program: null, name: i ? name : { ...name, first: firstName } });
    });
    this.bookings.keep(copy);
    return { recordLocator: copy.locator };
  }

  /** Seats the phone in the next plane of a trip, which is on its way whatever the clock says; false for a trip that has none. */
  board({ recordLocator, minutesFlown, ...oddities }: Boarding) {
    const segments = this.bookings.find(recordLocator)?.journeys.flatMap((journey) => scheduleOf(journey).segments);
    const leg = segments?.flatMap(({ legs }) => legs).find(({ arrival }) => arrival > clock.now());
    const flown = leg && leg.departure < clock.now() ? Math.floor((clock.now() - leg.departure) / MINUTE) : 40;
    if (leg) this.onBoard.board({ leg, minutesFlown: minutesFlown ?? flown, ...oddities });
    return !!leg;
  }

  /** What is booked and what was taken for it, in cents, for whoever compares it with what a traveller reads. */
  sales() {
    return this.bookings.all.map((booking) => {
      const { total, balance } = totalsOf(booking);
      const flights = booking.journeys.map((journey) => {
        const { from, to, date } = scheduleOf(journey);
        return { key: journey.key, from, to, date, isCheckedIn: journey.stays.every(({ lift }) => !!lift) };
      });
      return {
        locator: booking.locator,
        guests: booking.guests.map(({ name }) => `${name?.first} ${name?.last}`),
        price: total,
        taken: total - balance,
        payments: booking.payments.map(({ amount }) => amount),
        flights,
        requests: booking.journeys.flatMap(({ stays }) => stays.flatMap(({ services }) => services.map(({ code }) => code))).sort(),
      };
    });
  }

  /** The people one may sign in as, with their trips, for the greeting of `npm start`. */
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
