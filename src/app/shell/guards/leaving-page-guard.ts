import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, switchMap, take, tap } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';
import { giveUpCars } from '../../travel-commerce/cars/give-up-cars';
import type { LeavingPageData } from './leaving-page-modal';

const loadQuestion = () => lazily(() => import('./leaving-page-modal'));

/** Asks whether the open booking may be discarded, where there is one to lose. */
@Injectable({ providedIn: 'root' })
export class LeavingPageGuard {
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);
  private readonly reset = inject(BookingResetService);
  private readonly timer = inject(PaymentTimerService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);

  constructor() {
    // With the first booking comes the question about it, which may be due when the network has gone.
    this.store.booking$
      .pipe(
        take(1),
        switchMap(() => loadQuestion().catch(() => undefined)),
      )
      .subscribe();
  }

  /** `title` is the name under which analytics knows the question. */
  canDeactivate(title: string): Observable<boolean> {
    const { url } = this.router;
    if (!this.session.canRestoreSession() || !this.store.bookingSubject.value || url.includes('/success')) return of(true);
    const data: LeavingPageData = { onPayment: url.includes('/payment'), clearBooking: () => this.clearBooking() };
    const asked$ = defer(loadQuestion).pipe(switchMap(({ askBeforeLeaving }) => askBeforeLeaving(this.injector, title, data)));
    if (!data.onPayment || !this.timer.canDeactivate()) return asked$;
    // Nothing is left to lose. What could not be discarded can be tried again from the question.
    return this.clearBooking().pipe(
      map(() => true),
      catchError(() => asked$),
    );
  }

  /** Fails when the booking could not be discarded. */
  clearBooking(): Observable<unknown> {
    return this.reset.resetBooking().pipe(
      tap(({ data, errors }) => {
        if (!data?.bookingReset) throw failureOf(errors?.[0] ?? { message: 'The booking was not discarded.' });
        this.store.bundleDataSubject.next(null);
      }),
      // Not side by side: a booking that could not be discarded keeps its car.
      switchMap(() => giveUpCars(this.injector)),
    );
  }
}
