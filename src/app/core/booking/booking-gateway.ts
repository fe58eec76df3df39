import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { switchMap } from 'rxjs';
import { BookingInitService } from '../api/booking-init-service';
import type { GraphqlResult } from '../api/graphql-client';
import type { GraphqlOptions, GraphqlRequest } from '../api/vexa-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { refuseErrors, refuseUnsent } from './changed-booking';

/** For requests that identify the session by the token in their variables. The traveller doesn't have to be signed in. */
export const BY_SESSION: GraphqlOptions = { withAuth: false, isPublic: true };
export const BY_SESSION_ON_GRAPH_PATH: GraphqlOptions = { ...BY_SESSION, graphPath: true };

/** Sends the gateway changes to the session's booking. A refusal is always an error, even if it arrives as a normal answer. */
@Injectable({ providedIn: 'root' })
export class BookingGateway {
  private readonly api = inject(VexaApiService);
  private readonly session = inject(BookingInitService);

  mutate<T>(
    document: GraphqlRequest,
    input: object,
    options: GraphqlOptions,
    service = VexaServiceName.BookingService,
  ): Observable<GraphqlResult<T>> {
    return this.session.waitForToken().pipe(
      switchMap((dotrezToken) =>
        this.api.graphMutation<T>({ ...document, variables: { input: { dotrezToken, ...input } } }, service, options),
      ),
      refuseUnsent(),
      refuseErrors(),
    );
  }

  query<T>(document: GraphqlRequest, variables: object = {}): Observable<GraphqlResult<T>> {
    return this.session
      .waitForToken()
      .pipe(
        switchMap((dotrezToken) =>
          this.api.graphQuery<T>({ ...document, variables: { dotrezToken, ...variables } }, VexaServiceName.BookingService, BY_SESSION),
        ),
      );
  }
}
