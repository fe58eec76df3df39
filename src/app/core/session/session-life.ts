import { inject, Injectable } from '@angular/core';
import { skip, Subject } from 'rxjs';
import type { TokenRecord } from '../model/account';
import { StoreService } from '../state/store-service';
import { TimerService, TimerType } from './timer-service';

/** Why the app gives a session up, or why somebody no longer owns it. */
export enum SessionEnd {
  /** Its time is over. */
  TimeOver = 'time over',
  /** The time to buy the trip in it is over. */
  CartOver = 'cart over',
  /** The reservation system doesn't know it any more. */
  Refused = 'refused',
  /** The traveller has signed out, or the identity provider has ended the login. */
  SignedOut = 'signed out',
  /** A login came to nothing. The session never became the traveller's own: it goes on, with the trip in it. */
  LoginFailed = 'login failed',
}

export interface EndedSession {
  reason: SessionEnd;
  /** Whether a trip was in hand that nobody has bought: only then is there something to tell. */
  hadTrip: boolean;
}

/**
 * Knows which session of the reservation system is in hand, and ends it: once, whoever finds out first. Who asks the airline for
 * something notes the session's number, and takes the answer for good only while that session is still in hand.
 */
@Injectable({ providedIn: 'root' })
export class SessionLife {
  private readonly store = inject(StoreService);
  private readonly timers = inject(TimerService);

  private readonly endedSubject = new Subject<EndedSession>();
  readonly ended$ = this.endedSubject.asObservable();

  private current = 0;
  private lastEnded?: number;
  /** Found out while the traveller was being charged: dealt with only if that fails. */
  private owed?: { reason: SessionEnd; number: number };
  /** Whether the trip in hand is bought. */
  private isBought = false;

  constructor() {
    const { bookingNullable$, bookingCommitted$, commitUnderWay } = this.store;
    bookingNullable$.subscribe((booking) => (this.isBought &&= !!booking));
    bookingCommitted$.subscribe((isCommitted) => (this.isBought = isCommitted));
    commitUnderWay.pipe(skip(1)).subscribe((isUnderWay) => (isUnderWay ? (this.isBought = false) : this.settle()));
  }

  get number() {
    return this.current;
  }

  isInHand(number: number) {
    return number === this.current && number !== this.lastEnded;
  }

  /** Whether a trip would be lost with the session. */
  get hasTrip() {
    return !this.isBought && (this.store.inProtectedFlow || this.timers.timerExists(TimerType.BookingTimer));
  }

  /** Takes a new session up. The last one's answers don't count any more. */
  begin(token: TokenRecord) {
    this.current += 1;
    this.store.tokenSubject.next(token);
  }

  end(reason: SessionEnd) {
    // Nothing is left to expire once the commit has gone through.
    if (this.store.commitUnderWay.value && reason !== SessionEnd.LoginFailed) {
      this.owed ??= { reason, number: this.current };
      return;
    }
    this.store.tokenUpgradedSubject.next(false);
    if (reason === SessionEnd.LoginFailed || this.lastEnded === this.current) return;
    this.lastEnded = this.current;
    const { hasTrip: hadTrip } = this;
    this.store.tokenExpiredSubject.next();
    this.endedSubject.next({ reason, hadTrip });
  }

  private settle() {
    const { owed } = this;
    this.owed = undefined;
    if (owed && !this.isBought && this.isInHand(owed.number)) this.end(owed.reason);
    if (this.isBought) this.timers.clearTimer(TimerType.BookingTimer);
  }
}
