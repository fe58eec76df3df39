import { inject, Injectable, signal } from '@angular/core';
import type { Auth0Client, DecodedToken, ICache, WrappedCacheEntry } from '@auth0/auth0-spa-js';
import type { Observable } from 'rxjs';
import { defer, EMPTY, filter, firstValueFrom, from, fromEvent, merge, take, timeout } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { lazily } from '../../platform/loading/lazily';
import { LOGOUT } from '../account/user-documents';
import { NO_ANSWER } from '../api/failure';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { KVQ_CONFIG } from '../config/config-tokens';
import { isRefusal } from '../session/login-refusal';
import { AUTH0_CLIENT_OPTIONS } from './auth0-client-options';
import { IdentityState } from './identity-state';
import { SecureTokenStore } from './secure-token-store';
import { StorageTokenCache } from './storage-token-cache';

/** The client's entries by their keys. */
type Entries = Map<string, unknown>;

/** The key of the entry with the tokens names what they were granted for. */
const HOLDS_TOKENS = 'offline_access';

/** Keeps the session of a traveller who signs in on the identity provider's own pages. */
@Injectable({ providedIn: 'root' })
export class HostedLogin {
  private readonly config = inject(KVQ_CONFIG).auth0Config;
  private readonly api = inject(VexaApiService);
  private readonly options = inject(AUTH0_CLIENT_OPTIONS);
  private readonly tokens = inject(SecureTokenStore);
  private readonly state = inject(IdentityState);
  private readonly browser = inject(BrowserService);
  private readonly platform = inject(PlatformService);
  private readonly analytics = inject(GoogleAnalyticsService);

  private client?: Promise<Auth0Client>;
  private loginInProgress = false;
  /** Whether what the provider's page brought back is being redeemed. */
  readonly loggingIn = signal(false);

  /** Emits once the login page is open. While one is open already, it ends without a value. */
  loginUser(target: string, signup: boolean): Observable<void> {
    return defer(() => (this.loginInProgress ? EMPTY : this.openLogin(target, signup)));
  }

  /** Takes what a login brought back, and gives the path that it was begun for. */
  async redeem(link: string): Promise<string> {
    this.loggingIn.set(true);
    try {
      const { appState } = await (await this.load()).handleRedirectCallback<{ target?: string }>(link);
      const { pathname, search } = new URL(appState?.target ?? '/', location.origin);
      return pathname + search;
    } finally {
      // A failure opens another of the provider's pages, which an iPhone refuses while one is open.
      await this.browser.close();
    }
  }

  endLogin() {
    this.loginInProgress = false;
    this.loggingIn.set(false);
  }

  /** Whether a session was kept here. It may have ended at the provider since. */
  async hasSession() {
    return !!(await this.storedTokens());
  }

  /** What the provider says of the traveller; nothing without a session. */
  async getUser() {
    return (await this.stored<{ decodedToken: DecodedToken }>('@@user@@'))?.decodedToken.user ?? null;
  }

  /** The access token, renewed when it has run out; none when the session is over. Trouble on the way is a failure. */
  async getToken(): Promise<string | null> {
    const { body, expiresAt = 0 } = (await this.storedTokens()) ?? {};
    if (!body) return null;
    // Nobody loads the client for a token that is still good.
    if (body.access_token && expiresAt - 60 > Date.now() / 1000) return body.access_token;
    const token = await this.renew();
    if (token) return token;
    await this.forget();
    this.state.clearAuthProperties();
    return null;
  }

  /** What the client has kept here. */
  async entries(): Promise<Entries> {
    const keys = await this.ownKeys();
    return new Map(await Promise.all(keys.map(async (key) => [key, await firstValueFrom(this.tokens.getItem(key))] as const)));
  }

  /**
   * Has the provider end a session that is forgotten here. Resolves with whether its page is open, which leads back by a link. Whatever
   * comes of it, the traveller has left.
   */
  async logout(left: Entries, onClosed: () => void): Promise<boolean> {
    let isOpen = false;
    const openUrl = async (url: string) => {
      isOpen = await this.openPage(url, onClosed);
    };
    try {
      // The client of whoever leaves: the next traveller's tokens are not its business.
      const client = await this.create(cacheOf(left));
      await firstValueFrom(from(this.revokeTokens(client, left)).pipe(timeout(10_000))).catch(() => undefined);
      await client.logout({ logoutParams: { returnTo: this.options.logoutReturnTo }, openUrl });
    } catch (error) {
      console.warn('[AUTH] The log-out page could not be opened:', error);
    }
    return isOpen;
  }

  /** Forgets the tokens. The client reads them at each call, and so forgets them too. */
  async forget() {
    const keys = await this.ownKeys();
    await Promise.allSettled(keys.map((key) => firstValueFrom(this.tokens.removeItem(key))));
  }

  private async openLogin(target: string, signup: boolean) {
    this.loginInProgress = true;
    if (this.platform.isMobile()) {
      const [title, path] = signup ? ['Sign up', '/u/signup'] : ['Log in', '/u/login'];
      this.analytics.pushPageView(`${title} | Tavro Airways`, path);
    }
    const { redirectUri, extPlatform } = this.options;
    const openUrl = async (url: string) => {
      this.loginInProgress = await this.openPage(url, () => (this.loginInProgress = false));
    };
    try {
      const client = await this.load();
      await client.loginWithRedirect({
        appState: { target },
        authorizationParams: { redirect_uri: redirectUri, 'ext-platform': extPlatform, ...(signup && { screen_hint: 'signup' }) },
        fragment: fragmentOf(target),
        openUrl,
      });
    } catch (error) {
      this.loginInProgress = false;
      throw error;
    }
  }

  /** Resolves with whether the page is open; without a network the offline page shows in its place. */
  private async openPage(url: string, onClosed: () => void) {
    const isOpen = await this.browser.openPage(url, { target: '_self', presentationStyle: 'fullscreen' });
    // In a browser the app's own window goes there, and a traveller who goes back finds the app as it was.
    const cameBack$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(filter(({ persisted }) => persisted));
    if (isOpen) merge(this.browser.browserFinished$, cameBack$).pipe(take(1)).subscribe(onClosed);
    return isOpen;
  }

  private async renew() {
    try {
      return await (await this.load()).getTokenSilently();
    } catch (error) {
      if (isRefusal(error)) return undefined;
      throw noAnswer(error);
    }
  }

  private async revokeTokens(client: Auth0Client, left: Entries) {
    // The gateway wants a token that still holds, and a renewal uses the refresh token up.
    const token = await client.getTokenSilently();
    const refreshToken = tokensAmong(left)?.body?.refresh_token;
    if (!refreshToken) return;
    const request = { ...LOGOUT, variables: { input: { refreshToken } } };
    const options = { withAuth: false, headers: { Authorization: `Bearer ${token}` } };
    await firstValueFrom(this.api.graphMutation(request, VexaServiceName.UserService, options));
  }

  private load(): Promise<Auth0Client> {
    this.client ??= this.create(new StorageTokenCache(this.tokens));
    // One that could not be loaded is asked for again.
    this.client.catch(() => (this.client = undefined));
    return this.client;
  }

  private async create(cache: ICache) {
    const { createIdentityClient } = await lazily(() => import('./create-identity-client'));
    const { clientId, domain, audience } = this.config;
    return createIdentityClient({
      clientId,
      domain,
      cache,
      useRefreshTokens: true,
      useRefreshTokensFallback: false,
      // The phone may end the app while the provider's page is open, and the session storage with it. An iPhone's web view has
      // cookies only with `CapacitorCookies` in capacitor.config.json.
      useCookiesForTransactions: true,
      // A phone's clock may be hours ahead, and the identity token has just come from the provider itself.
      leeway: 86_400,
      authorizationParams: { audience, redirect_uri: this.options.redirectUri },
    });
  }

  private storedTokens() {
    return this.stored<WrappedCacheEntry>(HOLDS_TOKENS);
  }

  private async stored<T>(part: string) {
    const key = (await this.ownKeys()).find((each) => each.includes(part));
    return key ? firstValueFrom(this.tokens.getItem<T>(key)) : null;
  }

  private async ownKeys() {
    return (await firstValueFrom(this.tokens.getAllKeys())).filter((key) => key.includes(this.config.clientId));
  }
}

/** The query of the path, for the provider's pages. */
function fragmentOf(target: string) {
  const parameters = [...new URLSearchParams(target.split('?')[1])];
  return parameters.map(([key, value]) => `&${key}=${value}`).join('');
}

const tokensAmong = (entries: Entries) =>
  [...entries].find(([key]) => key.includes(HOLDS_TOKENS))?.[1] as Partial<WrappedCacheEntry> | undefined;

const cacheOf = (entries: Entries): ICache => ({
  get: <T>(key: string) => entries.get(key) as T | undefined,
  set: (key, entry) => void entries.set(key, entry),
  remove: (key) => void entries.delete(key),
  allKeys: () => [...entries.keys()],
});

/** In the form that the callers of the gateway read, and none that is reported: being offline is no fault. */
const noAnswer = (error: unknown) =>
  new Error(JSON.stringify({ error: { errors: [{ code: NO_ANSWER, message: String(error) }] }, report: false }));
