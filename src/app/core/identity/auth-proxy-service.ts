import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';

export interface Credentials {
  email: string;
  password: string;
  /** Proves to the gateway that a person is signing in. */
  turnstileToken?: string | null;
}

export interface ProxyTokenSet {
  accessToken?: string;
  /** Says who has signed in. */
  idToken?: string;
  /** Valid for one renewal, which returns the next refresh token. */
  refreshToken?: string;
  /** The access token's lifetime in seconds. */
  expiresIn?: number;
}

/** A refusal has an error code and no tokens. */
export interface AuthProxyReply {
  data?: ProxyTokenSet | null;
  errorCode?: string | null;
}

/** Signs travellers up, in and out through the gateway, for the app's own login pages. */
@Injectable({ providedIn: 'root' })
export class AuthProxyService {
  private readonly api = inject(VexaApiService);

  login(credentials: Credentials) {
    return this.post('auth/login', buildBody(credentials));
  }

  signup(credentials: Credentials) {
    return this.post('auth/signup', buildBody(credentials));
  }

  refresh(refreshToken: string) {
    return this.post('auth/token/refresh', { refreshToken });
  }

  logout(refreshToken: string) {
    return this.post('auth/logout', { refreshToken });
  }

  /** Fetches the tokens after a login with another provider, such as Google. */
  retrieveSession(ref: string, verifier: string) {
    return this.post('auth/session/retrieve', { ref, verifier });
  }

  private post(path: string, body: object): Observable<AuthProxyReply> {
    return this.api.postRequest<AuthProxyReply>(path, VexaServiceName.UserService, body);
  }
}

const buildBody = ({ email, password, turnstileToken }: Credentials) => ({ email, password, ...(turnstileToken && { turnstileToken }) });
