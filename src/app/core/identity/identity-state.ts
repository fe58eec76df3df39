import { inject, Injectable } from '@angular/core';
import type { JwtPayload } from 'jwt-decode';
import { jwtDecode } from 'jwt-decode';
import { first, firstValueFrom, map } from 'rxjs';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { LoyaltyStoreService } from '../account/loyalty-store-service';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { IdentityProfile } from '../model/account';
import { airlineNow } from '../model/time/airline-now';
import { MINUTE } from '../model/time/time-lengths';
import { SessionEnd, SessionLife } from '../session/session-life';
import { StoreService } from '../state/store-service';

const HAS_LOGIN = 'tavro-has-login';
/** `airlineNow` corrects only clocks that are later than this. */
const LATE_CLOCK = 15 * MINUTE;

/** Puts the signed-in traveller and their token into the store, and removes both again. */
@Injectable({ providedIn: 'root' })
export class IdentityState {
  private readonly store = inject(StoreService);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private readonly life = inject(SessionLife);
  private readonly customerNumberClaim = `${inject(KVQ_CONFIG).auth0Config.claimsOrigin}/customer_number`;

  /** Seconds since the epoch. */
  private auth0TokenExpiry = 0;
  currentAuth0Token: string | null = null;
  /** Counts the sign-outs, so that a token requested before a sign-out isn't used after it. */
  signOuts = 0;

  /**
   * Whether a traveller has logged in, now or on an earlier visit. If not, there is no logout to announce when a login fails. The tab
   * remembers it, so that it notices at its next start if the traveller has logged out elsewhere.
   */
  get hasLogin() {
    return !!readSession<boolean>(HAS_LOGIN);
  }

  set hasLogin(hasLogin: boolean) {
    if (hasLogin) writeSession(HAS_LOGIN, true);
    else removeSession(HAS_LOGIN);
  }

  /** True some time before the end. Until then the login returns the same token, because it counts from the moment when that arrived. */
  get authTokenExpired() {
    return this.auth0TokenExpiry * 1000 <= airlineNow() + LATE_CLOCK;
  }

  receivedAuth0Token(token: string) {
    const claims = this.claimsOf(token);
    this.auth0TokenExpiry = claims.exp ?? 0;
    this.currentAuth0Token = token;
    this.store.auth0TokenSubject.next(token);
    this.store.customerNumberSubject.next(claims[this.customerNumberClaim] ?? null);
  }

  /** An unreadable token leaves the profile unchanged. */
  publishUserInfoFromIdToken(idToken = '') {
    try {
      this.store.userProfileSubject.next(jwtDecode<IdentityProfile>(idToken));
    } catch {
      // Only the displayed name is missing until the account is loaded.
    }
  }

  setSignedIn() {
    // Emit only once, because subscribers open dialogs and register the device.
    if (!this.store.authenticatedSubject.value) this.store.authenticatedSubject.next(true);
  }

  /** Whether the token belongs to somebody else than the signed-in traveller. All tabs of a browser share the stored tokens. */
  isOfAnother(token: string | null | undefined) {
    const customerNumber = token && this.claimsOf(token)[this.customerNumberClaim];
    const { value: own } = this.store.customerNumberSubject;
    return !!customerNumber && !!own && customerNumber !== own;
  }

  /**
   * Ends the login in this tab. Every login ends here, whoever notices it, so that everything of the traveller's is forgotten. `refused`
   * means that they didn't ask for it. While they are being charged it waits, because the trip that they pay for would be forgotten too.
   */
  endLogin(why?: 'refused', reason = SessionEnd.SignedOut): Promise<void> {
    const end = () => {
      const { hasLogin } = this;
      this.hasLogin = false;
      this.clearAuthProperties(reason);
      // A failed login must not clear the forms of a guest.
      if (hasLogin) this.store.onLogOutSubject.next(why);
    };
    return firstValueFrom(
      this.store.commitUnderWay.pipe(
        first((isUnderWay) => !isUnderWay),
        map(end),
      ),
    );
  }

  /** Forgets the traveller. Also ends the reservation system's session, unless it never became theirs. */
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

  private claimsOf(token: string) {
    return jwtDecode<JwtPayload & Record<string, string | undefined>>(token);
  }
}
