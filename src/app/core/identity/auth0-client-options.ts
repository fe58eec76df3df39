import { InjectionToken } from '@angular/core';

/** What the identity provider knows of the app. */
export interface Auth0ClientSettings {
  /** Where a login comes back to; on a phone a link into the app. */
  redirectUri: string;
  /** The platform's name, which the provider's pages go by. */
  extPlatform: string;
  /** Where a log-out comes back to; its query holds "logout=". */
  logoutReturnTo: string;
}

export const AUTH0_CLIENT_OPTIONS = new InjectionToken<Auth0ClientSettings>('AUTH0_CLIENT_OPTIONS');
