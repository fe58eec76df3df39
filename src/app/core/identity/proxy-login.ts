import { inject, Injectable } from '@angular/core';
import { firstValueFrom, timeout } from 'rxjs';
import { isRefusal } from '../session/login-refusal';
import type { ProxyTokenSet } from './auth-proxy-service';
import { AuthProxyService } from './auth-proxy-service';
import { IdentityState } from './identity-state';
import { SecureTokenStore } from './secure-token-store';

/** The stored tokens of a traveller who signed in on the app's own pages. */
export interface ProxyTokenRecord extends ProxyTokenSet {
  /** Epoch milliseconds. */
  receivedAt: number;
}

export type ProxySession = ProxyTokenRecord & { refreshToken: string };

const RECORD = 'tavro-auth-proxy-tokens';
/** An access token counts as expired this long before it really is. */
const PROXY_TOKEN_EXPIRY_SKEW_MS = 30_000;

export const proxyAccessTokenExpired = ({ expiresIn, receivedAt }: Partial<ProxyTokenRecord>) =>
  !expiresIn || !receivedAt || Date.now() >= receivedAt + expiresIn * 1000 - PROXY_TOKEN_EXPIRY_SKEW_MS;

/** Keeps the session of a traveller who signed in on the app's own pages, through the gateway's login proxy. */
@Injectable({ providedIn: 'root' })
export class ProxyLogin {
  private readonly proxy = inject(AuthProxyService);
  private readonly tokens = inject(SecureTokenStore);
  private readonly state = inject(IdentityState);
  private renewal?: Promise<string | null>;

  /** The stored session, or null if the traveller signed in elsewhere or not at all. */
  async session(): Promise<ProxySession | null> {
    const record = await firstValueFrom(this.tokens.getItem<ProxyTokenRecord>(RECORD));
    return record?.refreshToken ? (record as ProxySession) : null;
  }

  async keep(tokens: ProxyTokenSet) {
    const record: ProxyTokenRecord = { ...tokens, receivedAt: Date.now() };
    await firstValueFrom(this.tokens.setItem(RECORD, record));
  }

  /** The access token, renewed if it has expired. */
  async getToken(session: ProxySession) {
    return session.accessToken && !proxyAccessTokenExpired(session) ? session.accessToken : this.refreshViaProxy(session.refreshToken);
  }

  /** Returns a new access token, or null if the session is over. If the gateway doesn't answer, it fails and keeps the session. */
  refreshViaProxy(refreshToken: string): Promise<string | null> {
    // Using a refresh token twice ends the session, so simultaneous callers share one renewal, which none of them can cancel.
    this.renewal ??= alone(() => this.refresh(refreshToken)).finally(() => (this.renewal = undefined));
    return this.renewal;
  }

  /** Ends a session that the provider no longer accepts. */
  async rollbackProxyAuth() {
    await this.forget();
    void this.state.endLogin('refused');
  }

  /** Ends the session at the provider too. Ignores failures, because the traveller is already signed out. */
  async logout({ refreshToken }: ProxySession) {
    await firstValueFrom(this.proxy.logout(refreshToken).pipe(timeout(10_000))).catch(() => undefined);
  }

  async forget() {
    await firstValueFrom(this.tokens.removeItem(RECORD)).catch(() => undefined);
  }

  private async refresh(presented: string) {
    const stored = await this.session();
    if (!stored) return null;
    // Another tab has already renewed the token.
    if (stored.refreshToken !== presented && stored.accessToken && !proxyAccessTokenExpired(stored)) return stored.accessToken;
    const tokens = await this.askForTokens(stored.refreshToken);
    // The traveller has signed out in the meantime and stays signed out.
    if ((await this.session())?.refreshToken !== stored.refreshToken) return null;
    if (!tokens?.accessToken) {
      await this.rollbackProxyAuth();
      return null;
    }
    await this.keep(tokens);
    return tokens.accessToken;
  }

  private async askForTokens(refreshToken: string) {
    try {
      return (await firstValueFrom(this.proxy.refresh(refreshToken).pipe(timeout(30_000)))).data;
    } catch (error) {
      if (isRefusal(error)) return null;
      throw error;
    }
  }
}

/** Runs one renewal at a time, because all tabs of a browser share the stored session. Older web views have no locks, but only one tab. */
const alone = async <T>(work: () => Promise<T>): Promise<T> => ('locks' in navigator ? navigator.locks.request(RECORD, work) : work());
