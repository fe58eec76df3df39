import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of, tap } from 'rxjs';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { TokenRecord } from '../model/account';
import { StoreService } from '../state/store-service';
import type { AnswerLimit } from './answer-limit';
import { millisOf } from './answer-limit';
import { dropDeclinedPayments } from './declined-payments';
import type { GraphqlResult } from './graphql-client';

/** A GraphQL request to the reservation system; `name` is also the last part of the URL. */
export interface NavGraphRequest {
  name: string;
  query: string;
  variables?: object;
  /** Set by every request that sells something. */
  limit?: AnswerLimit;
}

export type AnonymousToken = GraphqlResult<TokenRecord>;

/** Sends requests directly to the reservation system, with the session's current token. Nothing is sent without a subscriber. */
@Injectable({ providedIn: 'root' })
export class NavApiService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(StoreService);
  private readonly config = inject(KVQ_CONFIG);
  /** The last token seen. While the store has none, requests still carry this one, and the interceptor replaces it with the current one. */
  private token = '';

  constructor() {
    this.store.token$.subscribe(({ token }) => (this.token = token));
  }

  get<T>(path: string, params?: Record<string, string | number | boolean>) {
    return this.send<T>('GET', path, { params });
  }

  post<T>(path: string, body: unknown, limit?: AnswerLimit) {
    return this.send<T>('POST', path, { body }, limit);
  }

  put<T>(path: string, body?: unknown) {
    return this.send<T>('PUT', path, { body });
  }

  patch<T>(path: string, body: unknown) {
    return this.send<T>('PATCH', path, { body });
  }

  delete<T>(path: string) {
    return this.send<T>('DELETE', path);
  }

  /** The value includes any errors in the GraphQL answer. */
  graph<T>({ limit, ...request }: NavGraphRequest) {
    return this.post<GraphqlResult<T>>(`v2/graph/${request.name}`, { ...request, cachedResults: false }, limit).pipe(
      map(dropDeclinedPayments),
    );
  }

  /** Starts a new anonymous session. The caller updates the store. */
  getNewToken(): Observable<AnonymousToken> {
    // Needs a limit, because every request of the app may be waiting for this one.
    return this.http.post<AnonymousToken>(`${this.config.dotRezBaseUrl}/auth/v1/token/anonymous`, {}, { timeout: millisOf() });
  }

  deleteToken(): Observable<null> {
    this.store.tokenSubject.next(null);
    return of(null);
  }

  private send<T>(
    method: string,
    path: string,
    options: { body?: unknown; params?: Record<string, string | number | boolean> } = {},
    limit?: AnswerLimit,
  ) {
    return defer(() => {
      const headers = { 'Content-Type': 'application/json', Authorization: this.token };
      return this.http.request<T>(method, `${this.config.dotRezBaseUrl}/${path}`, { ...options, headers, timeout: millisOf(limit) });
    }).pipe(tap(() => this.store.dotRezInteractionSubject.next()));
  }
}
