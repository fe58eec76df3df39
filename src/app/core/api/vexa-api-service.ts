import { HttpClient } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of, switchMap, take } from 'rxjs';
import { KVQ_CONFIG, VEXA_SERVICE_URLS } from '../config/config-tokens';
import { StoreService } from '../state/store-service';
import type { AnswerLimit } from './answer-limit';
import { millisOf } from './answer-limit';
import { dropDeclinedPayments } from './declined-payments';
import type { GraphqlResult } from './graphql-client';
import { GraphqlClient } from './graphql-client';
import { IdentityTokens } from './identity-tokens';
import { withOwnWords } from './own-words';
import type { VexaServiceName } from './vexa-service-name';
import { PCI_SERVICES } from './vexa-service-name';

export interface GraphqlRequest {
  /** The document, with its fragments. */
  query: string;
  /** The last part of the URL; the name in the document may be different. */
  operationName: string;
  variables?: object;
  /** Set by every request that sells or charges something. */
  limit?: AnswerLimit;
}

/** The options of a GraphQL request. By default it carries the identity token and uses the direct path. */
export interface GraphqlOptions {
  withAuth?: boolean;
  isPublic?: boolean;
  graphPath?: boolean;
  headers?: Record<string, string>;
  /** The caller shows a refusal itself, without a toast. */
  hasOwnWords?: boolean;
}

export interface RestOptions {
  withAuth?: boolean;
  params?: Record<string, string | number | boolean>;
  headers?: Record<string, string>;
  limit?: AnswerLimit;
}

/**
 * The client that all features use for the airline's gateway. Nothing is sent until the stream is subscribed to. Requests have a time limit
 * unless it is null.
 */
@Injectable({ providedIn: 'root' })
export class VexaApiService {
  private readonly http = inject(HttpClient);
  private readonly graphql = inject(GraphqlClient);
  private readonly store = inject(StoreService);
  private readonly config = inject(KVQ_CONFIG);
  private readonly urls = inject(VEXA_SERVICE_URLS);
  private readonly injector = inject(Injector);

  graphQuery<T>(request: GraphqlRequest, service: VexaServiceName, options: GraphqlOptions = {}): Observable<GraphqlResult<T>> {
    const { withAuth = true, isPublic = false, graphPath = false, headers, hasOwnWords } = options;
    const access = graphPath ? (isPublic ? '/graph/public' : '/graph/authenticated') : isPublic ? '/pgraph' : '';
    const url = `${this.getServiceUrl(service)}${access}/${request.operationName}`;
    return this.headersFor(service, withAuth, headers).pipe(
      switchMap((all) =>
        this.graphql.send<T>(url, request.query, request.variables, all, request.limit, hasOwnWords ? withOwnWords() : undefined),
      ),
      map(dropDeclinedPayments),
    );
  }

  /** Like `graphQuery`, but removes "__typename" from the variables, in the caller's own objects. */
  graphMutation<T>(request: GraphqlRequest, service: VexaServiceName, options: GraphqlOptions = {}): Observable<GraphqlResult<T>> {
    return defer(() => {
      deleteTypeNames(request.variables);
      return this.graphQuery<T>(request, service, options);
    });
  }

  getRequest<T>(path: string, service: VexaServiceName, options?: RestOptions) {
    return this.rest<T>('GET', path, service, undefined, options);
  }

  postRequest<T>(path: string, service: VexaServiceName, body: unknown, options?: RestOptions) {
    return this.rest<T>('POST', path, service, body, options);
  }

  patchRequest<T>(path: string, service: VexaServiceName, body: unknown, options?: RestOptions) {
    return this.rest<T>('PATCH', path, service, body, options);
  }

  putRequest<T>(path: string, service: VexaServiceName, body: unknown, options?: RestOptions) {
    return this.rest<T>('PUT', path, service, body, options);
  }

  deleteRequest<T>(path: string, service: VexaServiceName, options?: RestOptions) {
    return this.rest<T>('DELETE', path, service, undefined, options);
  }

  /** The headers of a request that is sent now. */
  getHeaders(withAuth: boolean, extra: Record<string, string> = {}): Observable<Record<string, string>> {
    const headers = { ...extra, Platform: `${this.config.platform} ${this.config.version}` };
    if (!withAuth) return of(headers);
    return this.store.auth0Token$.pipe(
      take(1),
      map((token) => ({ ...headers, Authorization: `Bearer ${token}` })),
    );
  }

  getServiceUrl(service: VexaServiceName): string {
    const base = PCI_SERVICES.includes(service) ? this.urls.vexaPciApiGatewayBaseUrl : this.urls.vexaApiGatewayBaseUrl;
    return this.urls.vexaServiceUrlOverrides?.[service] || `${base}/${service}`;
  }

  private rest<T>(method: string, path: string, service: VexaServiceName, body: unknown, options: RestOptions = {}): Observable<T> {
    const { withAuth = false, params, headers, limit } = options;
    const url = `${this.getServiceUrl(service)}/${path}`;
    return this.headersFor(service, withAuth, headers).pipe(
      switchMap((all) => this.http.request<T>(method, url, { body, params, headers: all, timeout: millisOf(limit) })),
    );
  }

  private headersFor(service: VexaServiceName, withAuth: boolean, extra?: Record<string, string>) {
    // Looked up on each call, because the identity service itself calls the gateway through this service.
    const identity = withAuth && PCI_SERVICES.includes(service) ? this.injector.get(IdentityTokens, null) : null;
    if (!identity) return this.getHeaders(withAuth, extra);
    // No interceptor renews the token for card services. With an expired one, they would refuse the payment and every retry.
    return identity.getAuth0Token().pipe(
      take(1),
      switchMap(() => this.getHeaders(withAuth, extra)),
    );
  }
}

function deleteTypeNames(value: unknown) {
  if (typeof value !== 'object' || value === null) return;
  delete (value as { __typename?: string }).__typename;
  Object.values(value).forEach(deleteTypeNames);
}
