import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, of } from 'rxjs';
import { buildBatchRequest, mapBatchResponses, sendInBatches } from '../api/batching';
import { failureOf } from '../api/failure';
import { NavApiService } from '../api/nav-api-service';
import { LEG_STATUS_QUERY } from '../api/trip-information-documents';
import type { TripStatus } from '../model/flight-status';

interface LegAnswer {
  tripStatusv2?: TripStatus | null;
}

/** By leg key; a leg whose status could not be read is missing. */
export type LegStatuses = Partial<Record<string, TripStatus>>;

/** Asks the reservation system how flights stand. */
@Injectable({ providedIn: 'root' })
export class StatusService {
  private readonly navApi = inject(NavApiService);

  getLegStatuses(legKeys: readonly string[]): Observable<LegStatuses> {
    if (!legKeys.length) return of({});
    return sendInBatches(legKeys, (batch) => this.readLegStatuses(batch)).pipe(
      map((batches) => Object.assign({}, ...batches) as LegStatuses),
    );
  }

  private readLegStatuses(legKeys: readonly string[]): Observable<LegStatuses> {
    const { names, batchRequest, variables } = buildBatchRequest(
      LEG_STATUS_QUERY,
      legKeys.map((legKey) => ({ legKey })),
    );
    return this.navApi.graph<LegAnswer>({ name: 'tripInformationStatusv2Batch', query: batchRequest, variables }).pipe(
      map((response) => {
        // Taken for an answer, a refusal would leave every leg without a status, and a cancelled flight on time.
        if (!response.data) throw failureOf(response.errors?.[0] ?? { message: 'The flight status could not be read.' });
        // A single operation answers without its name around it.
        const answers = legKeys.length > 1 ? mapBatchResponses<LegAnswer>(response, names).data?.mappedResponses : [response.data];
        const known = legKeys.flatMap((legKey, i) => (answers?.[i]?.tripStatusv2 ? [[legKey, answers[i].tripStatusv2] as const] : []));
        return Object.fromEntries(known);
      }),
    );
  }
}
