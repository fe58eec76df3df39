import type { HttpContext } from '@angular/common/http';
import { HttpClient, HttpHeaders } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { CUSTOMER_CONTACT_DB_CONFIG, KVQ_CONFIG } from '../config/config-tokens';
import type { AnswerLimit } from './answer-limit';
import { millisOf } from './answer-limit';

export interface GraphqlError {
  message: string;
  [field: string]: unknown;
}

/** An answer may contain both data and errors. */
export interface GraphqlResult<T> {
  data?: T | null;
  errors?: GraphqlError[];
  /** Set with `errors`, for callers that only check whether there was one. */
  error?: { errors: GraphqlError[] };
}

const operationNameOf = (document: string) => /\b(?:query|mutation)\s+(\w+)/.exec(document)?.[1];

/** Sends each GraphQL document in its own POST, through the app's interceptors. Answers aren't cached. */
@Injectable({ providedIn: 'root' })
export class GraphqlClient {
  private readonly http = inject(HttpClient);

  /** The URLs of the GraphQL services. Most requests go to a path below these, or to a service of the gateway. */
  readonly endpoints = {
    KVQ: `${inject(KVQ_CONFIG).dotRezBaseUrl}/v2/graph`,
    CustomerContactDb: `${inject(CUSTOMER_CONTACT_DB_CONFIG).baseUrl}/graph`,
  };

  send<T>(
    url: string,
    query: string,
    variables: object = {},
    headers: Record<string, string> = {},
    limit?: AnswerLimit,
    context?: HttpContext,
  ): Observable<GraphqlResult<T>> {
    const body = { operationName: operationNameOf(query), variables, query };
    return this.http
      .post<GraphqlResult<T>>(url, body, { headers: new HttpHeaders(headers), context, timeout: millisOf(limit) })
      .pipe(map((result) => (result.errors?.length ? { ...result, error: { errors: result.errors } } : result)));
  }
}
