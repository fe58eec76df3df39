import { inject, Injectable, signal } from '@angular/core';
import type { Subscription } from 'rxjs';
import { interval, map, startWith, takeWhile } from 'rxjs';
import { StoreService } from '../state/store-service';
import { TimerService, TimerType } from './timer-service';

/** For how long a booking is held once its traveller is paying. */
const MINUTES_TO_PAY = 15;
const LAST_SECONDS = 10;

const twoDigits = (count: number) => String(count).padStart(2, '0');

/** Shows a traveller who is paying how long the booking is still held. */
@Injectable({ providedIn: 'root' })
export class PaymentTimerService {
  private readonly timers = inject(TimerService);
  private readonly store = inject(StoreService);

  private readonly text = signal('');
  /** Minutes and seconds, as "14:59"; empty before the first countdown. */
  readonly timeRemaining = this.text.asReadonly();
  private readonly sessionPrettyMuchExpired = signal(false);
  readonly isSessionExpiring = this.sessionPrettyMuchExpired.asReadonly();
  private readonly fareSoldOut = signal(false);
  /** The airline sold the last seat at this fare to somebody else while the traveller was paying. */
  readonly isFareSoldOut = this.fareSoldOut.asReadonly();

  private countdown?: Subscription;

  constructor() {
    // Both were true of the booking that is gone, and would let the next one go without a question.
    this.store.bookingReset$.subscribe(() => {
      this.setFareSoldOut(false);
      this.stopTimer();
    });
  }

  /** Leaves the traveller so many minutes at most. */
  initializeTimer(minutes = MINUTES_TO_PAY) {
    this.timers.initTimer(TimerType.BookingTimer, minutes, 'minutes');
    this.startCountdownTimer();
  }

  /** Gives the traveller so many minutes from now on. */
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
        // By the clock: in the background the ticks come late.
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

  /** Whether the booking is as good as lost, so that nobody need be asked before it is discarded. One that is being paid for is not. */
  canDeactivate(): boolean {
    return !this.store.commitUnderWay.value && (this.fareSoldOut() || this.sessionPrettyMuchExpired());
  }

  /** Called by a payment page that goes. The next one counts down again. */
  destroy() {
    this.stopTimer();
  }

  private show(seconds: number) {
    this.sessionPrettyMuchExpired.set(seconds <= LAST_SECONDS);
    this.text.set(`${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`);
  }
}
