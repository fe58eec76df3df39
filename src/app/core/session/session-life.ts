import { inject, Injectable } from '@angular/core';
import { skip, Subject } from 'rxjs';
import type { TokenRecord } from '../model/account';
import { StoreService } from '../state/store-service';
import { TimerService, TimerType } from './timer-service';

/** Reasons why the app gives up a session, or why it no longer belongs to a traveller. */
export enum SessionEnd {
  /** The session has expired. */
  TimeOver = 'time over',
  /** The time to buy its trip has expired. */
  CartOver = 'cart over',
  /** The reservation system no longer knows the session. */
  Refused = 'refused',
  /** The traveller has signed out, or the identity provider has ended the login. */
  SignedOut = 'signed out',
  /** A login failed. The session never became the traveller's own, so it continues with its trip. */
  LoginFailed = 'login failed',
}

export interface EndedSession {
  reason: SessionEnd;
  /** Whether the session had a trip that wasn't bought. If not, the traveller doesn't need to know. */
  hadTrip: boolean;
}

/**
 * Knows the current session of the reservation system and ends it only once, whichever part of the app notices first. Code that sends a
 * request remembers the session's number, and accepts the answer only while that session is still current.
 */
@Injectable({ providedIn: 'root' })
export class SessionLife {
  private readonly store = inject(StoreService);
  private readonly timers = inject(TimerService);

  private readonly endedSubject = new Subject<EndedSession>();
  readonly ended$ = this.endedSubject.asObservable();

  private current = 0;
  private lastEnded?: number;
  /** An end that was noticed while the traveller was being charged. It only takes effect if the payment fails. */
  private owed?: { reason: SessionEnd; number: number };
  /** Whether the current trip has been bought. */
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

  /** Starts a new session. Answers to requests of the previous one no longer count. */
  begin(token: TokenRecord) {
    this.current += 1;
    this.store.tokenSubject.next(token);
  }

  end(reason: SessionEnd) {
    // Wait for the commit: once it has succeeded, there is nothing left to expire.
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
