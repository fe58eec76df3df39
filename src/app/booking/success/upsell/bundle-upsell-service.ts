import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of } from 'rxjs';
import { dataOf } from '../../../core/api/failure';
import type { Booking } from '../../../core/model/booking/booking';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { StoreService } from '../../../core/state/store-service';
import { readBundleUpgrades } from '../../../loyalty/bundle-upgrade-availability';
import { LoyaltyBenefitsService } from '../../../loyalty/loyalty-benefits-service';

/** The bundles that have a higher one. */
const UPGRADEABLE: readonly unknown[] = [BundleCode.QIRA, BundleCode.QIRER, BundleCode.QIRER_UPGRADE];
const OFFERED = [BundleCode.QIRER, BundleCode.QIRER_UPGRADE, BundleCode.QIREST, BundleCode.QIREST_UPGRADE];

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
          return OFFERED.find((code) => code === first?.upgradeBundle) ?? null;
        }),
      );
    }).pipe(catchError(() => of(null)));
  }
}

export function hasUpgradeableBundle({ journeys }: Booking) {
  return UPGRADEABLE.includes(journeys[0]?.segments[0]?.passengerSegment[0]?.value.bundleCode);
}
