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

/** An upgrade to a better fare bundle, which the member can give to one guest on one journey. */
export interface BundleUpgrade {
  benefitId: string;
}

/** The guest and the journey that an upgrade is used for. */
export interface BundleUpgradeUse {
  Pnr: string;
  JourneyKey: string;
  PassengerKey: string;
}

/** Loads and uses the benefits that a member has or can choose. Callers have to handle failures. */
@Injectable({ providedIn: 'root' })
export class LoyaltyBenefitsService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  getBundleUpgrades(): Observable<{ bundleUpgrades?: BundleUpgrade[] | null }> {
    return this.api.getRequest('bundle-upgrades', VexaServiceName.BenefitsService, { withAuth: true });
  }

  redeemBundleUpgrade(use: BundleUpgradeUse, { benefitId }: BundleUpgrade): Observable<unknown> {
    return defer(() => {
      // The service stores its work under this key, so the key must not contain the session's token itself.
      const RedisKey = commitKey(this.store.snapshot().token?.token, Date.now());
      const path = `bundle-upgrades/${encodeURIComponent(benefitId)}/redeem`;
      return this.write(path, VexaServiceName.BenefitsService, { ...use, RedisKey });
    });
  }

  getGuestBenefit(id: number | string): Observable<GuestBenefitResponse> {
    return this.api.getRequest(`guest-benefits/${encodeURIComponent(id)}`, VexaServiceName.BenefitsService, { withAuth: true });
  }

  /** Confirms a choice, which is final. */
  confirmBenefitSelection(uuid: string, choiceBenefitId: number): Observable<unknown> {
    const body = { benefit_uuid: uuid, selected_choice_benefit_id: choiceBenefitId };
    return this.write('choice-benefits/selected', VexaServiceName.LoyaltyTierService, body);
  }

  /** The guests of a trip who could use a bundle upgrade. */
  getLoyaltyBundleUpgradeAvailability(recordLocator: string): Observable<GraphqlResult<LoyaltyBundleUpgradeAvailability>> {
    const request = { ...LOYALTY_BUNDLE_UPGRADE_AVAILABILITY, variables: { recordLocator } };
    return this.api.graphQuery(request, VexaServiceName.MyTripsService, { graphPath: true });
  }

  private write(path: string, service: VexaServiceName, body: object): Observable<unknown> {
    return this.api.postRequest(path, service, body, { withAuth: true }).pipe(
      tap((answer) => {
        // These services can also report a refusal in a successful response.
        if (errorCodeOf(answer)) throw failureOf(errorEntryOf(answer));
      }),
    );
  }
}
