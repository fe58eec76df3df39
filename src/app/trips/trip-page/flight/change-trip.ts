/*
 * Takes a traveller from the trip's page into the change of flights. A call is dropped while there
 * is no trip or the page is loading; otherwise the login question comes first, and its answer
 * starts the lazily loaded service with the trip that was shown when the question was asked. A
 * failed import and a failed start end in the same error handler.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { defer, finalize, switchMap, takeUntil } from 'rxjs';
import { ErrorService } from '../../../platform/errors/error-service';
import { lazily } from '../../../platform/loading/lazily';
import { failureMessage } from '../../../platform/notifications/failure-message';
import type { LoadedTrip } from '../../trip/trip-service';
import { ManageTripService } from '../manage-trip-service';
import { CHANGE, LoginFirst } from './login-first';

/** Starts a flight change from the trip's page. */
@Injectable()
export class ChangeTrip {
  private readonly manage = inject(ManageTripService);
  private readonly login = inject(LoginFirst);
  private readonly refusal = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly injector = inject(Injector);

  adjustJourney() {
    const trip = this.manage.trip();
    if (!trip || this.manage.loading()) return;
    this.login.ask(CHANGE, trip.selfServableInfo.unknown).subscribe(() => this.begin(trip));
  }

  private begin(trip: LoadedTrip) {
    this.manage.loading.set(true);
    this.refusal.close();
    // Once left$ emits, the wait for the import ends. takeUntil stands before switchMap, so a
    // change that has already begun still runs to its end.
    defer(() => lazily(() => import('../../change-flights/adjust-journey-service')))
      .pipe(
        takeUntil(this.manage.left$),
        switchMap(({ AdjustJourneyService }) => {
          const { bookingKey } = trip.booking;
          // Thrown inside switchMap, this arrives in the error handler below, and finalize still
          // resets loading.
          if (!bookingKey) throw new Error('Booking is missing bookingKey!');
          return this.injector.get(AdjustJourneyService).beginAdjustJourney(trip.retrieveBookingRequest, bookingKey);
        }),
        finalize(() => this.manage.loading.set(false)),
      )
      .subscribe({
        error: (failure: unknown) => {
          this.errors.processError(failure);
          this.refusal.tell('Could not edit booking at this time', { failure });
        },
      });
  }
}
