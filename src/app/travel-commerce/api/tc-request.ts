import { inject } from '@angular/core';
import { TC_BASE_PATH } from '../../core/config/config-tokens';
import { resolveManipulatedRequest } from './resolve-manipulated-request';
import { TC_HTTP_CLIENT, TC_SESSION_SERVICE } from './travel-commerce-tokens';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** An answer from travel commerce. */
export interface TcAnswer<T> {
  data?: T | null;
}

/** How to call an operation: its HTTP method and path, and what its arguments mean, in order. */
interface TcOperation {
  /** "GET /api/tc/v1/order/items/{itemKey}". */
  route: `${Method} /${string}`;
  /** Each is "body", a name in the path's braces, or a key of the query, which is case-sensitive. */
  takes?: readonly string[];
  /** Whether the answer contains JSON. */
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
 * Creates the operations of a travel-commerce client, each from a one-line description. An operation sends its request when it is called,
 * and resolves with the unchanged answer.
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
