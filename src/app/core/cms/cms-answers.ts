import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, of, take } from 'rxjs';
import type { GraphqlResult } from '../api/graphql-client';

/** Each query requests one field. */
export type Answer<T> = Partial<Record<string, T | null>>;
export const contentOf = <T>({ data }: GraphqlResult<Answer<T>>) => Object.values(data ?? {})[0];

export interface Collection<T> {
  items: T[];
}

/** The home page waits for all of its content together, so failed content is left out. */
export const orNull = <T>(load: Observable<T>): Observable<T | null> =>
  load.pipe(
    take(1),
    catchError(() => of(null)),
    defaultIfEmpty(null),
  );

export function found<T>(entry: T | null | undefined, otherwise: string): T {
  if (!entry) throw new Error(otherwise);
  return entry;
}
