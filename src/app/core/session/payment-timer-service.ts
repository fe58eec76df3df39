import { inject, Injectable, signal } from '@angular/core';
import type { Subscription } from 'rxjs';
import { interval, map, startWith, takeWhile } from 'rxjs';
import { StoreService } from '../state/store-service';
import { TimerService, TimerType } from './timer-service';

/** How long a booking is held once the traveller starts to pay. */
export const MINUTES_TO_PAY = 15;
const LAST_SECONDS = 10;

const twoDigits = (count: number) => String(count).padStart(2, '0');

/** Shows the traveller how long the booking is still held while they pay. */
@Injectable({ providedIn: 'root' })
export class PaymentTimerService {
  private readonly timers = inject(TimerService);
  private readonly store = inject(StoreService);

  private readonly text = signal('');
  /** Minutes and seconds, such as "14:59". Empty before the first countdown. */
  readonly timeRemaining = this.text.asReadonly();
  private readonly sessionPrettyMuchExpired = signal(false);
  readonly isSessionExpiring = this.sessionPrettyMuchExpired.asReadonly();
  private readonly fareSoldOut = signal(false);
  /** The airline sold the last seat at this fare to somebody else while the traveller was paying. */
  readonly isFareSoldOut = this.fareSoldOut.asReadonly();

  private countdown?: Subscription;

  constructor() {
    // The flag and the countdown belong to the discarded booking. They would let the traveller leave the next one without being asked.
    this.store.bookingReset$.subscribe(() => {
      this.setFareSoldOut(false);
      this.stopTimer();
    });
  }

  /** Whether a payment page shows the countdown now. */
  get isCounting() {
    return !!this.countdown && !this.countdown.closed;
  }

  /** Limits the traveller's remaining time to this many minutes. */
  initializeTimer(minutes = MINUTES_TO_PAY) {
    this.timers.initTimer(TimerType.BookingTimer, minutes, 'minutes');
    this.startCountdownTimer();
  }

  /** Gives the traveller this many minutes from now on. */
  restartTimer(minutes = MINUTES_TO_PAY) {
    this.timers.initTimer(TimerType.BookingTimer, minutes, 'minutes', true);
    this.startCountdownTimer();
  }

  startCountdownTimer() {
    const seconds = Math.floor(this.timers.getTimeRemaining(TimerType.BookingTimer) / 1000);
    if (seconds < 1) return;
    const start = Date.now();
    this.countdown?.unsubscribe();
    this.countdown = interval(1000)
      .pipe(
        startWith(0),
        // Uses the clock, because the ticks are late in the background.
        map(() => Math.max(seconds - 1 - Math.round((Date.now() - start) / 1000), 0)),
        takeWhile((left) => left > 0, true),
      )
      .subscribe((left) => this.show(left));
  }

  stopTimer() {
    this.sessionPrettyMuchExpired.set(false);
    this.countdown?.unsubscribe();
  }

  setFareSoldOut(isSoldOut: boolean) {
    this.fareSoldOut.set(isSoldOut);
  }

  /** Whether the booking is as good as lost, so that the traveller can discard it without being asked. False while it is being paid for. */
  canDeactivate(): boolean {
    return !this.store.commitUnderWay.value && (this.fareSoldOut() || this.sessionPrettyMuchExpired());
  }

  /** Called when a payment page is left. The next one starts its own countdown. */
  destroy() {
    this.stopTimer();
  }

  private show(seconds: number) {
    this.sessionPrettyMuchExpired.set(seconds <= LAST_SECONDS);
    this.text.set(`${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`);
  }
}
