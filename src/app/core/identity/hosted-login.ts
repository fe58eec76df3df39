import { inject, Injectable, signal } from '@angular/core';
import type { Auth0Client, DecodedToken, ICache, WrappedCacheEntry } from '@auth0/auth0-spa-js';
import { Capacitor } from '@capacitor/core';
import type { Observable } from 'rxjs';
import { defer, EMPTY, filter, firstValueFrom, from, merge, take, timeout } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { pageRestored } from '../../platform/browser/page-restored';
import { PlatformService } from '../../platform/device/platform-service';
import { lazily } from '../../platform/loading/lazily';
import { LOGOUT } from '../account/logout-document';
import { NO_ANSWER } from '../api/failure';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { KVQ_CONFIG } from '../config/config-tokens';
import { StoreService } from '../state/store-service';
import { AUTH0_CLIENT_OPTIONS } from './auth0-client-options';
import { IdentityState } from './identity-state';
import { isLoginOver } from './renewal-refusal';
import { SecureTokenStore } from './secure-token-store';
import { StorageTokenCache } from './storage-token-cache';

/** The identity client's stored entries by key. */
type Entries = Map<string, unknown>;

/** The key of the entry with the tokens contains the scopes they were granted for, and this is one of them. */
const HOLDS_TOKENS = 'offline_access';

/** Keeps the session of a traveller who signs in on the identity provider's own pages. */
@Injectable({ providedIn: 'root' })
export class HostedLogin {
  private readonly config = inject(KVQ_CONFIG).auth0Config;
  private readonly api = inject(VexaApiService);
  private readonly options = inject(AUTH0_CLIENT_OPTIONS);
  private readonly tokens = inject(SecureTokenStore);
  private readonly state = inject(IdentityState);
  private readonly store = inject(StoreService);
  private readonly browser = inject(BrowserService);
  private readonly platform = inject(PlatformService);
  private readonly analytics = inject(GoogleAnalyticsService);

  private client?: Promise<Auth0Client>;
  private loginInProgress = false;
  /** Whether a login that has returned from the provider's page is being completed. */
  readonly loggingIn = signal(false);

  /** Emits once the login page is open. Completes without a value if one is already open. */
  loginUser(target: string, signup: boolean): Observable<void> {
    return defer(() => (this.loginInProgress ? EMPTY : this.openLogin(target, signup)));
  }

  /** Completes a login from the link that it returned with, and returns the path that it was started for. */
  async redeem(link: string): Promise<string> {
    this.loggingIn.set(true);
    try {
      const { appState } = await (await this.load()).handleRedirectCallback<{ target?: string }>(link);
      const { pathname, search } = new URL(appState?.target ?? '/', location.origin);
      return pathname + search;
    } finally {
      // After a failure the app opens another of the provider's pages, which an iPhone refuses while this one is open.
      await this.browser.close();
    }
  }

  endLogin() {
    this.loginInProgress = false;
    this.loggingIn.set(false);
  }

  /** Whether a session is stored on this device. The provider may have ended it since. */
  async hasSession() {
    return !!(await this.storedTokens());
  }

  /** The stored access token, which may have expired. */
  async storedToken() {
    return (await this.storedTokens())?.body?.access_token;
  }

  /** The provider's profile of the traveller, or null without a session. */
  async getUser() {
    return (await this.stored<{ decodedToken: DecodedToken }>('@@user@@'))?.decodedToken.user ?? null;
  }

  /** Returns the access token, renewed if it has expired, or null if the session is over. Fails if the provider doesn't answer. */
  async getToken(): Promise<string | null> {
    const { body, expiresAt = 0 } = (await this.storedTokens()) ?? {};
    if (!body) return null;
    // A valid token doesn't need the identity client, which would have to be loaded first.
    if (body.access_token && expiresAt - 60 > Date.now() / 1000) return body.access_token;
    const token = await this.renew();
    if (token) return token;
    await this.forget();
    void this.state.endLogin('refused');
    return null;
  }

  /** The entries that the identity client has stored on this device. */
  async entries(): Promise<Entries> {
    const keys = await this.ownKeys();
    return new Map(await Promise.all(keys.map(async (key) => [key, await firstValueFrom(this.tokens.getItem(key))] as const)));
  }

  /**
   * Ends a session at the provider after its tokens were removed from this device. Resolves with whether the provider's log-out page is
   * open, which returns to the app by a link. Never fails, because the traveller is already signed out.
   */
  async logout(left: Entries, onClosed: () => void): Promise<boolean> {
    let isOpen = false;
    const openUrl = async (url: string) => {
      isOpen = await this.openPage(url, onClosed);
    };
    try {
      // A client of its own, so that it can't touch the next traveller's tokens.
      const client = await this.create(cacheOf(left));
      await firstValueFrom(from(this.revokeTokens(client, left)).pipe(timeout(10_000))).catch(() => undefined);
      await client.logout({ logoutParams: { returnTo: this.options.logoutReturnTo }, openUrl });
    } catch (error) {
      console.warn('[AUTH] The log-out page could not be opened:', error);
    }
    return isOpen;
  }

  /** Removes the tokens from this device. The client reads them at each call, so it forgets them too. */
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
      // The page also closes when the login returns by its link. Another login must wait until that one is complete.
      this.loginInProgress = await this.openPage(url, () => (this.loginInProgress = this.loggingIn()));
    };
    try {
      const client = await this.load();
      // The provider may still remember somebody who is no longer logged in here: a log-out may not have reached it, and a login may have
      // ended by itself. Without a password, the next person on this device would be in that member's account.
      const prompt = (await this.hasSession()) ? undefined : 'login';
      const screen = signup ? 'signup' : undefined;
      await client.loginWithRedirect({
        appState: { target },
        authorizationParams: { redirect_uri: redirectUri, 'ext-platform': extPlatform, screen_hint: screen, prompt },
        fragment: fragmentOf(target),
        openUrl,
      });
    } catch (error) {
      this.loginInProgress = false;
      throw error;
    }
  }

  /** Resolves with whether the page is open. Without a network, the offline page shows instead. */
  private async openPage(url: string, onClosed: () => void) {
    const isOpen = await this.browser.openPage(url, { target: '_self', presentationStyle: 'fullscreen' });
    // In a browser the page replaces the app. A traveller who goes back finds the app as it was.
    if (isOpen) merge(this.browser.browserFinished$, pageRestored(), this.closedByAndroid()).pipe(take(1)).subscribe(onClosed);
    return isOpen;
  }

  /** Android closes the page without an event when the traveller, perhaps after reading an email, returns by the app's icon. */
  private closedByAndroid() {
    return Capacitor.getPlatform() === 'android' ? this.store.appIsOpen$.pipe(filter(Boolean)) : EMPTY;
  }

  private async renew() {
    try {
      return await (await this.load()).getTokenSilently();
    } catch (error) {
      if (isLoginOver(error)) return undefined;
      throw noAnswer(error);
    }
  }

  private async revokeTokens(client: Auth0Client, left: Entries) {
    // The gateway needs a valid access token. A renewal replaces the refresh token, so read that one afterwards.
    const token = await client.getTokenSilently();
    const refreshToken = tokensAmong(left)?.body?.refresh_token;
    if (!refreshToken) return;
    const request = { ...LOGOUT, variables: { input: { refreshToken } } };
    const options = { withAuth: false, headers: { Authorization: `Bearer ${token}` } };
    await firstValueFrom(this.api.graphMutation(request, VexaServiceName.UserService, options));
  }

  private load(): Promise<Auth0Client> {
    this.client ??= this.create(new StorageTokenCache(this.tokens));
    // If loading fails, the next call tries again.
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
      // The phone may close the app while the provider's page is open, which clears the session storage. An iPhone's web view has cookies
      // only with `CapacitorCookies` in capacitor.config.json. In a browser, all tabs would share the cookie, and each login would overwrite
      // the one that another tab has begun.
      useCookiesForTransactions: Capacitor.isNativePlatform(),
      // A phone's clock may be hours ahead. The identity token has just come from the provider, so it can be trusted.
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

/** The path's query as a fragment for the provider's pages, but without the last name, which opens the trip together with its code. */
function fragmentOf(target: string) {
  const parameters = [...new URLSearchParams(target.split('?')[1])].filter(([key]) => key !== 'lastName');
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

/** Has the same form as the gateway's failures. It isn't reported, because being offline is no fault. */
const noAnswer = (error: unknown) =>
  new Error(JSON.stringify({ error: { errors: [{ code: NO_ANSWER, message: String(error) }] }, report: false }));
