import { inject, Injectable, Injector } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { Observable } from 'rxjs';
import { defer, switchMap } from 'rxjs';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { TokenRecord } from '../model/account';
import type { StationInformationMap } from '../model/resources';
import { StoreService } from '../state/store-service';
import { MARGIN, MINUTES_TO_BUY, WARNING } from './clocks';
import { isCopiedTab } from './copied-tab';
import { LOAD_STORED_BOOKING } from './load-stored-booking';
import { SessionEnd, SessionLife } from './session-life';
import { SessionRecoveryService } from './session-recovery-service';
import { PASSED, TimerService, TimerType } from './timer-service';

interface SessionData {
  tokenData: TokenRecord;
  /** Epoch milliseconds. */
  expiry: number;
}

const SESSION = 'tavroSession';
const HAS_BOOKING = 'hasBookingInState';
const RECORD_LOCATOR = 'recordLocatorInState';
const NO_SESSION: SessionData = { tokenData: { token: '', expires: '' }, expiry: 0 };

/** Keeps the reservation system's session through reloads and in the background, and announces its end. */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly injector = inject(Injector);
  private readonly loadStoredBooking = inject(LOAD_STORED_BOOKING);
  private readonly sessionRecoveryService = inject(SessionRecoveryService);
  private readonly timers = inject(TimerService);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly life = inject(SessionLife);
  private readonly kvqConfig = inject(KVQ_CONFIG);
  private timeouts: ReturnType<typeof setTimeout>[] = [];
  private isAway = false;
  private ownSession?: Promise<void>;
  /** The current booking's record locator. Undefined without a booking, null if the booking has none yet. */
  private recordLocator?: string | null;

  constructor() {
    this.store.token$.subscribe((tokenData) => {
      this.sessionData = { tokenData, expiry: new Date(tokenData.expires).getTime() - MARGIN };
      this.count();
    });
    this.store.tokenExpired$.subscribe(() => this.clearSessionData());
    this.store.bookingNullable$.subscribe((booking) => {
      const recordLocator = booking ? (booking.recordLocator ?? null) : undefined;
      if (this.recordLocator === recordLocator) return;
      this.recordLocator = recordLocator;
      writeSession(RECORD_LOCATOR, recordLocator ?? null);
      if (booking) this.beginPurchase();
      else this.endPurchase();
    });
    this.store.bookingReset$.subscribe(() => this.endPurchase());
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

  /** The record locator of the session's booking, which is known even before that has been read after a reload. Null if it has none. */
  get recordLocatorInState(): string | null {
    return readSession<string>(RECORD_LOCATOR);
  }

  get currentNavToken() {
    return this.sessionData.tokenData.token;
  }

  get isTokenExpired() {
    // During a commit the session lasts until the server ends it, because a new one would have no booking to commit.
    const margin = this.store.commitUnderWay.value ? MARGIN : 0;
    const expired = this.sessionData.expiry + margin <= Date.now();
    if (expired) this.store.tokenUpgradedSubject.next(false);
    return expired;
  }

  /** Gives a copied tab its own session. Otherwise it would share the other tab's session and sell into its trip. */
  leaveCopiedSession(): Promise<void> {
    this.ownSession ??= isCopiedTab().then((isCopied) => {
      if (!isCopied) return;
      this.clearSessionData();
      this.storage.removeAfter('copied tab');
      this.timers.clearAll();
    });
    return this.ownSession;
  }

  canRestoreSession() {
    if (this.sessionData.expiry > Date.now()) return true;
    // Also works after a reload, when only the countdown shows that there was a trip.
    if (this.life.hasTrip) this.life.end(SessionEnd.TimeOver);
    this.clearSessionData();
    // After a reload, old countdowns would announce the end of a cart that no longer exists.
    this.timers.clearAll();
    return false;
  }

  /** Restores the stored session, with its booking if it has one. */
  restoreSession(): Observable<unknown> {
    this.store.tokenSubject.next(this.sessionData.tokenData);
    return this.hasBookingInState ? this.getBookingAndBundleData() : this.sessionRecoveryService.refreshSession();
  }

  getBookingAndBundleData(): Observable<StationInformationMap | null> {
    return defer(this.loadStoredBooking).pipe(switchMap((storedBooking) => this.injector.get(storedBooking).read()));
  }

  clearSessionData() {
    this.storage.removeAfter('session end');
    // Only the session's own entry. The next commit sends the one on the device.
    removeSession(StorageKey.ExternalReferral);
  }

  /** Stops counting when the app goes to the background. */
  clearTimeouts() {
    this.isAway = true;
    this.count();
  }

  /** Continues to count when the app returns. Announces at once what expired in the meantime. */
  resetTimeouts() {
    this.isAway = false;
    this.count();
  }

  private beginPurchase() {
    this.hasBookingInState = true;
    this.timers.initTimer(TimerType.BookingTimer, MINUTES_TO_BUY, 'minutes');
  }

  private endPurchase() {
    this.recordLocator = undefined;
    this.hasBookingInState = false;
    this.timers.clearTimer(TimerType.BookingTimer);
  }

  /** Schedules the warning and the end of the session. */
  private count() {
    this.timeouts.splice(0).forEach(clearTimeout);
    if (this.isAway && !this.keepsTripWhileAway) return;
    const warning = this.kvqConfig.warnBeforeExpirationMilliseconds || WARNING;
    const remaining = this.sessionData.expiry - Date.now();
    if (remaining > 0) this.after(remaining - warning, () => this.store.tokenWillExpireSubject.next(warning));
    this.after(remaining, () => this.life.end(SessionEnd.TimeOver));
  }

  /** In a browser, travellers who look something up in another tab keep their trip while it can be bought. A phone suspends the app. */
  private get keepsTripWhileAway() {
    return !Capacitor.isNativePlatform() && this.timers.getTimeRemaining(TimerType.BookingTimer) > PASSED;
  }

  private after(delay: number, announce: () => void) {
    if (delay > 0) this.timeouts.push(setTimeout(announce, delay));
    else announce();
  }
}
