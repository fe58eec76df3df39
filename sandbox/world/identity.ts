import { createHash } from 'node:crypto';
import { clock } from './clock';
import type { Member } from './members';
import { CUSTOMER_NUMBER_CLAIM, PROGRAM_NUMBER_CLAIM, writeToken } from './tokens';

export interface TokenSet {
  accessToken: string;
  idToken: string;
  refreshToken: string;
  /** In seconds. */
  expiresIn: number;
}

/** How a session at the identity provider began, and who its tokens are for. */
export interface Grant {
  member: Member;
  event: 'login' | 'sign_up';
  /** The airline's address. The provider's own begins with it. */
  address: string;
  clientId: string;
  /** From the authorise request. The identity token must contain the same value. */
  nonce?: string;
}

/** The identity provider's open sessions, each under its one valid refresh token. */
export class Identity {
  private readonly grants = new Map<string, Grant>();
  private readonly handOffs = new Map<string, { grant: Grant; challenge: string }>();

  start(grant: Grant): TokenSet {
    const { member, event, address, clientId, nonce } = grant;
    const refreshToken = crypto.randomUUID();
    this.grants.set(refreshToken, grant);
    const now = Math.floor(clock.now() / 1000);
    const expiresIn = member.habits.tokenLife ?? 86_400;
    const common = { iss: `${address}/identity/`, sub: member.subject, iat: now, exp: now + expiresIn };
    const accessToken = writeToken({
      ...common,
      aud: ['sandbox-audience', `${address}/identity/userinfo`],
      azp: clientId,
      scope: 'openid profile email offline_access',
      auth_event: event,
      auth_method: member.subject.startsWith('auth0|') ? 'email' : member.subject.split('|')[0],
      [CUSTOMER_NUMBER_CLAIM]: member.customerNumber,
      [PROGRAM_NUMBER_CLAIM]: member.programNumber,
    });
    const { firstName, lastName } = member.profile;
    const name = [firstName, lastName].filter(Boolean).join(' ') || member.email;
    const idToken = writeToken({ ...common, aud: clientId, nonce, email: member.email, email_verified: true, name });
    return { accessToken, idToken, refreshToken, expiresIn };
  }

  /** Exchanges a refresh token, which is valid only once, for a new set of tokens. */
  renew(refreshToken: string): TokenSet | undefined {
    const grant = this.grants.get(refreshToken);
    this.revoke(refreshToken);
    return grant && this.start(grant);
  }

  revoke(refreshToken: string) {
    this.grants.delete(refreshToken);
  }

  /** A one-time code, valid only together with the verifier behind the challenge. */
  handOff(grant: Grant, challenge: string): string {
    const code = crypto.randomUUID();
    this.handOffs.set(code, { grant, challenge });
    return code;
  }

  redeem(code = '', verifier = ''): TokenSet | undefined {
    const handOff = this.handOffs.get(code);
    this.handOffs.delete(code);
    const proven = handOff?.challenge === createHash('sha256').update(verifier).digest('base64url');
    return handOff && proven ? this.start(handOff.grant) : undefined;
  }
}
