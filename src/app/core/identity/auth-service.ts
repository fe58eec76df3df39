import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { GenericError } from '@auth0/auth0-spa-js';
import { Capacitor } from '@capacitor/core';
import { jwtDecode } from 'jwt-decode';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, firstValueFrom, NEVER, race, retry, Subject, throwError, timer } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { pageRestored } from '../../platform/browser/page-restored';
import { isSiteThere } from '../../platform/loading/missing-scripts';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { CatalogueMessages } from '../../platform/notifications/catalogue-messages';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService } from '../../platform/notifications/notification-service';
import { UnreadMessages } from '../../platform/notifications/unread-messages';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { IdentityTokens } from '../api/identity-tokens';
import { quietRefusal } from '../api/late-refusal';
import type { IdentityProfile } from '../model/account';
import { ApiErrorCode, ApiErrors } from '../model/api-errors';
import { openOfflinePage } from '../navigation/offline-routes';
import { isRefusal } from '../session/login-refusal';
import { SessionEnd } from '../session/session-life';
import { SessionUpgrade } from '../session/session-upgrade';
import { StoreService } from '../state/store-service';
import { AccountLoading } from './account-loading';
import type { ProxyTokenSet } from './auth-proxy-service';
import { HostedLogin } from './hosted-login';
import { IdentityState } from './identity-state';
import { LoginReturn } from './login-return';
import type { ProxySession } from './proxy-login';
import { ProxyLogin } from './proxy-login';

const LOGIN_FAILED = "Oops! That didn't work. Please try again or contact us for support.";
const COOKIES_BLOCKED = 'Your browser blocks cookies. Please allow them for this site, reload the page, and log in again.';
/** The provider's own words aren't shown, because anybody could put a text into such a link. */
const VERIFY_EMAIL = 'Please verify your email address with the link that we emailed you, and log in again.';
/** Remembers the failure while the provider's log-out page is open, which in a browser replaces the app. */
const LOGIN_HAS_FAILED = 'tavro-login-has-failed';

/**
 * Signs the traveller in and out. There are two ways to log in: `ProxyLogin` for the app's own login pages, `HostedLogin` for the identity
 * provider's. Stored proxy tokens mean that the session belongs to `ProxyLogin`.
 */
@Injectable({ providedIn: 'root' })
export class AuthService extends IdentityTokens {
  private readonly store = inject(StoreService);
  private readonly state = inject(IdentityState);
  private readonly proxy = inject(ProxyLogin);
  private readonly hosted = inject(HostedLogin);
  private readonly account = inject(AccountLoading);
  private readonly loginReturn = inject(LoginReturn);
  private readonly network = inject(NetworkService);
  private readonly browser = inject(BrowserService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly notifications = inject(NotificationService);
  private readonly catalogue = inject(CatalogueMessages);
  private readonly message = failureMessage();
  private readonly unread = inject(UnreadMessages);
  private readonly router = inject(Router);

  private readonly accountIsMissing = signal(false);
  /** Whether the last attempt to load the account has failed. */
  readonly isAccountMissing = this.accountIsMissing.asReadonly();
  private readonly impatience = new Subject<void>();
  private restoring = false;
  /** True from the start of a log-out until the provider has dealt with it. */
  private loggingOut = false;
  /** Makes the login fail that is being completed. */
  private refuseLogin?: () => void;

  constructor() {
    super();
    inject(SessionUpgrade).refused$.subscribe(() => void this.forgetSession('refused', SessionEnd.LoginFailed));
    // Messages kept for the return from the log-out page are out of date after any other start.
    if (!location.search.includes('logout=')) this.unread.take();
    pageRestored().subscribe(() => void this.startAnewForMember());
    this.handleAuth0Response();
  }

  /** Whether a login on the provider's pages is being completed. */
  get loggingIn() {
    return this.hosted.loggingIn();
  }

  override get currentAuth0Token() {
    return this.state.currentAuth0Token;
  }

  override get authTokenExpired() {
    return this.state.authTokenExpired;
  }

  override getAuth0Token(): Observable<string | null> {
    return defer(() => this.token());
  }

  override loginUser(path = this.router.url, signup = false): Observable<void> {
    return defer(() => {
      this.message.close();
      // The login page must not cover the outcome of a payment.
      return this.store.commitUnderWay.value ? EMPTY : this.hosted.loginUser(this.loginReturn.begin(path), signup);
    }).pipe(
      catchError((error: unknown) => {
        console.warn('[AUTH] The login page could not be opened:', error);
        return this.tellOfFailure((error as Error).name === 'SecurityError' ? COOKIES_BLOCKED : LOGIN_FAILED, error);
      }),
    );
  }

  /**
   * Signs the traveller out at once and informs the provider afterwards. Only one log-out runs at a time. `refused` means that the
   * traveller didn't ask for it, because the login was refused, and keeps their boarding passes. If the login isn't complete yet, it fails
   * instead, so that the traveller hears of it and keeps the trip in hand.
   */
  logoutUser(why?: 'refused'): Observable<void> {
    return defer(() => {
      if (why !== 'refused' || !this.refuseLogin) return this.loggingOut ? EMPTY : this.logout(why);
      this.refuseLogin();
      return EMPTY;
    });
  }

  /** Tries again to load the account, without waiting for the next automatic attempt. */
  loadAccountAgain() {
    this.accountIsMissing.set(false);
    this.impatience.next();
  }

  /** Sets up the session of a traveller who signed in on the app's own pages. If that fails, nothing of the session remains. */
  completeProxyAuth(tokens: ProxyTokenSet): Observable<void> {
    // Runs to the end once it has begun, even if the traveller leaves the page.
    return defer(() => this.startProxySession(tokens));
  }

  /** Handles links that return from a login or a log-out. After any other link the app checks again who is signed in. */
  handleAuth0Response(url = location.href) {
    if (/[?&]error=/.test(url)) void this.comeBackRefused(url);
    if (/[?&]code=/.test(url) && /[?&]state=/.test(url)) void this.redeem(url);
    else if (url.includes('logout=')) void this.comeBackSignedOut(url.includes('logout=refused') ? 'refused' : undefined);
    else this.restore();
  }

  private async token(): Promise<string | null> {
    const { signOuts } = this.state;
    const session = await this.proxy.session();
    const token = session ? await this.proxy.getToken(session) : await this.hosted.getToken();
    if (signOuts !== this.state.signOuts) return null;
    if (this.state.isOfAnother(token)) {
      void this.state.endLogin('refused').then(() => this.restore());
      // A request of the previous traveller must not be sent with this token.
      throw quietRefusal('H1');
    }
    if (token && token !== this.currentAuth0Token) this.state.receivedAuth0Token(token);
    return token;
  }

  private async startProxySession(tokens: ProxyTokenSet) {
    try {
      await this.hosted.forget();
      await this.proxy.keep(tokens);
      this.signInWith(tokens);
      await this.unlessRefused(firstValueFrom(this.account.load()));
    } catch (error) {
      await this.forgetSession('refused', SessionEnd.LoginFailed);
      throw error;
    }
    this.state.hasLogin = true;
    this.store.onLogInSubject.next(true);
    this.reportLogin();
  }

  /** Completes a login on the provider's pages and opens the page that it was started for. */
  private async redeem(link: string) {
    removeSession(LOGIN_HAS_FAILED);
    let target: string;
    try {
      target = await this.hosted.redeem(link);
      await this.proxy.forget();
      await this.unlessRefused(this.takeUpHostedSession());
    } catch (error) {
      this.hosted.endLogin();
      return this.handleFailedLogin(error as Partial<GenericError>);
    }
    this.state.hasLogin = true;
    this.store.onLogInSubject.next(true);
    await this.openPage(target).finally(() => this.hosted.endLogin());
    this.reportLogin();
  }

  /** On a phone, the page may still be open. Without its query, it would forget the search that it shows. */
  private async openPage(target: string) {
    const isOpen = Capacitor.isNativePlatform() && this.router.url.split('?')[0] === target;
    if (!isOpen) await this.router.navigateByUrl(target, { replaceUrl: true });
  }

  /** The account also counts as loaded if parts of it are missing, so this fails if the airline refuses the member's token meanwhile. */
  private async unlessRefused(accountLoaded: Promise<unknown>) {
    const refused = new Promise<never>((_, reject) => {
      this.refuseLogin = () => reject(quietRefusal(ApiErrorCode.IdentityTokenRefused));
    });
    try {
      await Promise.race([accountLoaded, refused]);
    } catch (error) {
      // The traveller reads that the login has failed.
      this.catalogue.close(ApiErrorCode.IdentityTokenRefused);
      throw error;
    } finally {
      this.refuseLogin = undefined;
    }
  }

  /** Closes the provider's page after a failure, because it would stay on top of the app. */
  private async comeBackRefused(link: string) {
    this.loginReturn.noteFailure();
    await this.browser.close();
    this.hosted.endLogin();
    await this.loginReturn.reopenPage();
    // Logins with other providers return without a state, to a page that says itself what is wrong.
    if (/[?&]state=/.test(link)) await this.tellOfFailure(/verify[^&]*email/i.test(link) ? VERIFY_EMAIL : LOGIN_FAILED);
  }

  private async handleFailedLogin({ message, error_description: description, error = '' }: Partial<GenericError>) {
    // The link doesn't belong to a login of this tab, or was already used. That is no reason to sign the traveller out.
    if (error === 'missing_transaction' || (error === 'state_mismatch' && (await this.hasStoredSession()))) return this.restore();
    this.loginReturn.noteFailure();
    const text = message || description || error;
    console.warn('[AUTH] handleRedirectCallback error:', text);
    if (/Issuer .* claim mismatch/i.test(text) || (error === 'invalid_token' && /iss/i.test(text))) {
      // The provider's name has changed since the login began.
      history.replaceState(history.state, '', location.origin);
      this.loginUser().subscribe();
      return;
    }
    writeSession(LOGIN_HAS_FAILED, true);
    // The provider would still remember the traveller, who has no button here to log out.
    if (!this.loggingOut) void this.logout('refused', SessionEnd.LoginFailed);
  }

  /** Restores the session stored on this device. If a service doesn't answer, the traveller stays signed in and the app tries again. */
  private restore() {
    if (this.restoring) return;
    this.restoring = true;
    defer(() => this.takeUpSession())
      .pipe(
        retry({ delay: (error, attempt) => (isRefusal(error) ? throwError(() => error as unknown) : this.nextChance(attempt)) }),
        finalize(() => {
          this.restoring = false;
          this.accountIsMissing.set(false);
        }),
      )
      .subscribe({ error: () => this.loggingOut || void this.forgetSession('refused') });
  }

  private async takeUpSession() {
    const session = await this.proxy.session();
    const token = session ? session.accessToken : await this.hosted.storedToken();
    // Somebody else has signed in in another tab since.
    if (this.state.isOfAnother(token)) await this.state.endLogin('refused');
    const isHosted = !session && (await this.hosted.hasSession());
    this.state.hasLogin ||= !!session || isHosted;
    if (session) await this.rehydrateProxySession(session);
    else if (isHosted) await this.takeUpHostedSession();
    else if (this.state.hasLogin) await this.state.endLogin();
    else if (this.store.authenticatedSubject.value !== false) this.store.authenticatedSubject.next(false);
  }

  private async rehydrateProxySession(session: ProxySession) {
    try {
      await this.proxy.getToken(session);
    } finally {
      // By now the session may have been renewed, or removed because the provider has ended it.
      const current = await this.proxy.session();
      if (current) this.signInWith(current);
    }
    if (this.store.authenticatedSubject.value) await firstValueFrom(this.account.load());
  }

  private async takeUpHostedSession() {
    try {
      await this.token();
    } finally {
      const user = await this.hosted.getUser();
      if (user) {
        this.state.setSignedIn();
        this.store.userProfileSubject.next(user);
      }
    }
    if (this.store.authenticatedSubject.value) await firstValueFrom(this.account.load());
  }

  /** A traveller who logs in and then goes back past the login page finds the page from before, which still takes them for a guest. */
  private async startAnewForMember() {
    const { authenticatedSubject, commitUnderWay } = this.store;
    if (authenticatedSubject.value || !(await this.hasStoredSession())) return;
    if ((await isSiteThere()) && !commitUnderWay.value) location.reload();
  }

  private async hasStoredSession() {
    return !!(await this.proxy.session()) || this.hosted.hasSession();
  }

  private signInWith({ accessToken = '', idToken }: ProxyTokenSet) {
    this.state.receivedAuth0Token(accessToken);
    this.state.setSignedIn();
    this.state.publishUserInfoFromIdToken(idToken);
  }

  private nextChance(attempt: number) {
    this.accountIsMissing.set(true);
    // `offlineToOnline$` only announces that the network is back. If the airline was merely busy, a timer has to start the next attempt.
    const isOffline = [ConnectivityState.NoNetwork, ConnectivityState.NoInternet].includes(this.network.connectivityState());
    return race(this.impatience, this.network.offlineToOnline$, isOffline ? NEVER : timer(Math.min(2 ** attempt, 60) * 1000));
  }

  private async logout(why?: 'refused', reason?: SessionEnd) {
    this.loggingOut = true;
    // In a browser the provider's log-out page replaces the app, and the traveller may not have read yet that a payment has failed.
    if (why === 'refused') this.unread.keep();
    const [ownPages, providersPages] = await Promise.all([this.proxy.session(), this.hosted.entries()]);
    // Sign out on this device first, so that it counts even if the traveller closes the app now.
    await this.forgetSession(why, reason);
    if (ownPages) await this.proxy.logout(ownPages);
    // The provider's page returns with a log-out link, unless the traveller closes it first.
    else if (await this.hosted.logout(providersPages, () => void this.endLogout())) return;
    await this.endLogout();
  }

  private async comeBackSignedOut(why?: 'refused') {
    await this.browser.close();
    const isOver = this.store.authenticatedSubject.value && !(await this.hasStoredSession());
    // The traveller has signed out in another tab.
    if (isOver) await this.forgetSession(why);
    else this.restore();
    await this.endLogout();
  }

  /** May be called twice for the provider's page: by its link and when it closes. */
  private async endLogout() {
    this.loggingOut = false;
    // In a browser the address still contains the log-out parameter.
    if (location.search.includes('logout=')) await this.router.navigateByUrl(location.pathname, { replaceUrl: true });
    for (const { message, options } of this.unread.take())
      if (message !== ApiErrors.ERROR_MAP[ApiErrorCode.IdentityTokenRefused]?.displayMessage)
        void this.notifications.showNotification(message, options);
    if (!readSession(LOGIN_HAS_FAILED)) return;
    removeSession(LOGIN_HAS_FAILED);
    await this.loginReturn.reopenPage();
    await this.tellOfFailure();
  }

  private async forgetSession(why?: 'refused', reason?: SessionEnd) {
    // Remove the tokens first, so that listeners who send a request after the sign-out can't use them.
    await Promise.all([this.proxy.forget(), this.hosted.forget()]);
    await this.state.endLogin(why, reason);
  }

  private reportLogin() {
    if (this.currentAuth0Token) this.analytics.handleAuthEvent(jwtDecode<IdentityProfile>(this.currentAuth0Token));
  }

  private async tellOfFailure(message = LOGIN_FAILED, failure?: unknown) {
    const isOffline = this.network.connectivityState() === ConnectivityState.NoNetwork;
    if (isOffline) await openOfflinePage(this.router);
    else this.message.tell(message, { failure, outlivesPage: true });
  }
}
