import type { HttpRequest } from '@angular/common/http';
import { record } from './failure';

/** Where requests carry the session's token. */
export type NavTokenSpot = 'authHeader' | 'token' | 'inputNavToken' | 'dotrezToken' | 'inputDotrezToken' | 'digitalApiToken';

export interface LocatedNavToken {
  /** Empty if the request has a place for the token, but no token in it. */
  requestNavToken: string | null | undefined;
  requestNavTokenType: NavTokenSpot;
}

/** The places for the token in the variables of a GraphQL request, in order of priority: the field, and whether it is inside `input`. */
const VARIABLES: [NavTokenSpot, string, boolean][] = [
  ['token', 'token', false],
  ['inputNavToken', 'navToken', true],
  ['dotrezToken', 'dotrezToken', false],
  ['inputDotrezToken', 'dotrezToken', true],
  ['digitalApiToken', 'digitalApiToken', false],
];

export function findRequestNavToken({ headers, body }: HttpRequest<unknown>): LocatedNavToken | undefined {
  const header = headers.get('Authorization');
  // A header with a scheme contains the identity token.
  if (header && !header.includes('Bearer')) return { requestNavToken: header, requestNavTokenType: 'authHeader' };
  const variables = record(record(body)['variables']);
  for (const [requestNavTokenType, field, inInput] of VARIABLES) {
    const holder = inInput ? record(variables['input']) : variables;
    if (field in holder) return { requestNavToken: holder[field] as string | null, requestNavTokenType };
  }
  return undefined;
}

export function replaceRequestNavToken(request: HttpRequest<unknown>, token: string, spot: NavTokenSpot): HttpRequest<unknown> {
  if (spot === 'authHeader') return request.clone({ setHeaders: { Authorization: token } });
  const [, field, inInput] = VARIABLES.find(([name]) => name === spot)!;
  const body = record(request.body);
  const variables = record(body['variables']);
  const changed = inInput ? { input: { ...record(variables['input']), [field]: token } } : { [field]: token };
  return request.clone({ body: { ...body, variables: { ...variables, ...changed } } });
}
