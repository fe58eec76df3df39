/*
 * Visits the guard twice in one test module, with different flags each time, and expects the first
 * answer both times.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { BehaviorSubject, firstValueFrom } from 'rxjs';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { redesignedPaymentGuard } from './redesigned-payment-guard';

it.each<[string, object, object, boolean]>([
  ['the flag is switched off', { [FeatureFlag.PaymentRedesignMobile]: true }, { other: true }, true],
  ['the flags arrive only after the first visit', {}, { [FeatureFlag.PaymentRedesignMobile]: true }, false],
])('opens the same payment page until the app restarts, even if %s', async (_, atFirst, later, isRedesigned) => {
  // The fake clock moves on with real time, so the guard's timeout of 1000 ms passes by itself in
  // the row that starts without flags.
  vi.useFakeTimers({ shouldAdvanceTime: true, advanceTimeDelta: 200 });
  const flags = new BehaviorSubject(atFirst);
  // Only the presence of a key counts, so `{ other: true }` means loaded flags with this one
  // switched off.
  const isEnabledSync = (flag: string) => flag in flags.value;
  TestBed.configureTestingModule({ providers: [{ provide: FeatureFlagService, useValue: { getFlags: () => flags, isEnabledSync } }] });
  // Both visits share one injector and therefore the same cached decision.
  const visit = () => TestBed.runInInjectionContext(() => redesignedPaymentGuard({}, [], {} as never)) as Observable<boolean>;
  expect(await firstValueFrom(visit())).toBe(isRedesigned);
  flags.next(later);
  expect(await firstValueFrom(visit())).toBe(isRedesigned);
});
