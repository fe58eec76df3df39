import { inject, Injectable, Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, switchMap } from 'rxjs';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { NavApiService } from '../api/nav-api-service';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { TokenRecord } from '../model/account';
import type { StationInformationMap } from '../model/resources';
import { StoreService } from '../state/store-service';
import { LOAD_STORED_BOOKING } from './load-stored-booking';
import { SessionRecoveryService } from './session-recovery-service';
import { TimerService, TimerType } from './timer-service';

interface SessionData {
  tokenData: TokenRecord;
  /** Epoch milliseconds. */
  expiry: number;
}

const SESSION = 'tavroSession';
const HAS_BOOKING = 'hasBookingInState';
const NO_SESSION: SessionData = { tokenData: { token: '', expires: '' }, expiry: 0 };

/** A session counts as over this long before the server ends it. */
const MARGIN = 120_000;

/** Keeps the reservation system's session over reloads and the background, and announces its end. */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly injector = inject(Injector);
  private readonly loadStoredBooking = inject(LOAD_STORED_BOOKING);
  private readonly sessionRecoveryService = inject(SessionRecoveryService);
  private readonly timers = inject(TimerService);
  private readonly store = inject(StoreService);
  private readonly kvqConfig = inject(KVQ_CONFIG);
  private timeouts: ReturnType<typeof setTimeout>[] = [];
  /** Of the booking last seen; undefined before the first, null while it has none. */
  private recordLocator?: string | null;

  constructor() {
    // The client of the reservation system writes its default into the settings that are read here.
    inject(NavApiService);
    this.store.token$.subscribe((tokenData) => {
      this.sessionData = { tokenData, expiry: new Date(tokenData.expires).getTime() - MARGIN };
      this.resetTimeouts();
    });
    this.store.tokenExpired$.subscribe(() => {
      // The commit under way needs its session; when it fails, the expiry is dealt with then.
      if (!this.store.commitUnderWay.value) this.clearSessionData();
    });
    this.store.booking$.subscribe(({ recordLocator = null }) => {
      if (this.recordLocator === recordLocator) return;
      this.recordLocator = recordLocator;
      this.hasBookingInState = true;
      this.timers.initTimer(TimerType.BookingTimer, 30, 'minutes');
    });
    this.store.bookingReset$.subscribe(() => {
      this.recordLocator = undefined;
      this.hasBookingInState = false;
      this.clearPassengerData();
      this.timers.clearTimer(TimerType.BookingTimer);
    });
  }

  get sessionData(): SessionData {
    return readSession<SessionData>(SESSION) ?? NO_SESSION;
  }
  set sessionData(data: SessionData) {
    writeSession(SESSION, data);
  }

  get hasBookingInState(): boolean {
    return readSession<boolean>(HAS_BOOKING) ?? false;
  }
  set hasBookingInState(hasBooking: boolean) {
    writeSession(HAS_BOOKING, hasBooking);
  }

  get currentNavToken() {
    return this.sessionData.tokenData.token;
  }

  get isTokenExpired() {
    // A commit keeps its session to the server's own end: in a new one there is no booking to commit.
    const margin = this.store.commitUnderWay.value ? MARGIN : 0;
    const expired = this.sessionData.expiry + margin <= Date.now();
    if (expired) this.store.tokenUpgradedSubject.next(false);
    return expired;
  }

  canRestoreSession() {
    if (this.sessionData.expiry > Date.now()) return true;
    this.clearSessionData();
    // Left standing after a reload, they would announce the end of a cart that is gone.
    this.timers.clearAll();
    return false;
  }

  /** Takes the stored session up again, with its booking if it has one. */
  restoreSession(): Observable<unknown> {
    this.store.tokenSubject.next(this.sessionData.tokenData);
    return this.hasBookingInState ? this.getBookingAndBundleData() : this.sessionRecoveryService.refreshSession();
  }

  getBookingAndBundleData(): Observable<StationInformationMap | null> {
    return defer(this.loadStoredBooking).pipe(switchMap((storedBooking) => this.injector.get(storedBooking).read()));
  }

  clearSessionData() {
    ['externalReferral', SESSION, HAS_BOOKING, 'travelAgentNumber'].forEach(removeSession);
  }

  clearPassengerData() {
    ['passengerForms', 'bookingContactForm', 'bookingPrimaryContact'].forEach(removeSession);
  }

  clearTimeouts() {
    this.timeouts.splice(0).forEach(clearTimeout);
  }

  /** Announces the end of the session in time. What fell due while the app was away is announced at once. */
  resetTimeouts() {
    this.clearTimeouts();
    const warning = this.kvqConfig.warnBeforeExpirationMilliseconds ?? 60_000;
    const remaining = this.sessionData.expiry - Date.now();
    if (remaining > 0) this.after(remaining - warning, () => this.store.tokenWillExpireSubject.next(warning));
    this.after(remaining, () => this.store.tokenExpiredSubject.next());
  }

  private after(delay: number, announce: () => void) {
    if (delay > 0) this.timeouts.push(setTimeout(announce, delay));
    else announce();
  }
}
