/*
 * Waits for the first sign-in, loads the indicator's code, and from then on passes on the value of
 * its signal. The result is false until then, and stays false if the code can't be loaded. Has to
 * be called in an injection context.
 */
import type { Signal } from '@angular/core';
import { EnvironmentInjector, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, filter, from, switchMap, take } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';

const loadIndicator = () => import('../../loyalty/select-benefits/select-benefits-indicator-service');

/** Whether a member has benefits to choose. The code for this loads only for members, and after the first screen. */
export function hasBenefitsToChoose(): Signal<boolean> {
  // The code arrives after the injection context has ended, so the lookup and `toObservable` are
  // given this injector.
  const injector = inject(EnvironmentInjector);
  return toSignal(
    inject(StoreService).authenticated$.pipe(
      filter(Boolean),
      take(1),
      switchMap(() => from(lazily(loadIndicator)).pipe(catchError(() => EMPTY))),
      switchMap(({ SelectBenefitsIndicatorService }) => {
        const indicator = injector.get(SelectBenefitsIndicatorService);
        indicator.ensureLoaded();
        return toObservable(indicator.hasUnselectedBenefits, { injector });
      }),
    ),
    { initialValue: false },
  );
}
