import type { Signal } from '@angular/core';
import { computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, debounceTime, forkJoin, map, of, retry, startWith, switchMap } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { PaymentService } from '../purchase/payment-service';
import type { TripTotalPointsEarned } from '../trip-total/trip-total-data';

/** Waits until a burst of edits is over, so that it leads to a single request. */
const PAUSE_MILLIS = 1000;

/** The points that a card holder earns with this payment; undefined while they are being estimated, and null if that fails. */
export function pointsEarned(): Signal<number | null | undefined> {
  const estimates = inject(MonetaryCardholderService);
  return followPurchase((booking, points) => estimates.getTotalAccrualEstimate(booking, points), 0);
}

/** The same, with a breakdown of what earns them. Only estimated while `isShown` is true. */
export function pointsEarnedInParts(isShown: Signal<boolean>): Signal<TripTotalPointsEarned | null | undefined> {
  const estimates = inject(MonetaryCardholderService);
  const estimate = (booking: Booking, points: number) =>
    forkJoin({
      totalPoints: estimates.getTotalAccrualEstimate(booking, points),
      breakdown: estimates
        .getAccrualBreakdownEstimate(booking, points)
        .pipe(map((lines) => lines.map(({ categoryName, points: earned }) => ({ label: categoryName, points: earned })))),
    });
  return followPurchase(estimate, null, isShown);
}

/** Asks for a new estimate whenever the amount that a card holder pays has changed. */
function followPurchase<T>(
  estimate: (booking: Booking, points: number) => Observable<T>,
  nothing: T,
  isWanted = signal(true).asReadonly(),
) {
  const payment = inject(PaymentService);
  const isCardHolder = toSignal(inject(StoreService).isCardHolder$, { requireSync: true });
  const paid = computed(() =>
    isWanted() && isCardHolder() && payment.totalDue() > 0
      ? { booking: payment.booking(), points: payment.appliedPointsMonetized() }
      : null,
  );
  const estimate$ = toObservable(paid).pipe(
    debounceTime(PAUSE_MILLIS),
    switchMap((purchase) => {
      if (!purchase?.booking) return of(nothing);
      return estimate(purchase.booking, purchase.points).pipe(
        retry(1),
        catchError(() => of(null)),
        startWith(undefined),
      );
    }),
  );
  return toSignal(estimate$);
}
