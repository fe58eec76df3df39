import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, merge, of, switchMap, take, takeUntil } from 'rxjs';
import { SessionRecoveryService } from '../../../core/session/session-recovery-service';
import { TimerService, TimerType } from '../../../core/session/timer-service';

/** Keeps the flights in the airline's session while the traveller looks at hotels, which sends the airline no requests. */
@Injectable({ providedIn: 'root' })
export class HotelSession {
  private readonly recovery = inject(SessionRecoveryService);
  private readonly timers = inject(TimerService);

  /** Extends the session at once and again two minutes later, unless the traveller leaves or the time to buy runs out first. */
  manageNavSession(): Observable<unknown> {
    return defer(() => merge(of(null), this.timers.initTimer(TimerType.HotelSessionTimer, 2, 'minutes').pipe(take(1)))).pipe(
      switchMap(() => this.refreshNavSession()),
      takeUntil(this.timers.getTimer(TimerType.BookingTimer)),
      finalize(() => this.timers.clearTimer(TimerType.HotelSessionTimer)),
    );
  }

  /** If the session is over, its next request reports that. */
  private refreshNavSession() {
    return this.recovery.refreshSession().pipe(catchError(() => EMPTY));
  }
}
