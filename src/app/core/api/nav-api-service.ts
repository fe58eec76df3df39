import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, of, tap } from 'rxjs';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { TokenRecord } from '../model/account';
import { StoreService } from '../state/store-service';
import type { AnswerLimit } from './answer-limit';
import { millisOf } from './answer-limit';
import type { GraphqlResult } from './graphql-client';

/** A GraphQL request as the reservation system takes it; `name` is also the last part of the address. */
export interface NavGraphRequest {
  name: string;
  query: string;
  variables?: object;
  /** Whatever sells has one of its own. */
  limit?: AnswerLimit;
}

export type AnonymousToken = GraphqlResult<TokenRecord>;

/** Reaches the reservation system itself, with the session's token as it stands. Nothing is sent before the stream is subscribed. */
@Injectable({ providedIn: 'root' })
export class NavApiService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(StoreService);
  private readonly config = inject(KVQ_CONFIG);
  /** The last token seen: while the store has none, requests still carry it and the interceptor puts the current one in its place. */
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

  /** Errors of the GraphQL answer are part of the value. */
  graph<T>({ limit, ...request }: NavGraphRequest) {
    return this.post<GraphqlResult<T>>(`v2/graph/${request.name}`, { ...request, cachedResults: false }, limit);
  }

  /** A new session that belongs to nobody. The store is left to the caller. */
  getNewToken(): Observable<AnonymousToken> {
    // Every request of the app may be waiting for this one.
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
