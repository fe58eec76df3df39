import { inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { MobileOtherRoutes } from '../navigation/routes';

const LOGIN_RETURN = 'loginReturn';

/** Marks a navigation that must not open the login, because the traveller has just come back from there. */
export const WITHOUT_LOGIN = 'without login';

interface Return {
  page: string;
  /** The page on which the login began. */
  from: string;
  hasFailed?: boolean;
}

const isHome = (url: string) => url === '/' || url.startsWith(MobileOtherRoutes.Home);

/**
 * Knows the page to which the traveller returns after a login. A failed login leads back to where it began. If that page needs a login, it
 * ends on home in a browser, away from the trip that is being booked. The next login from there leads back to the trip, unless the traveller
 * has opened another page in the meantime.
 */
@Injectable({ providedIn: 'root' })
export class LoginReturn {
  private readonly router = inject(Router);

  constructor() {
    this.router.events.subscribe((event) => {
      if (event.type !== EventType.NavigationEnd || !this.failed) return;
      const { urlAfterRedirects: url } = event;
      // The offline page opens by itself.
      if (!isHome(url) && !url.startsWith(MobileOtherRoutes.Offline)) removeSession(LOGIN_RETURN);
    });
  }

  /** Takes the page that a login is for, and returns the one to which it leads. */
  begin(page: string): string {
    if (this.failed && isHome(page)) return this.failed.page;
    writeSession(LOGIN_RETURN, { page, from: this.router.url } satisfies Return);
    return page;
  }

  /** Opens the page again on which a failed login began. On a phone, it is still open. */
  async reopenPage() {
    if (!this.failed || Capacitor.isNativePlatform()) return;
    await this.router.navigateByUrl(this.failed.from, { replaceUrl: true, info: WITHOUT_LOGIN });
  }

  noteFailure() {
    const login = readSession<Return>(LOGIN_RETURN);
    if (login) writeSession(LOGIN_RETURN, { ...login, hasFailed: true } satisfies Return);
  }

  private get failed() {
    const login = readSession<Return>(LOGIN_RETURN);
    return login?.hasFailed ? login : undefined;
  }
}
