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
  const { data: session } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  await takeOverSession(session!);
  const user = store.snapshot().user!;
  store.customerNumberSubject.next(user.customerNumber ?? null);
  return user;
}

/** Makes a session the signed-in member's own, by default the one in the store. They then own what is booked in it. */
export const takeOverSession = (session = TestBed.inject(StoreService).tokenSubject.value!) =>
  firstValueFrom(TestBed.inject(NavLoginService).navLogin(session));

/** Removes the traveller from the store, in the same order as the app. */
export function signOut() {
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(false);
  store.customerNumberSubject.next(null);
  store.auth0TokenSubject.next(null);
  store.clearPerson();
  store.tokenUpgradedSubject.next(false);
}
