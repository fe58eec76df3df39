import { inject, Injectable } from '@angular/core';
import type { JwtPayload } from 'jwt-decode';
import { jwtDecode } from 'jwt-decode';
import { LoyaltyStoreService } from '../account/loyalty-store-service';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { IdentityProfile } from '../model/account';
import { SessionEnd, SessionLife } from '../session/session-life';
import { StoreService } from '../state/store-service';

/** Tells the store who is signed in and with which token, and forgets all of it again. */
@Injectable({ providedIn: 'root' })
export class IdentityState {
  private readonly store = inject(StoreService);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private readonly life = inject(SessionLife);
  private readonly customerNumberClaim = `${inject(KVQ_CONFIG).auth0Config.claimsOrigin}/customer_number`;

  /** Seconds since the epoch. */
  private auth0TokenExpiry = 0;
  currentAuth0Token: string | null = null;
  /** Counts the sign-outs: what was asked for before one must not come back after it. */
  signOuts = 0;

  get authTokenExpired() {
    return this.auth0TokenExpiry <= Math.floor(Date.now() / 1000);
  }

  receivedAuth0Token(token: string) {
    const claims = jwtDecode<JwtPayload & Record<string, string | undefined>>(token);
    this.auth0TokenExpiry = claims.exp ?? 0;
    this.currentAuth0Token = token;
    this.store.auth0TokenSubject.next(token);
    this.store.customerNumberSubject.next(claims[this.customerNumberClaim] ?? null);
  }

  /** A token that can't be read leaves the profile as it was. */
  publishUserInfoFromIdToken(idToken = '') {
    try {
      this.store.userProfileSubject.next(jwtDecode<IdentityProfile>(idToken));
    } catch {
      // Without it only the name on screen is missing until the account is loaded.
    }
  }

  setSignedIn() {
    // Whoever follows the sign-in opens dialogs and registers the device: once is enough.
    if (!this.store.authenticatedSubject.value) this.store.authenticatedSubject.next(true);
  }

  /** Forgets the person. The session of the reservation system ends with it, unless it never was theirs. */
  clearAuthProperties(reason = SessionEnd.SignedOut) {
    this.signOuts += 1;
    this.auth0TokenExpiry = 0;
    this.currentAuth0Token = null;
    this.store.authenticatedSubject.next(false);
    this.store.customerNumberSubject.next(null);
    this.store.auth0TokenSubject.next(null);
    this.store.clearPerson();
    this.loyaltyStore.clear();
    this.life.end(reason);
  }
}
