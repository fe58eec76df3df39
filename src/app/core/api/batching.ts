import type { Observable } from 'rxjs';
import { forkJoin, map } from 'rxjs';
import type { BookingFromState } from '../model/booking/booking-from-state';
import { dataOf } from './failure';
import type { GraphqlResult } from './graphql-client';
import type { NavApiService } from './nav-api-service';

/** The reservation system takes no more operations in one request. */
const LIMIT = 12;

export interface BatchRequest {
  /** The operations' names, in the order of the requests. */
  names: string[];
  batchRequest: string;
  variables: Record<string, unknown>;
}

/** Puts one copy of the document for each request into a single document; a request's index ends its operation's and variables' names. */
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

/** With the session's booking, when the document asked for it too. */
export interface BatchData<T> extends BookingFromState {
  /** One for each operation, in the order of the requests; an operation that failed has none. */
  mappedResponses: (T | undefined)[];
}

/** Lists a batch's answers. An answer without data stays without: the whole request failed. */
export function mapBatchResponses<T>(response: GraphqlResult<object>, names: readonly string[]): GraphqlResult<BatchData<T>> {
  if (!response.data) return { ...response, data: null };
  const data = response.data as Record<string, T | undefined> & BookingFromState;
  // A single operation answers under its own name, without the index.
  const keys = names.length === 1 ? names.map((name) => name.slice(0, -1)) : names;
  return { ...response, data: { mappedResponses: keys.map((key) => data[key]), bookingFromState: data.bookingFromState } };
}

/** Asks the document's question once for each of up to twelve requests, all in one, and lists the answers. Fails when none came. */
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
      // A single operation answers without its name around it.
      const mappedResponses = names.length > 1 ? mapBatchResponses<T>(response, names).data!.mappedResponses : [data];
      return { ...response, data: { mappedResponses } };
    }),
  );
}

/** Sends the items in as many requests as it takes, all at once, and lists their results in order. Without items nothing comes. */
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
