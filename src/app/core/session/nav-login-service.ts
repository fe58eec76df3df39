import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { filter, takeUntil, tap, throwIfEmpty } from 'rxjs';
import { PROFILE_FRAGMENT } from '../account/profile-fragment';
import type { GraphqlResult } from '../api/graphql-client';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { TokenRecord, User } from '../model/account';
import { StoreService } from '../state/store-service';
import { endByOwnClock } from './end-by-own-clock';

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

/** Makes a session of the reservation system the signed-in traveller's own. */
@Injectable({ providedIn: 'root' })
export class NavLoginService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  /** Delivers the reply once user and session are in the store, or fails. */
  navLogin({ token }: TokenRecord): Observable<GraphqlResult<NavLogin>> {
    const request = { operationName: 'loginV2', query: LOGIN, variables: { input: { dotrezToken: token } } };
    const signedOut$ = this.store.authenticated$.pipe(filter((authenticated) => authenticated === false));
    return this.api.graphMutation<NavLogin>(request, VexaServiceName.UserService).pipe(
      // Whoever has left meanwhile must not come back with a late reply, nor in the place of the next traveller.
      takeUntil(signedOut$),
      throwIfEmpty(),
      tap(({ data }) => this.install(data?.loginV2 ?? {})),
    );
  }

  private install({ user, token, expiresAt }: NonNullable<NavLogin['loginV2']>) {
    if (!user || !token || !expiresAt) throw new Error('navLogin upgrade did not return a user token');
    this.store.userSubject.next(user);
    this.store.tokenSubject.next({ token, expires: endByOwnClock(expiresAt) });
    this.store.tokenUpgradedSubject.next(true);
  }
}
