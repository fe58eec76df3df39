import type { Booking } from './booking';
import { clock } from './clock';
import type { Member } from './members';
import type { Offer, Order } from './rental-cars';

/** A session of the reservation system. It has at most one booking, either new or loaded. */
export interface Session {
  token: string;
  /** ISO time. */
  expires: string;
  /** Set once the traveller has signed in. */
  member?: Member;
  booking?: Booking;
  /** The order of rental cars, which stays after a purchase. */
  order?: Order;
  /** The car that was quoted last, with the key that it will have in the order. */
  quotedRental?: Offer & { key: string };
}

/** All sessions by their tokens. The gateway and the reservation system share them. */
export class Sessions {
  private readonly byToken = new Map<string, Session>();

  start(): Session {
    const session = { token: crypto.randomUUID().replaceAll('-', ''), expires: Sessions.nextExpiry() };
    this.byToken.set(session.token, session);
    return session;
  }

  /** Finds a session that hasn't expired, and extends it. */
  find(token: string | undefined): Session | undefined {
    const session = this.byToken.get(token ?? '');
    if (!session || new Date(session.expires) < clock.date()) return undefined;
    session.expires = Sessions.nextExpiry();
    return session;
  }

  /** The bookings in sessions that haven't expired. */
  get bookings(): Booking[] {
    const now = clock.date();
    return [...this.byToken.values()].flatMap(({ expires, booking }) => (booking && new Date(expires) > now ? [booking] : []));
  }

  static nextExpiry = () => new Date(clock.now() + 20 * 60_000).toISOString();
}
