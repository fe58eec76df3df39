import { inject } from '@angular/core';
import { TC_BASE_PATH } from '../../core/config/config-tokens';
import { resolveManipulatedRequest } from './resolve-manipulated-request';
import { TC_HTTP_CLIENT, TC_SESSION_SERVICE } from './travel-commerce-tokens';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** What travel commerce answers with. */
export interface TcAnswer<T> {
  data?: T | null;
}

/** How an operation is called: its HTTP method and path, and what its arguments are, in their order. */
interface TcOperation {
  /** "GET /api/tc/v1/order/items/{itemKey}". */
  route: `${Method} /${string}`;
  /** "body", a name in the path's braces, or else a key of the query, whose capitals matter. */
  takes?: readonly string[];
  /** Whether the answer holds JSON. */
  answers?: boolean;
}

const isAbsent = (value: unknown) => value === null || value === undefined;

function addressOf(path: string, names: readonly string[], values: readonly unknown[]) {
  let address = path;
  const query: string[] = [];
  names.forEach((name, i) => {
    const value = values[i];
    const encoded = encodeURIComponent(String(value));
    if (path.includes(`{${name}}`)) {
      if (isAbsent(value)) throw new Error(`The parameter '${name}' must be defined.`);
      address = address.replace(`{${name}}`, () => encoded);
    } else if (name !== 'body') {
      if (value === null && name.toLowerCase() === 'storetosession') throw new Error("The parameter 'storeToSession' cannot be null.");
      if (!isAbsent(value)) query.push(`${name}=${encoded}`);
    }
  });
  return [address, ...(query.length ? [query.join('&')] : [])].join('?');
}

/**
 * Makes the operations of a travel-commerce client, each from one line that tells how it is called. An operation sends when it is
 * called, and its promise gives the answer as it came.
 */
export function tcOperations() {
  const [base, http, session] = [inject(TC_BASE_PATH), inject(TC_HTTP_CLIENT), inject(TC_SESSION_SERVICE, { optional: true })];

  return <Arguments extends unknown[], Answer = unknown>({ route, takes = [], answers = false }: TcOperation) =>
    async (...values: Arguments): Promise<Answer> => {
      const [method, path] = route.split(' ') as [Method, string];
      const body = takes.includes('body') ? JSON.stringify(values[takes.indexOf('body')]) : undefined;
      const own = `${base}${addressOf(path, takes, values)}`;
      const ownHeaders: Record<string, string> = {
        ...(takes.includes('body') && { 'Content-Type': 'application/json' }),
        ...(answers && { Accept: 'application/json' }),
      };
      const adapted = session && (await resolveManipulatedRequest(session.manipulateRequest(own, method, ownHeaders, body)));
      const { updatedUrl: url = own, updatedHeaders: headers = ownHeaders, updatedContent: content = body } = adapted ?? {};
      if (method === 'GET') return http.get<Answer>(url, headers);
      return http[method.toLowerCase() as 'post' | 'put' | 'patch' | 'delete']<Answer>(url, content, headers);
    };
}
