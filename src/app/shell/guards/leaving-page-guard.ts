import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, switchMap, take, tap } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { lastSentCommit } from '../../core/booking/last-sent-commit';
import { NewTrip } from '../../core/booking/new-trip';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';
import { giveUpCars } from '../../travel-commerce/cars/give-up-cars';
import type { LeavingPageData } from './leaving-page-modal';

const loadQuestion = () => lazily(() => import('./leaving-page-modal'));

/** Asks whether to discard the open booking, if there is one. */
@Injectable({ providedIn: 'root' })
export class LeavingPageGuard {
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);
  private readonly reset = inject(BookingResetService);
  private readonly newTrip = inject(NewTrip);
  private readonly timer = inject(PaymentTimerService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);

  constructor() {
    // Load the question with the first booking, because it may be needed after the network has gone.
    this.store.booking$
      .pipe(
        take(1),
        switchMap(() => loadQuestion().catch(() => undefined)),
      )
      .subscribe();
  }

  /** `title` is the question's name in analytics. */
  canDeactivate(title: string): Observable<boolean> {
    const { url } = this.router;
    if (!this.session.canRestoreSession() || !this.store.bookingSubject.value || url.includes('/success')) return of(true);
    const onPayment = url.includes('/payment');
    const sent = lastSentCommit();
    const isOutcomeOpen = onPayment && !!sent && !sent.isLeftOpen;
    const data: LeavingPageData = { onPayment, isOutcomeOpen, clearBooking: () => this.clearBooking(true) };
    const asked$ = defer(loadQuestion).pipe(switchMap(({ askBeforeLeaving }) => askBeforeLeaving(this.injector, title, data)));
    if (!data.onPayment || !this.timer.canDeactivate()) return asked$;
    // There is nothing left to lose, so don't ask first. If discarding fails, the question lets the traveller try again.
    return this.clearBooking().pipe(
      map(() => true),
      catchError(() => asked$),
    );
  }

  /** Fails if the booking could not be discarded. With `endsTrip`, a new trip also loses what was entered for it. */
  private clearBooking(endsTrip = false): Observable<unknown> {
    const isNew = !this.store.bookingSubject.value?.recordLocator;
    return this.reset.resetBooking().pipe(
      tap(({ data, errors }) => {
        if (!data?.bookingReset) throw failureOf(errors?.[0] ?? { message: 'The booking was not discarded.' });
        this.store.bundleDataSubject.next(null);
        if (endsTrip && isNew) this.newTrip.end();
      }),
      // Wait for the booking: if it could not be discarded, it keeps its car.
      switchMap(() => giveUpCars(this.injector)),
    );
  }
}
