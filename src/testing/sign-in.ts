import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { NavApiService } from '../app/core/api/nav-api-service';
import { NavLoginService } from '../app/core/session/nav-login-service';
import { StoreService } from '../app/core/state/store-service';
import type { TestAirline } from './airline';

/** Puts a demo member and their own session into the store, as a login does. */
export async function signIn(airline: TestAirline, email?: string) {
  const store = TestBed.inject(StoreService);
  const { accessToken } = await airline.signIn(email);
  store.auth0TokenSubject.next(accessToken);
  store.authenticatedSubject.next(true);
  const session = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  await firstValueFrom(TestBed.inject(NavLoginService).navLogin(session.data!));
  return store.snapshot().user!;
}

/** Removes the traveller from the store, in the same order as the app. */
export function signOut() {
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(false);
  store.auth0TokenSubject.next(null);
  store.clearPerson();
  store.tokenUpgradedSubject.next(false);
}
