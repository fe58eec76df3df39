import type { Observable } from 'rxjs';
import { forkJoin, map } from 'rxjs';
import type { BookingFromState } from '../model/booking/booking-from-state';
import { dataOf } from './failure';
import type { GraphqlResult } from './graphql-client';
import type { NavApiService } from './nav-api-service';

/** The most operations that the reservation system accepts in one request. */
const LIMIT = 12;

export interface BatchRequest {
  /** The operations' names, in the order of the requests. */
  names: string[];
  batchRequest: string;
  variables: Record<string, unknown>;
}

/**
 * Puts one copy of the document for each request into a single document. The names of a copy's operation and variables end in the request's
 * index.
 */
export function buildBatchRequest(
  document: string,
  requests: readonly object[],
  fragments: readonly { fragment: string }[] = [],
): BatchRequest {
  const names: string[] = [];
  const variables: BatchRequest['variables'] = {};
  const copies = requests.map((request, index) => {
    for (const [name, value] of Object.entries(request)) variables[`${name}${index}`] = value;
    return document
      .replace(/\w+(?=\s*\()/, (name) => {
        names.push(`${name}${index}`);
        return `${name}${index}`;
      })
      .replace(/\$\w+/g, (variable) => `${variable}${index}`);
  });
  return { names, batchRequest: [...copies, ...fragments.map(({ fragment }) => fragment)].join('\n'), variables };
}

/** The answers of a batch, with the session's booking if the document requested it too. */
export interface BatchData<T> extends BookingFromState {
  /** One for each operation, in the order of the requests; undefined for one that failed. */
  mappedResponses: (T | undefined)[];
}

/** Lists a batch's answers. Without data the whole request failed, and the result has no data either. */
export function mapBatchResponses<T>(response: GraphqlResult<object>, names: readonly string[]): GraphqlResult<BatchData<T>> {
  if (!response.data) return { ...response, data: null };
  const data = response.data as Record<string, T | undefined> & BookingFromState;
  // The answer to a single operation has its own name, without the index.
  const keys = names.length === 1 ? names.map((name) => name.slice(0, -1)) : names;
  return { ...response, data: { mappedResponses: keys.map((key) => data[key]), bookingFromState: data.bookingFromState } };
}

/** Runs the document for each of up to twelve requests, all in one call, and lists the answers. Fails if there are none. */
export function readBatch<T extends object>(
  navApi: Pick<NavApiService, 'graph'>,
  name: string,
  document: string,
  requests: readonly object[],
  fragments?: readonly { fragment: string }[],
): Observable<GraphqlResult<BatchData<T>> & { data: BatchData<T> }> {
  const { names, batchRequest, variables } = buildBatchRequest(document, requests, fragments);
  return navApi.graph<T>({ name, query: batchRequest, variables }).pipe(
    map((response) => {
      const data = dataOf(response);
      // The answer to a single operation isn't nested under its name.
      const mappedResponses = names.length > 1 ? mapBatchResponses<T>(response, names).data!.mappedResponses : [data];
      return { ...response, data: { mappedResponses } };
    }),
  );
}

/** Sends the items in as many parallel requests as it takes, and lists the results in order. Without items it completes without a value. */
export function sendInBatches<Item, Result>(
  items: readonly Item[],
  send: (batch: Item[]) => Observable<Result>,
  size = LIMIT,
): Observable<Result[]> {
  const step = size < 1 || size > LIMIT ? LIMIT : size;
  const batches: Observable<Result>[] = [];
  for (let start = 0; start < items.length; start += step) batches.push(send(items.slice(start, start + step)));
  return forkJoin(batches);
}
