import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of } from 'rxjs';
import { keptFor } from '../../platform/loading/kept-for';
import { failureOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { GraphqlClient } from '../api/graphql-client';
import { CmsConfig } from '../config/config-tokens';
import { HOUR } from '../model/time/time-lengths';
import { withFragments } from './cms-fragments';

export interface CmsQueryOptions {
  /** "all" emits whatever data there is, even none; otherwise any error fails the query. */
  errorPolicy?: 'none' | 'all';
  /** False for callers that keep the answer themselves. If there is no new answer, their query fails instead of returning the old one. */
  isKept?: boolean;
}

/**
 * Each caller gets a copy, so that sorting or changing it doesn't affect the others. It lacks the entries that their editors have withdrawn,
 * which are null in the CMS's lists.
 */
const copyOf = (answer: GraphqlResult<unknown>): unknown =>
  JSON.parse(JSON.stringify(answer), (_, value: unknown) => (Array.isArray(value) ? value.filter((entry) => entry !== null) : value));

/** Reads the editors' content. Answers without errors are kept for an hour, and for longer if there is no newer one. */
@Injectable({ providedIn: 'root' })
export class CmsClient {
  private readonly graphql = inject(GraphqlClient);
  private readonly config = inject(CmsConfig);
  private readonly answers = new Map<string, Observable<GraphqlResult<unknown>>>();

  query<T>(
    document: string,
    variables: object = {},
    { errorPolicy = 'none', isKept = true }: CmsQueryOptions = {},
  ): Observable<GraphqlResult<T>> {
    return (isKept ? this.answerTo(document, variables) : this.send(document, variables)).pipe(
      map((result) => {
        if (errorPolicy === 'none' && result.errors) throw failureOf(result.errors[0]!);
        return copyOf(result) as GraphqlResult<T>;
      }),
      catchError((failure: unknown) => {
        if (errorPolicy === 'none') throw failure;
        return of({ data: null });
      }),
    );
  }

  private answerTo(document: string, variables: object) {
    const question = JSON.stringify([document, variables]);
    const known = this.answers.get(question);
    if (known) return known;
    const answer = keptFor(
      HOUR,
      () => this.send(document, variables),
      ({ errors }) => !errors,
    );
    this.answers.set(question, answer);
    return answer;
  }

  private send(document: string, variables: object) {
    const { host, space, environment, accessToken } = this.config;
    const url = `${host}/content/v1/spaces/${space}/environments/${environment}`;
    return this.graphql.send<unknown>(url, withFragments(document), variables, { Authorization: `Bearer ${accessToken}` });
  }
}
