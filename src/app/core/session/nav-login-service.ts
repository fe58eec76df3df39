import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, filter, takeUntil, tap, throwIfEmpty } from 'rxjs';
import { PROFILE_FRAGMENT } from '../account/profile-fragment';
import { failureOf, MISSING_CODE } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { TokenRecord, User } from '../model/account';
import { StoreService } from '../state/store-service';
import { endByOwnClock } from './clocks';
import { SessionLife } from './session-life';

export interface NavLogin {
  loginV2?: { user?: User | null; token?: string | null; expiresAt?: string | null } | null;
}

const LOGIN = `
  mutation loginV2($input: LoginV2Input!) {
    loginV2(input: $input) {
      user {
        id customerNumber customerProgramNumber createdAt employeeId navUsername pssId personalInfoVerified
        profile { ...profile }
        guardianConsent { consent userId }
      }
      token expiresAt errorCode errorMessage
    }
  }
  ${PROFILE_FRAGMENT}`;

/** Upgrades a session of the reservation system to the signed-in traveller's own. */
@Injectable({ providedIn: 'root' })
export class NavLoginService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);
  private readonly life = inject(SessionLife);

  /** Returns the reply once the user and the session are in the store, or fails. A token that isn't in the store yet begins a session. */
  navLogin(session: TokenRecord): Observable<GraphqlResult<NavLogin>> {
    return defer(() => {
      const { number } = this.life;
      const isNew = session !== this.store.tokenSubject.value;
      const request = { operationName: 'loginV2', query: LOGIN, variables: { input: { dotrezToken: session.token } } };
      const signedOut$ = this.store.authenticated$.pipe(filter((authenticated) => authenticated === false));
      return this.api.graphMutation<NavLogin>(request, VexaServiceName.UserService).pipe(
        // A late reply must not sign a traveller in again after they have left, nor replace the next traveller.
        takeUntil(signedOut$),
        throwIfEmpty(),
        tap(({ data }) => {
          const { user, token, expiresAt } = data?.loginV2 ?? {};
          if (!user || !token || !expiresAt)
            throw failureOf({ code: MISSING_CODE, message: 'navLogin upgrade did not return a user token' });
          this.store.userSubject.next(user);
          const own = { token, expires: endByOwnClock(expiresAt) };
          if (isNew) this.life.begin(own);
          // A session that has ended in the meantime stays ended. The next one gets its own upgrade.
          else if (this.life.isInHand(number)) this.store.tokenSubject.next(own);
          else return;
          this.store.tokenUpgradedSubject.next(true);
        }),
      );
    });
  }
}
