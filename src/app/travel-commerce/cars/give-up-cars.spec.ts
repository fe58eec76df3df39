/*
 * Checks that discarding the cars lets the traveller go on in three cases: the partner answers,
 * fails, or stays silent. Only the stubbed clearOrderData and the waiting time differ between
 * them.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { NEVER, of, throwError } from 'rxjs';
import { giveUpCars } from './give-up-cars';
import { TravelCommerceService } from './travel-commerce-service';

it.each<[string, () => Observable<unknown>, number]>([
  ['answers', () => of(null), 0],
  ['refuses', () => throwError(() => new Error('refused')), 0],
  ['doesn’t answer', () => NEVER, 5000],
])('lets the traveller continue when the partner %s', async (_, clearOrderData, wait) => {
  TestBed.configureTestingModule({ providers: [{ provide: TravelCommerceService, useValue: { clearOrderData } }] });
  // Must come before the subscription, because timeout sets its timer on subscribing. The silent
  // partner then costs no real five seconds.
  vi.useFakeTimers();
  const [goneOn, failed] = [vi.fn(), vi.fn()];
  giveUpCars(TestBed.inject(Injector)).subscribe({ next: goneOn, error: failed });
  // The service exists only once its file has loaded.
  await vi.dynamicImportSettled();
  await vi.advanceTimersByTimeAsync(wait);
  vi.useRealTimers();
  expect(goneOn).toHaveBeenCalledOnce();
  expect(failed).not.toHaveBeenCalled();
});
