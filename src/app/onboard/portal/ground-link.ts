/*
 * Sends the wifi service a GraphQL query for its availability and reduces the answer to one
 * boolean. The choice between a real query and a simulated flight is made anew for each
 * subscriber.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of } from 'rxjs';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { OnboardNetworkService } from './onboard-network-service';

const AVAILABILITY_STATUS = {
  operationName: 'availabilityStatus',
  query: 'query availabilityStatus { availabilityStatus { available errorCode errorMessage } }',
};

interface Answer {
  availabilityStatus?: { available?: boolean | null } | null;
}

/** Knows whether the airline can be reached from the aircraft. */
@Injectable({ providedIn: 'root' })
export class GroundLink {
  private readonly api = inject(VexaApiService);
  private readonly portal = inject(OnboardNetworkService);

  /** Fails if the request doesn't get through. */
  isAvailable(): Observable<boolean> {
    return defer(() => {
      if (this.portal.isSimulated) return of(true);
      const options = { withAuth: false, isPublic: true, hasOwnWords: true };
      // A response without data, a null status and a null available all become false. A request
      // that fails is not caught here and reaches the subscriber as an error.
      return this.api
        .graphQuery<Answer>(AVAILABILITY_STATUS, VexaServiceName.WifiService, options)
        .pipe(map(({ data }) => !!data?.availabilityStatus?.available));
    });
  }
}
