/*
 * Talks to the travel waiver service for one booking at a time, with the traveller's authorization
 * on both requests. Both methods unwrap the response's data, and failures reach the caller
 * unchanged.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import type { TravelWaiver } from './matching-waiver';

/** Reads a booking's travel waivers and redeems them. */
@Injectable({ providedIn: 'root' })
export class TravelWaiverApiService {
  private readonly api = inject(VexaApiService);

  /**
   * Asks for waivers with the status 'available'. A missing or null list becomes an empty one, so
   * callers needn't tell the two apart. The key is encoded because it is a single path segment:
   * "a/b" is sent as "a%2Fb".
   */
  getAvailableTravelWaivers(bookingKey: string): Observable<TravelWaiver[]> {
    return this.api
      .getRequest<{ data?: { travelWaivers?: TravelWaiver[] | null } | null }>(
        `bookings/${encodeURIComponent(bookingKey)}/travel-waivers`,
        VexaServiceName.TravelWaiverService,
        { withAuth: true, params: { status: 'available' } },
      )
      .pipe(map(({ data }) => data?.travelWaivers ?? []));
  }

  redeemTravelWaiver(bookingKey: string, body: { travelWaiverId: string; travelWaiverOptionTypeId: string }): Observable<unknown> {
    return this.api
      .postRequest<{ data?: unknown }>(
        `bookings/${encodeURIComponent(bookingKey)}/redeemed-travel-waivers`,
        VexaServiceName.TravelWaiverService,
        body,
        { withAuth: true },
      )
      .pipe(map(({ data }) => data));
  }
}
