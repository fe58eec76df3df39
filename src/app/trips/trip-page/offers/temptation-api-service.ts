import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { VexaApiService } from '../../../core/api/vexa-api-service';
import { VexaServiceName } from '../../../core/api/vexa-service-name';
import type { TemptationOffer } from './build-offer-cards';

/** The trip, and the part of it, that offers are requested for. */
export interface OfferQuery {
  pnr: string;
  scope?: string;
  scopeKey?: string;
  types?: readonly string[];
}

/** Requests offers for a trip from the gateway. Failures reach the caller. */
@Injectable({ providedIn: 'root' })
export class TemptationApiService {
  private readonly api = inject(VexaApiService);

  evaluateOffers({ pnr, scope, scopeKey, types }: OfferQuery): Observable<{ data?: { offers?: TemptationOffer[] | null } | null }> {
    const params = { pnr, ...(scope && { scope }), ...(scopeKey && { scopeKey }), ...(types?.length && { types: types.join(',') }) };
    return this.api.getRequest('offers', VexaServiceName.TemptationService, { withAuth: true, params });
  }
}
