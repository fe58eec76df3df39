import { inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { MobileOtherRoutes } from '../navigation/routes';

const LOGIN_RETURN = 'loginReturn';

interface Return {
  page: string;
  hasFailed?: boolean;
}

const isHome = (url: string) => url === '/' || url.startsWith(MobileOtherRoutes.Home);

/**
 * Knows the page to which the traveller returns after a login. In a browser, a failed login ends on home, away from the trip that is being
 * booked. The next login from there leads back to it, unless the traveller has opened another page in the meantime.
 */
@Injectable({ providedIn: 'root' })
export class LoginReturn {
  constructor() {
    inject(Router).events.subscribe((event) => {
      if (event.type !== EventType.NavigationEnd || !this.failed) return;
      const { urlAfterRedirects: url } = event;
      // The offline page opens by itself.
      if (!isHome(url) && !url.startsWith(MobileOtherRoutes.Offline)) removeSession(LOGIN_RETURN);
    });
  }

  /** Takes the page from which a login starts, and returns the one to which it leads. */
  begin(from: string): string {
    if (this.failed && isHome(from)) return this.failed.page;
    writeSession(LOGIN_RETURN, { page: from } satisfies Return);
    return from;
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
