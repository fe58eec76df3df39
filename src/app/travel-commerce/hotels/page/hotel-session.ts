import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, merge, of, switchMap, take, takeUntil } from 'rxjs';
import { SessionRecoveryService } from '../../../core/session/session-recovery-service';
import { TimerService, TimerType } from '../../../core/session/timer-service';

/** Looking at hotels asks the airline nothing. This keeps the flights in its session meanwhile. */
@Injectable({ providedIn: 'root' })
export class HotelSession {
  private readonly recovery = inject(SessionRecoveryService);
  private readonly timers = inject(TimerService);

  /** Gives the session more time at once and two minutes later, unless it is left or the time to buy ends before. */
  manageNavSession(): Observable<unknown> {
    return defer(() => merge(of(null), this.timers.initTimer(TimerType.HotelSessionTimer, 2, 'minutes').pipe(take(1)))).pipe(
      switchMap(() => this.refreshNavSession()),
      takeUntil(this.timers.getTimer(TimerType.BookingTimer)),
      finalize(() => this.timers.clearTimer(TimerType.HotelSessionTimer)),
    );
  }

  /** The next request of the session tells if it is over. */
  private refreshNavSession() {
    return this.recovery.refreshSession().pipe(catchError(() => EMPTY));
  }
}
