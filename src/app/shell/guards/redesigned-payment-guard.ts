import { inject } from '@angular/core';
import type { CanMatchFn } from '@angular/router';
import { filter, map, take, timeout, of } from 'rxjs';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';

/** After a reload the flags may arrive later than the page. */
const PATIENCE_MILLIS = 1000;

/** Whether travellers pay for new bookings on the redesigned page. */
export const redesignedPaymentGuard: CanMatchFn = () => {
  const flags = inject(FeatureFlagService);
  return flags.getFlags().pipe(
    filter((known) => Object.keys(known).length > 0),
    timeout({ first: PATIENCE_MILLIS, with: () => of(null) }),
    take(1),
    map(() => flags.isEnabledSync(FeatureFlag.PaymentRedesignMobile)),
  );
};
