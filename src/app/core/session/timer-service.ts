import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';

/** The countdowns. The value is also the key under which a countdown's end is stored. */
export enum TimerType {
  BookingTimer = 'bookingExpiration',
  SessionExtensionTimer = 'sessionExtensionTimer',
  HotelSessionTimer = 'hotelSessionTimer',
}

const UNITS = { minutes: 60_000, milliseconds: 1 };
/** How many minutes before its end a countdown gives notice. */
const NOTICES = [5, 2, 1];
/** The remaining milliseconds of a countdown that ended while the app wasn't counting. */
export const PASSED = 10;
const TYPES = Object.values(TimerType);

/** Runs countdowns and stores the time at which they end, so that neither a reload nor the background extends them. */
@Injectable({ providedIn: 'root' })
export class TimerService {
  private readonly expired = new Map(TYPES.map((type) => [type, new Subject<void>()]));
  private readonly notices = new Map(TYPES.map((type) => [type, new Subject<number>()]));
  private readonly running = new Map<TimerType, ReturnType<typeof setTimeout>[]>();

  /** Emits each time the countdown runs out. */
  getTimer(type: TimerType): Observable<void> {
    return this.expired.get(type)!.asObservable();
  }

  /** Emits the number of minutes when 5, 2 and 1 are left. */
  getMinutesLeft(type: TimerType): Observable<number> {
    return this.notices.get(type)!.asObservable();
  }

  /** Starts a countdown. A stored one with less time left continues instead, unless `force` restarts it. */
  initTimer(type: TimerType, amount: number, unit: keyof typeof UNITS, force = false): Observable<void> {
    this.pauseTimer(type);
    const remaining = this.restoreTimer(type);
    if (force || remaining === null || amount * UNITS[unit] < remaining) this.setTimer(type, amount, unit);
    return this.getTimer(type);
  }

  setTimer(type: TimerType, amount: number, unit: keyof typeof UNITS) {
    const delay = amount * UNITS[unit];
    this.clearTimer(type);
    this.saveTimer(type, Date.now() + delay);
    const expire = () => {
      // Clears the countdown before it announces the end, so that no listener still sees it.
      this.clearTimer(type);
      this.expired.get(type)!.next();
    };
    const notices = NOTICES.filter((minutes) => minutes * UNITS.minutes < delay).map((minutes) =>
      setTimeout(() => this.notices.get(type)!.next(minutes), delay - minutes * UNITS.minutes),
    );
    this.running.set(type, [...notices, setTimeout(expire, delay)]);
  }

  saveTimer(type: TimerType, expiry: number) {
    writeSession(type, { expiry });
    return expiry;
  }

  timerExists(type: TimerType) {
    return this.getTimeRemaining(type) !== -1;
  }

  /** In milliseconds. -1 without a countdown, `PASSED` after its end. */
  getTimeRemaining(type: TimerType) {
    const stored = readSession<{ expiry: number }>(type);
    if (!stored) return -1;
    const remaining = stored.expiry - Date.now();
    return remaining > 0 ? remaining : PASSED;
  }

  /** Stops counting but keeps the end. */
  pauseTimer(type: TimerType) {
    this.running.get(type)?.forEach(clearTimeout);
    this.running.delete(type);
  }

  clearTimer(type: TimerType) {
    this.pauseTimer(type);
    removeSession(type);
  }

  /** Continues to count towards the stored end, and returns the remaining milliseconds. */
  restoreTimer(type: TimerType) {
    const remaining = this.getTimeRemaining(type);
    if (remaining <= 0) return null;
    this.setTimer(type, remaining, 'milliseconds');
    return remaining;
  }

  pauseTimers() {
    TYPES.forEach((type) => this.pauseTimer(type));
  }

  restoreTimers() {
    TYPES.forEach((type) => this.restoreTimer(type));
  }

  clearAll() {
    TYPES.forEach((type) => this.clearTimer(type));
  }
}
