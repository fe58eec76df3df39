/*
 * Checks that an estimate of points gets over one failed request and ends as null after a second
 * one.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { StoreService } from '../../core/state/store-service';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { PaymentService } from '../purchase/payment-service';
import { pointsEarned } from './points-earned';

it.each([
  [1, 2270],
  [2, null],
])('when the estimate fails %i time(s), the points are %s', async (failures, earned) => {
  vi.useFakeTimers();
  let asked = 0;
  // `defer` runs its function on every subscription, so the retry counts as another request and
  // can succeed.
  const estimate = defer(() => (asked++ < failures ? throwError(() => new Error('503')) : of(2270)));
  TestBed.configureTestingModule({
    providers: [
      { provide: MonetaryCardholderService, useValue: { getTotalAccrualEstimate: () => estimate } },
      { provide: StoreService, useValue: { isCardHolder$: of(true) } },
      { provide: PaymentService, useValue: { totalDue: signal(227), booking: signal(aBooking()), appliedPointsMonetized: signal(0) } },
    ],
  });
  const points = TestBed.runInInjectionContext(pointsEarned);
  // Runs the effect behind `toObservable`, which starts the pause of 1000 ms. Without it,
  // advancing the clock would have nothing to set off.
  TestBed.tick();
  expect(points()).toBeUndefined();
  await vi.advanceTimersByTimeAsync(1000);
  expect(points()).toBe(earned);
});
