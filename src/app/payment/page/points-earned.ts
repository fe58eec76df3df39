import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, debounceTime, of, startWith, switchMap } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { PaymentService } from '../purchase/payment-service';

/** A burst of edits costs one question. */
const PAUSE_MILLIS = 1000;

/** The points that a card holder earns with what is paid; nothing while they are asked for. */
export function pointsEarned(): Signal<number | null | undefined> {
  const [payment, estimates] = [inject(PaymentService), inject(MonetaryCardholderService)];
  const isCardHolder = toSignal(inject(StoreService).isCardHolder$, { requireSync: true });
  const paid = computed(() => (isCardHolder() ? { booking: payment.booking(), points: payment.appliedPointsMonetized() } : null));
  const estimate$ = toObservable(computed(() => ({ ...paid(), isDue: payment.totalDue() > 0 }))).pipe(
    debounceTime(PAUSE_MILLIS),
    switchMap(({ booking, points, isDue }) => {
      if (!booking || !isDue) return of(0);
      return estimates.getTotalAccrualEstimate(booking, points).pipe(
        catchError(() => of(0)),
        startWith(undefined),
      );
    }),
  );
  return toSignal(estimate$);
}
