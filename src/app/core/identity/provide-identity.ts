import type { Provider } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { appId } from '../../../../capacitor.config.json';
import { IdentityTokens } from '../api/identity-tokens';
import { EMBEDDED_AUTH_MOBILE_REENTRY_URL, KVQ_CONFIG } from '../config/config-tokens';
import type { KvqConfig } from '../config/environment';
import { AuthService } from './auth-service';
import type { Auth0ClientSettings } from './auth0-client-options';
import { AUTH0_CLIENT_OPTIONS } from './auth0-client-options';

/** Both return addresses must be registered with the identity provider. On a phone they are links that only this app opens. */
function clientOptions({ auth0Config }: KvqConfig): Auth0ClientSettings {
  const phoneLink = `${appId}://${auth0Config.domain}/capacitor/${appId}/callback`;
  const redirectUri = Capacitor.isNativePlatform() ? phoneLink : `${location.origin}/`;
  return { redirectUri, extPlatform: 'mobile', logoutReturnTo: `${redirectUri}?logout=true` };
}

/** Provides the services that sign the traveller in and keep them signed in. */
export const provideIdentity = (): Provider[] => [
  { provide: IdentityTokens, useExisting: AuthService },
  { provide: AUTH0_CLIENT_OPTIONS, useFactory: clientOptions, deps: [KVQ_CONFIG] },
  Capacitor.isNativePlatform() ? [{ provide: EMBEDDED_AUTH_MOBILE_REENTRY_URL, useValue: `${appId}://login/callback` }] : [],
];
