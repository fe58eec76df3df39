import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, tap } from 'rxjs';
import { errorCodeOf, errorEntryOf, failureOf } from '../core/api/failure';
import type { GraphqlResult } from '../core/api/graphql-client';
import { VexaApiService } from '../core/api/vexa-api-service';
import { VexaServiceName } from '../core/api/vexa-service-name';
import { commitKey } from '../core/booking/commit-key';
import type { LoyaltyBundleUpgradeAvailability } from '../core/booking/my-trips-documents';
import { LOYALTY_BUNDLE_UPGRADE_AVAILABILITY } from '../core/booking/my-trips-documents';
import type { GuestBenefitResponse } from '../core/model/select-benefits';
import { StoreService } from '../core/state/store-service';

/** A better fare bundle that the member may give to one guest on one journey. */
export interface BundleUpgrade {
  benefitId: string;
}

/** For whom an upgrade is used. */
export interface BundleUpgradeUse {
  Pnr: string;
  JourneyKey: string;
  PassengerKey: string;
}

/** Reads and uses what a member has been given or may choose. Failures reach the caller. */
@Injectable({ providedIn: 'root' })
export class LoyaltyBenefitsService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  getBundleUpgrades(): Observable<{ bundleUpgrades?: BundleUpgrade[] | null }> {
    return this.api.getRequest('bundle-upgrades', VexaServiceName.BenefitsService, { withAuth: true });
  }

  redeemBundleUpgrade(use: BundleUpgradeUse, { benefitId }: BundleUpgrade): Observable<unknown> {
    return defer(() => {
      // The service keeps what it does under this key, where the session's token itself must not stand.
      const RedisKey = commitKey(this.store.snapshot().token?.token, Date.now());
      const path = `bundle-upgrades/${encodeURIComponent(benefitId)}/redeem`;
      return this.write(path, VexaServiceName.BenefitsService, { ...use, RedisKey });
    });
  }

  getGuestBenefit(id: number | string): Observable<GuestBenefitResponse> {
    return this.api.getRequest(`guest-benefits/${encodeURIComponent(id)}`, VexaServiceName.BenefitsService, { withAuth: true });
  }

  /** Makes a choice, which is final. */
  confirmBenefitSelection(uuid: string, choiceBenefitId: number): Observable<unknown> {
    const body = { benefit_uuid: uuid, selected_choice_benefit_id: choiceBenefitId };
    return this.write('choice-benefits/selected', VexaServiceName.LoyaltyTierService, body);
  }

  /** Which guests of a trip could use a bundle upgrade. */
  getLoyaltyBundleUpgradeAvailability(recordLocator: string): Observable<GraphqlResult<LoyaltyBundleUpgradeAvailability>> {
    const request = { ...LOYALTY_BUNDLE_UPGRADE_AVAILABILITY, variables: { recordLocator } };
    return this.api.graphQuery(request, VexaServiceName.MyTripsService, { graphPath: true });
  }

  private write(path: string, service: VexaServiceName, body: object): Observable<unknown> {
    return this.api.postRequest(path, service, body, { withAuth: true }).pipe(
      tap((answer) => {
        // These services also refuse in an ordinary answer.
        if (errorCodeOf(answer)) throw failureOf(errorEntryOf(answer));
      }),
    );
  }
}
