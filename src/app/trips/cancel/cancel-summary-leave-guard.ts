import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { catchError, of } from 'rxjs';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { wayOutOf } from '../../core/navigation/flow';
import { MobileCancelRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { CancelService } from './cancel-service';
import type { CancelSummaryPage } from './cancel-summary-page';

/** Restores all flights when the traveller goes back to the selection. If that fails, leads to the trip, which shows the actual state. */
export const cancelSummaryLeaveGuard: CanDeactivateFn<CancelSummaryPage> = (page, _route, { url }, target) => {
  const [store, router, resets, message] = [inject(StoreService), inject(Router), inject(BookingResetService), failureMessage()];
  if (store.commitUnderWay.value) return false;
  if (!target.url.startsWith(MobileCancelRoutes.SelectFlights)) return true;
  // The cancellation may be about to be sent. Only the way back is closed, because the same write opens the success page.
  if (page.writes.isBusy()) return false;
  const trip = wayOutOf(url, store.snapshot().booking);
  return inject(CancelService)
    .resetAndRetrieveBooking()
    .pipe(
      catchError((failure: unknown) => {
        resets.forget();
        message.tell('Could not load booking at this time.', { failure });
        return of(router.parseUrl(trip));
      }),
    );
};
