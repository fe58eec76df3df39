import { InjectionToken } from '@angular/core';

/** The app's settings for the identity provider. */
export interface Auth0ClientSettings {
  /** The address that a login returns to. On a phone it is a link into the app. */
  redirectUri: string;
  /** The name of the platform, which the provider's pages adapt to. */
  extPlatform: string;
  /** The address that a log-out returns to. Its query contains "logout=". */
  logoutReturnTo: string;
}

export const AUTH0_CLIENT_OPTIONS = new InjectionToken<Auth0ClientSettings>('AUTH0_CLIENT_OPTIONS');
