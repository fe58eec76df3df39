import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { GraphqlResult } from '../core/api/graphql-client';
import { VexaApiService } from '../core/api/vexa-api-service';
import { VexaServiceName } from '../core/api/vexa-service-name';
import type { StandbyList } from '../core/booking/my-trips-documents';
import { STANDBY_LIST } from '../core/booking/my-trips-documents';

/** What the gateway knows of trips. Failures reach the caller. */
@Injectable({ providedIn: 'root' })
export class MyTripsApiService {
  private readonly api = inject(VexaApiService);

  /** Who waits for a seat on a leg. */
  getStandbyList(legKey: string): Observable<GraphqlResult<StandbyList>> {
    const options = { withAuth: false, isPublic: true, graphPath: true };
    return this.api.graphQuery({ ...STANDBY_LIST, variables: { legKey } }, VexaServiceName.MyTripsService, options);
  }
}
