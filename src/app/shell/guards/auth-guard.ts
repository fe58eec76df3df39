import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, GuardResult, RouterStateSnapshot } from '@angular/router';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import type { Observable } from 'rxjs';
import { combineLatest, defaultIfEmpty, filter, first, map, merge, of, switchMap, timeout, timer } from 'rxjs';
import { EMBEDDED_AUTH_HOME_ROUTE } from '../../core/config/config-tokens';
import { AuthService } from '../../core/identity/auth-service';
import { WITHOUT_LOGIN } from '../../core/identity/login-return';
import { FeatureFlag } from '../../core/model/feature-flag';
import { isConfirmation } from '../../core/navigation/flow';
import { BACK_ONLINE } from '../../core/navigation/offline-routes';
import { MobileProfileRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NetworkService } from '../../platform/network/network-service';
import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { ShownHeader } from '../../ui/header/shown-header';
import { safeReturnUrl } from './safe-return-url';

const FLAGS_TIMEOUT_MILLIS = 10_000;
const USER_TIMEOUT_MILLIS = 1500;
const isLoginPage = (url: string) => /^\/(login|signup)([?#]|$)/.test(url);
/** The account's pages open at once and wait for the user themselves. */
const isAccountPage = (url: string) => url.startsWith(MobileProfileRoutes.Profile);

/** Lets only signed-in travellers open pages that need an account, and only signed-out ones open the login pages. */
@Injectable({ providedIn: 'root' })
export class AuthGuard {
  private readonly store = inject(StoreService);
  private readonly auth = inject(AuthService);
  private readonly flags = inject(FeatureFlagService);
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly header = inject(ShownHeader).current;
  private readonly homeRoute = inject(EMBEDDED_AUTH_HOME_ROUTE);

  constructor() {
    this.store.onLogOut$.subscribe((why) => this.leaveAccountPage(why));
  }

  canActivate(_route: ActivatedRouteSnapshot, target: RouterStateSnapshot) {
    return this.userIsLoggedIn(target);
  }

  canActivateChild(_route: ActivatedRouteSnapshot, target: RouterStateSnapshot) {
    return this.userIsLoggedIn(target);
  }

  private userIsLoggedIn({ url, root }: RouterStateSnapshot): Observable<GuardResult> {
    return this.store.authenticated$.pipe(
      filter(StoreService.nullUndefinedFilter),
      // A traveller who is signed out while the page waits has to log in.
      switchMap((isSignedIn) => {
        if (isSignedIn && isAccountPage(url)) return of(true);
        if (isSignedIn) return this.userIsKnown().pipe(map(() => (isLoginPage(url) ? this.router.parseUrl(this.homeRoute) : true)));
        // The login may have ended while the traveller was paying.
        if (isConfirmation(url) && readSession(StorageKey.CommittedTrip)) return of(true);
        if (isAccountPage(url) && this.store.inProtectedFlow && this.header()) return of(this.logInOnPage());
        if (!isLoginPage(url)) return this.leadsBack() ? of(this.router.parseUrl(this.homeRoute)) : this.logIn(url);
        const returnUrl = safeReturnUrl(root.queryParamMap.get('returnUrl'), this.homeRoute);
        return this.isEmbeddedAuthEnabled().pipe(
          switchMap((isEnabled) => (isEnabled ? of(true) : this.logIn(returnUrl, url.startsWith('/signup')))),
        );
      }),
      first(),
    );
  }

  /** Without a network or an answer, the page opens without the user, and tells the traveller what is missing. */
  private userIsKnown(): Observable<unknown> {
    const isOffline$ = this.network.networkConnection$.pipe(filter(({ connected }) => !connected));
    return merge(this.store.user$, isOffline$, timer(USER_TIMEOUT_MILLIS)).pipe(first());
  }

  /** The flag may depend on the traveller. If the flag service can't be reached, they log in at the identity provider. */
  private isEmbeddedAuthEnabled(): Observable<boolean> {
    // The bot check of these pages needs a page from the web, and an iPhone loads the app from itself.
    if (Capacitor.getPlatform() === 'ios') return of(false);
    const flags$ = this.flags.getFlags().pipe(filter((flags) => Object.keys(flags).length > 0));
    return combineLatest([this.store.growthbookAuthenticatedAttributesSet$, flags$]).pipe(
      timeout({ first: FLAGS_TIMEOUT_MILLIS, with: () => of(null) }),
      first(),
      map(() => this.flags.isEnabledSync(FeatureFlag.EmbeddedAuth)),
    );
  }

  /**
   * After a sign-out, the history still has the account's pages. A traveller who goes back through them isn't asking for a login. Neither
   * is one who logged out without a network and is led back to such a page, nor one whose login has just failed.
   */
  private leadsBack() {
    const { trigger, extras } = this.router.currentNavigation() ?? {};
    const isLedBack = trigger === 'popstate' || extras?.info === BACK_ONLINE;
    return extras?.info === WITHOUT_LOGIN || (isLedBack && !this.store.bookingSubject.value);
  }

  /**
   * Logs in like the button on the page, which first saves what was chosen, and then returns to the page. If the login led to the account
   * instead, a browser would open it without the trip that is being booked or changed.
   */
  private logInOnPage(): GuardResult {
    this.header()?.logIn();
    return false;
  }

  private logIn(returnUrl: string, signup = false): Observable<GuardResult> {
    const isFirstPage = !this.router.navigated;
    // In a browser the login replaces this page. Going back then opens the home page instead of the login again.
    if (isFirstPage) this.location.replaceState(this.homeRoute);
    return this.auth.loginUser(returnUrl, signup).pipe(
      defaultIfEmpty(undefined),
      map(() => (isFirstPage ? this.router.parseUrl(this.homeRoute) : false)),
    );
  }

  /**
   * Leaves a page that needs an account when the traveller signs out. With an open booking, the end of its session does that. Someone whose
   * login is refused can finish reading what they have just bought.
   */
  private leaveAccountPage(why: void | 'refused') {
    const { url, root } = this.router.routerState.snapshot;
    if (why === 'refused' && isConfirmation(url)) return;
    if (isGuarded(root) && !isLoginPage(url) && !this.store.bookingSubject.value) void this.router.navigateByUrl(this.homeRoute);
  }
}

/** Whether the page needs an account. */
export const isGuarded = ({ routeConfig, children }: ActivatedRouteSnapshot): boolean =>
  !!routeConfig?.canActivate?.includes(AuthGuard) || children.some(isGuarded);
