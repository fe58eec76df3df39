import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of } from 'rxjs';
import { dataOf } from '../../../core/api/failure';
import type { Booking } from '../../../core/model/booking/booking';
import type { BundleCode } from '../../../core/model/booking/bundles';
import { BUNDLES, nextUpgradeOf, soldBundleOf } from '../../../core/model/booking/bundles';
import { StoreService } from '../../../core/state/store-service';
import { readBundleUpgrades } from '../../../loyalty/bundle-upgrade-availability';
import { LoyaltyBenefitsService } from '../../../loyalty/loyalty-benefits-service';

/** Whether guests can get this bundle as an upgrade. */
function isUpgradeTo(code: string): code is BundleCode {
  const bundle = soldBundleOf(code);
  return !!bundle && !!BUNDLES[bundle].upgrade;
}

/** Finds out whether a member has a bundle upgrade that fits the new trip. */
@Injectable({ providedIn: 'root' })
export class BundleUpsellService {
  private readonly benefits = inject(LoyaltyBenefitsService);
  private readonly store = inject(StoreService);

  /** The bundle that the trip can be upgraded to; null if there is none or the request fails. */
  getUpgradeBundleCode(recordLocator: string, booking: Booking): Observable<BundleCode | null> {
    return defer(() => {
      if (!this.store.snapshot().authenticated || !hasUpgradeableBundle(booking)) return of(null);
      const held$ = this.benefits.getBundleUpgrades();
      const fitting$ = this.benefits.getLoyaltyBundleUpgradeAvailability(recordLocator).pipe(map(dataOf));
      return forkJoin([held$, fitting$]).pipe(
        map(([{ bundleUpgrades }, { loyaltyBundleUpgradeAvailability: availability }]) => {
          if (!bundleUpgrades?.length || !availability || availability.errorCode) return null;
          const [first] = readBundleUpgrades(availability.passengerBundleInfo);
          return first && isUpgradeTo(first.upgradeBundle) ? first.upgradeBundle : null;
        }),
      );
    }).pipe(catchError(() => of(null)));
  }
}

export function hasUpgradeableBundle({ journeys }: Booking) {
  return !!nextUpgradeOf(journeys[0]?.segments[0]?.passengerSegment[0]?.value.bundleCode);
}
