/*
 * Queries the airline's credit card offer over GraphQL and publishes it in the store, where
 * readers find it whenever it arrives. The caller gets neither a result nor an error to handle.
 */
import { inject, Injectable } from '@angular/core';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import type { CardOffering } from '../../core/model/booking/purchase';
import { StoreService } from '../../core/state/store-service';

const OFFERING = {
  operationName: 'offering',
  query: `
    query Offering {
      offering {
        applyNowUrl cashValue pointValue termsAndConditionsUrl inflightApplyUrl alternateApplyUrl errorCode errorMessage
      }
    }`,
};

/** Loads the current offer for the airline's credit card, for the pages that advertise it. */
@Injectable({ providedIn: 'root' })
export class BarclaysOfferingService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  getBarclaysOffering() {
    const options = { withAuth: false, isPublic: true, graphPath: true };
    this.api.graphQuery<{ offering?: CardOffering | null }>(OFFERING, VexaServiceName.BarclaysOfferingService, options).subscribe({
      next: ({ data, error }) => {
        // An answer with an error or without an offering is dropped, so an offer that was loaded
        // earlier stays in the store.
        if (data?.offering && !error) this.store.barclaysOfferingSubject.next(data.offering);
      },
      // Without an offer, the pages advertise nothing.
      error: () => undefined,
    });
  }
}
