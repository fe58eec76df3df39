import type { Booking } from './booking';
import { clock } from './clock';
import type { Member } from './members';
import type { Offer, Order } from './rental-cars';

/** A shopping session of the reservation system: at most one booking, in the making or taken up again. */
export interface Session {
  token: string;
  /** ISO time. */
  expires: string;
  /** Set once the traveller has signed in. */
  member?: Member;
  booking?: Booking;
  /** Rental cars beside the booking; it outlives a purchase. */
  order?: Order;
  /** The car quoted last, under the key that it takes in the order. */
  quotedRental?: Offer & { key: string };
}

/** The sessions by their tokens. One serves the gateway and the reservation system. */
export class Sessions {
  private readonly byToken = new Map<string, Session>();

  start(): Session {
    const session = { token: crypto.randomUUID().replaceAll('-', ''), expires: Sessions.nextExpiry() };
    this.byToken.set(session.token, session);
    return session;
  }

  /** Finds a session that still lives; whoever uses it keeps it alive. */
  find(token: string | undefined): Session | undefined {
    const session = this.byToken.get(token ?? '');
    if (!session || new Date(session.expires) < clock.date()) return undefined;
    session.expires = Sessions.nextExpiry();
    return session;
  }

  /** The bookings in living sessions. */
  get bookings(): Booking[] {
    const now = clock.date();
    return [...this.byToken.values()].flatMap(({ expires, booking }) => (booking && new Date(expires) > now ? [booking] : []));
  }

  static nextExpiry = () => new Date(clock.now() + 20 * 60_000).toISOString();
}
