import { clock } from './clock';
/** The prefix of the airline's own claims. */
const ORIGIN = 'https://www.tavroairways.example';
export const CUSTOMER_NUMBER_CLAIM = `${ORIGIN}/customer_number`;
export const PROGRAM_NUMBER_CLAIM = `${ORIGIN}/customer_program_number`;

export interface Claims {
  sub: string;
  /** Seconds since the epoch. */
  exp: number;
  [claim: string]: unknown;
}

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

/** A token like the identity provider's. Its signature is a fixed text, because nothing on this machine checks it. */
export const writeToken = (claims: Claims) => `${encode({ alg: 'RS256', typ: 'JWT', kid: 'sandbox' })}.${encode(claims)}.c2FuZGJveA`;

/** The claims of a token that is still valid. */
export function readToken(token = ''): Claims | undefined {
  try {
    const claims = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()) as Claims;
    return claims.exp * 1000 > clock.now() ? claims : undefined;
  } catch {
    return undefined;
  }
}
