import { inject, Injectable } from '@angular/core';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { EMBEDDED_AUTH_MOBILE_REENTRY_URL } from '../../core/config/config-tokens';
import { BrowserService } from '../../platform/browser/browser-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';

/** Proves when the traveller returns that the login was started here. */
export interface SocialHandoff {
  /** Needed to fetch the tokens after the login. Until then, only its hash leaves the app. */
  verifier: string;
  nonce: string;
  /** The page that the traveller sees after the login. */
  returnUrl: string;
}

/** Starts logins with other providers, through the gateway. */
@Injectable({ providedIn: 'root' })
export class SocialAuthService {
  private readonly api = inject(VexaApiService);
  private readonly browser = inject(BrowserService);
  private readonly reentryUrl = inject(EMBEDDED_AUTH_MOBILE_REENTRY_URL, { optional: true }) ?? `${location.origin}/login/callback`;

  /** Resolves when the provider's page is open. A later login replaces an earlier one. */
  async beginLogin(provider: string, returnUrl: string) {
    const handoff: SocialHandoff = { verifier: randomToken(), nonce: randomToken(), returnUrl };
    const challenge = await pkceChallenge(handoff.verifier);
    writeSession(StorageKey.SocialHandoff, handoff);
    const parameters = new URLSearchParams({ challenge, nonce: handoff.nonce, return: this.reentryUrl });
    const address = `${this.api.getServiceUrl(VexaServiceName.UserService)}/auth/${provider}/start?${parameters}`;
    await this.browser.openPage(address, { target: '_self', presentationStyle: 'fullscreen' });
  }

  peekHandoff() {
    return readSession<SocialHandoff>(StorageKey.SocialHandoff);
  }

  clearHandoff() {
    removeSession(StorageKey.SocialHandoff);
  }
}

const base64UrlNoPad = (bytes: Uint8Array) =>
  btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');

const randomToken = () => base64UrlNoPad(crypto.getRandomValues(new Uint8Array(32)));

async function pkceChallenge(verifier: string) {
  return base64UrlNoPad(new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier))));
}
