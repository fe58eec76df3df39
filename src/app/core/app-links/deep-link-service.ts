import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { EMPTY, first, switchMap } from 'rxjs';
import { BrowserService } from '../../platform/browser/browser-service';
import { parseUrl } from '../../platform/browser/parse-url';
import { IdentityTokens } from '../api/identity-tokens';
import { ROUTE_PREFIX } from '../config/config-tokens';
import { getTabFromUrl } from '../navigation/get-tab-from-url';
import { TabsService } from '../navigation/tabs-service';
import { StoreService } from '../state/store-service';

const RETURN_FROM_SIGN_IN = 'login/callback';
/** Pages that the web site and the app have under the same path. */
const SHARED_PAGES = ['booking/seats', 'flight-status', 'my-trips', 'profile'];

/** Opens the right page for a link that opened the app. */
@Injectable({ providedIn: 'root' })
export class DeepLinkService {
  private readonly router = inject(Router);
  private readonly tabs = inject(TabsService);
  private readonly store = inject(StoreService);
  private readonly prefix = inject(ROUTE_PREFIX);
  private readonly browser = inject(BrowserService, { optional: true });
  private readonly identity = inject(IdentityTokens, { optional: true });

  handleDeepLinks(url: string) {
    if (url.includes(RETURN_FROM_SIGN_IN)) {
      this.returnFromSignIn(url);
      return;
    }
    if (/login|signup/.test(url)) this.signIn(url.includes('signup'));
    if (url.includes('booking/availability')) {
      this.store.availabilitySubject.next(null);
      this.forward(url, '/outbound');
    }
    SHARED_PAGES.filter((page) => url.includes(page)).forEach(() => this.forward(url));
  }

  private returnFromSignIn(url: string) {
    // Facebook adds "#_=_" to the end of its links, which isn't part of the parameters.
    const query = /\?([^#]*)/.exec(url)?.[1];
    void this.browser?.close();
    void this.router.navigate(['/login/callback'], { queryParams: Object.fromEntries(new URLSearchParams(query)) });
  }

  /** A traveller who is already signed in stays on the page that the app opened with. */
  private signIn(signup: boolean) {
    this.store.authenticated$
      .pipe(
        first(StoreService.nullUndefinedFilter),
        switchMap((isSignedIn) => (isSignedIn ? EMPTY : (this.identity?.loginUser('tabs/home', signup) ?? EMPTY))),
      )
      .subscribe();
  }

  private forward(url: string, suffix = '') {
    const link = parseUrl(url);
    if (!link) return;
    const path = link.pathname.replace(/\/$/, '');
    // Cancels a pending reset of the tab, which would show its root page instead of the link's.
    this.tabs.setClearFlags(false, [getTabFromUrl(path)]);
    void this.router.navigate([`${this.prefix}${path}${suffix}`], { queryParams: Object.fromEntries(link.searchParams) });
  }
}
