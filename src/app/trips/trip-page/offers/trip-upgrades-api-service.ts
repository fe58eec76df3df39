/*
 * Sends one query and one mutation to the trips service over GraphQL. Both take the member's
 * number from the store, and the mutation also takes the session token.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer } from 'rxjs';
import type { GraphqlResult } from '../../../core/api/graphql-client';
import type { GraphqlOptions } from '../../../core/api/vexa-api-service';
import { VexaApiService } from '../../../core/api/vexa-api-service';
import { VexaServiceName } from '../../../core/api/vexa-service-name';
import type { BundleUpgradeReply, OfferCardInfo } from '../../../core/booking/my-trips-documents';
import { BUNDLE_UPGRADE, OFFER_CARD_INFO } from '../../../core/booking/my-trips-documents';
import { StoreService } from '../../../core/state/store-service';

/**
 * Shared by both requests. `withAuth` is off, so the upgrade carries its session token within the
 * input instead.
 */
const FOR_EVERYBODY: GraphqlOptions = { withAuth: false, isPublic: true, graphPath: true };

/** Reads the extras that can be added to a booked trip, and upgrades its bundle. Failures reach the caller. */
@Injectable({ providedIn: 'root' })
export class TripUpgradesApiService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  getOfferCardInfo(recordLocator: string, journeyKeys: readonly string[]): Observable<GraphqlResult<OfferCardInfo>> {
    // `defer` reads the store upon subscription, not when the method is called. A later
    // subscription or a retry therefore uses the member who is signed in at that time.
    return defer(() => {
      const variables = { recordLocator, journeyKeys, memberId: this.memberId };
      return this.api.graphQuery<OfferCardInfo>({ ...OFFER_CARD_INFO, variables }, VexaServiceName.MyTripsService, FOR_EVERYBODY);
    });
  }

  /** Changes the booking in the session. */
  bundleUpgrade(upgrades: readonly { journeyKey: string; bundleCode: string }[]): Observable<GraphqlResult<BundleUpgradeReply>> {
    // Deferred for the token's sake as well: one captured early could have been replaced by the
    // time the request is sent.
    return defer(() => {
      const input = { dotrezToken: this.store.snapshot().token?.token, upgrades, memberId: this.memberId };
      return this.api.graphMutation<BundleUpgradeReply>(
        { ...BUNDLE_UPGRADE, variables: { input } },
        VexaServiceName.MyTripsService,
        FOR_EVERYBODY,
      );
    });
  }

  /**
   * Null if nobody is signed in or the user has no program number, so both requests also work
   * without a member.
   */
  private get memberId() {
    return this.store.snapshot().user?.customerProgramNumber ?? null;
  }
}
