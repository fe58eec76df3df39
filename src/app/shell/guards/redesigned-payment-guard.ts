import { inject, InjectionToken } from '@angular/core';
import type { CanMatchFn } from '@angular/router';
import { filter, map, of, shareReplay, take, timeout } from 'rxjs';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';

/** After a reload the flags may arrive later than the page. */
const PATIENCE_MILLIS = 1000;

/**
 * Decided when the first payment page opens, and kept until the app restarts: a flag that changes or arrives later must not take away the
 * page on which the traveller has begun to pay.
 */
const IS_REDESIGNED = new InjectionToken('whether new bookings are paid for on the redesigned page', {
  providedIn: 'root',
  factory: () => {
    const flags = inject(FeatureFlagService);
    return flags.getFlags().pipe(
      filter((known) => Object.keys(known).length > 0),
      timeout({ first: PATIENCE_MILLIS, with: () => of(null) }),
      take(1),
      map(() => flags.isEnabledSync(FeatureFlag.PaymentRedesignMobile)),
      shareReplay(1),
    );
  },
});

/** Whether travellers pay for new bookings on the redesigned page. */
export const redesignedPaymentGuard: CanMatchFn = () => inject(IS_REDESIGNED);
