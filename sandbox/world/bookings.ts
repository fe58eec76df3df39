import type { Booking } from './booking';
import { clock } from './clock';
import type { Member } from './members';
import { creditedMember, settleWithMembers } from './payments';
import { followBooking, settle } from './rental-cars';
import type { Session } from './sessions';
import type { CommitEnding } from './special-cases';
import { commitEndings } from './special-cases';
import { totalsOf } from './totals';

interface Commit extends Omit<CommitEnding, 'what'> {
  locator: string | undefined;
}

const usualEnding: Omit<CommitEnding, 'what'> = { polls: 1, status: 'success' };

const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ';

/** The airline's committed bookings, and the commits that made them. */
export class Bookings {
  private readonly byLocator = new Map<string, Booking>();
  /** Those that were committed more than once, as they were before the last commit. */
  private readonly before = new Map<string, Booking>();
  private readonly commits = new Map<string, Commit>();
  private isBehind = false;

  constructor(private readonly members: readonly Member[] = []) {}

  get all(): Booking[] {
    return [...this.byLocator.values()];
  }

  /** The committed booking. Callers copy it before they change it. */
  find(locator = ''): Booking | undefined {
    const key = locator.trim().toUpperCase();
    return (this.isBehind && this.before.get(key)) || this.byLocator.get(key);
  }

  /** Runs `answer` as if the last commit of each booking hadn't reached the records yet. */
  whileBehind<T>(answer: () => T): T {
    this.isBehind = true;
    try {
      return answer();
    } finally {
      this.isBehind = false;
    }
  }

  findByPartnersCode(code: string): Booking | undefined {
    return this.all.find(({ partnerLocator }) => partnerLocator === code.trim().toUpperCase());
  }

  findFor(locator: string, lastName = ''): Booking | undefined {
    const name = lastName.trim().toLowerCase();
    const booking = this.find(locator);
    return booking?.guests.some((guest) => guest.name?.last?.toLowerCase() === name) ? booking : undefined;
  }

  /** Whether somebody else has committed the booking since this session loaded it. */
  isOutdated({ locator, version }: Booking) {
    return !!locator && this.find(locator)?.version !== version;
  }

  /** Commits a session's booking under a key, and only once for each key. */
  commit({ booking, member, order }: Session, key: string) {
    if (!booking || this.commits.has(key)) return;
    const lastName = booking.guests[0]?.name?.last?.toLowerCase() ?? '';
    const ending = commitEndings[lastName] ?? usualEnding;
    if (ending.status === 'success') {
      if (ending.takes && !this.hasOpenBalance(booking)) {
        for (const payment of booking.payments.filter(({ pending, amount }) => pending && amount > 0))
          payment.amount = Math.round(payment.amount * ending.takes);
      }
      this.keep(booking, member);
      if (order) followBooking(order, booking.rentals);
    } else {
      // A refused commit takes no payment.
      booking.payments = booking.payments.filter(({ pending }) => !pending);
    }
    this.commits.set(key, { ...ending, locator: booking.locator });
  }

  private hasOpenBalance({ locator }: Booking) {
    const committed = this.find(locator);
    return !!committed && totalsOf(committed).balance > 0;
  }

  /** The status of a commit. Each call brings the commit closer to its end. */
  statusOf(key: string): { status: string; details: string } | { refusal: string } {
    const commit = this.commits.get(key);
    if (!commit) return { status: 'processing', details: '' };
    const refusal = commit.firstRefusal;
    if (refusal) {
      delete commit.firstRefusal;
      return { refusal };
    }
    if (commit.polls > 0) {
      commit.polls -= 1;
      return { status: 'processing', details: '' };
    }
    return { status: commit.status, details: commit.details ?? JSON.stringify({ recordLocator: commit.locator }) };
  }

  /** Saves a booking as committed, with payments by this member. The session keeps its own copy. */
  keep(booking: Booking, payer?: Member) {
    booking.locator ??= this.newLocator();
    const credited = creditedMember(booking);
    const member = this.members.find(({ customerNumber }) => customerNumber === credited);
    settleWithMembers(booking, payer, member);
    booking.key ??= Buffer.from(booking.locator).toString('hex');
    booking.bookedAt ??= clock.iso();
    booking.version += 1;
    settle(booking.rentals);
    for (const payment of booking.payments) delete payment.pending;
    for (const journey of booking.journeys) delete journey.moved;
    const before = this.byLocator.get(booking.locator);
    if (before) this.before.set(booking.locator, before);
    this.byLocator.set(booking.locator, structuredClone(booking));
  }

  private newLocator(): string {
    const letters = Array.from({ length: 6 }, () => LETTERS[Math.floor(Math.random() * LETTERS.length)]);
    const locator = letters.join('');
    return this.byLocator.has(locator) ? this.newLocator() : locator;
  }
}
