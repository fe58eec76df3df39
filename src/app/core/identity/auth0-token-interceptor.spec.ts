import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { EMPTY, firstValueFrom, of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { errorCodeOf, errorEntryOf, failureOf } from '../api/failure';
import { IdentityTokens } from '../api/identity-tokens';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaErrorService } from '../api/vexa-error-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { StoreService } from '../state/store-service';

const request = {
  operationName: 'primaryResources',
  query: 'query primaryResources { primaryResources { productClasses { name } errorCode errorMessage } }',
};

/** Starts with a traveller whose next request has the token "old". */
function start(identity: { currentAuth0Token?: string; authTokenExpired?: boolean; getAuth0Token?: () => Observable<string | null> } = {}) {
  const airline = new TestAirline();
  const loginUser = vi.fn<IdentityTokens['loginUser']>(() => EMPTY);
  const useValue = { currentAuth0Token: 'old', authTokenExpired: true, getAuth0Token: () => of('renewed'), loginUser, ...identity };
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: IdentityTokens, useValue }] });
  const store = TestBed.inject(StoreService);
  store.auth0TokenSubject.next('old');
  const ask = () =>
    firstValueFrom(TestBed.inject(VexaApiService).graphQuery(request, VexaServiceName.BookingService), { defaultValue: 'ended' });
  const arrived = async () => (await airline.calls()).map(({ headers }) => headers['authorization']);
  return { airline, store, loginUser, ask, arrived };
}

it.each([
  ['unchanged while its token is valid', { currentAuth0Token: 'old', authTokenExpired: false }, 'Bearer old'],
  ['with a newer token', { currentAuth0Token: 'new', authTokenExpired: false }, 'Bearer new'],
  ['with a renewed token when the last one has expired', {}, 'Bearer renewed'],
])('sends a request %s', async (_, identity, authorization) => {
  const { ask, arrived } = start(identity);
  await ask();
  expect(await arrived()).toEqual([authorization]);
});

it('opens the login when there is no token, and completes the request without an answer', async () => {
  const { ask, arrived, loginUser } = start({ getAuth0Token: () => of(null) });
  TestBed.inject(Router).resetConfig([{ path: '**', children: [] }]);
  await TestBed.inject(Router).navigateByUrl('/tabs/booking/passengers?flow=quickEdit');
  expect(await ask()).toBe('ended');
  expect(loginUser).toHaveBeenCalledExactlyOnceWith('/tabs/booking/passengers?flow=quickEdit');
  expect(await arrived()).toEqual([]);
});

it('refuses a request without opening the login while the traveller is being charged', async () => {
  const { airline, store, ask, loginUser } = start({ getAuth0Token: () => of(null) });
  store.commitUnderWay.next(true);
  expect(await ask().catch(errorCodeOf)).toBe('H1');
  expect(loginUser).not.toHaveBeenCalled();
  expect(airline.reports).toEqual([]);
});

it.each([
  ['signs the traveller out when their token is refused', 'old', 1],
  ['keeps the next traveller signed in when the last one’s token is refused late', 'the next one’s', 0],
])('%s', async (_, tokenByThen, signOuts) => {
  const identity = { currentAuth0Token: 'old', authTokenExpired: false };
  const { airline, ask } = start(identity);
  const refused = vi.fn();
  TestBed.inject(VexaErrorService).auth0TokenError$.subscribe(refused);
  await airline.trouble({ operation: 'primaryResources', code: 'H1' });
  const answer = ask().catch(errorCodeOf);
  (TestBed.inject(IdentityTokens) as { currentAuth0Token: string }).currentAuth0Token = tokenByThen;
  expect(await answer).toBe('H1');
  expect(refused).toHaveBeenCalledTimes(signOuts);
});

it('fails a request whose token could not be renewed, without opening the login', async () => {
  const { ask, loginUser } = start({ getAuth0Token: () => throwError(() => failureOf({ code: 'U1', message: 'Out of order' })) });
  expect(errorEntryOf(await ask().catch((error: unknown) => error))).toEqual({ code: 'U1', message: 'Out of order' });
  expect(loginUser).not.toHaveBeenCalled();
});

it('does not renew a token for a travel agent’s guests, but does for the next booking', async () => {
  const { store, ask, arrived } = start();
  store.bookingSubject.next(aBooking({ journeys: [aJourney({ segments: [aSegment({ fares: [{ productClass: 'FG' }] })] })] }));
  await ask();
  store.bookingSubject.next(null);
  await ask();
  expect(await arrived()).toEqual(['Bearer old', 'Bearer renewed']);
});

it('leaves requests to other services unchanged', async () => {
  const { airline, arrived } = start();
  await firstValueFrom(
    TestBed.inject(HttpClient).get(`${airline.address}/flags/api/features/x`, { headers: { Authorization: 'Bearer old' } }),
  );
  expect(await arrived()).toEqual(['Bearer old']);
});
