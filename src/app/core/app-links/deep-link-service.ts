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
/** Pages of the web site that the app has under the same path. */
const SHARED_PAGES = ['booking/seats', 'flight-status', 'my-trips', 'profile'];

/** Leads from a link that opened the app to the page that it means. */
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
    // Facebook marks the end of its links with "#_=_", which is no part of what they tell.
    const query = /\?([^#]*)/.exec(url)?.[1];
    void this.browser?.close();
    void this.router.navigate(['/login/callback'], { queryParams: Object.fromEntries(new URLSearchParams(query)) });
  }

  /** Whoever is signed in stays where the app opens. */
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
    // What was open in the tab before must not lead the link to the tab's root.
    this.tabs.setClearFlags(false, [getTabFromUrl(path)]);
    void this.router.navigate([`${this.prefix}${path}${suffix}`], { queryParams: Object.fromEntries(link.searchParams) });
  }
}
