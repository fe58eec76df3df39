import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { errorCodeOf } from '../api/failure';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaErrorService } from '../api/vexa-error-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { keepBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';
import { SessionEnd, SessionLife } from './session-life';

const query = 'query primaryResources { primaryResources { productClasses { name } errorCode errorMessage } }';
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const store = TestBed.inject(StoreService);
  const ask = (variables: object) => {
    const request = { query, operationName: 'primaryResources', variables };
    const options = { withAuth: false, isPublic: true };
    return firstValueFrom(TestBed.inject(VexaApiService).graphQuery(request, VexaServiceName.BookingService, options));
  };
  const sentVariables = async () => (await airline.calls('primaryResources')).map(({ body }) => (body as { variables: unknown }).variables);
  return { airline, store, ask, sentVariables };
}

it('renews an expired session once for a burst of requests, and all succeed', async () => {
  const { airline, store, ask, sentVariables } = start();
  store.tokenSubject.next({ token: 'over', expires: inMinutes(1) });
  const reset = { name: 'bookingReset', query: 'mutation { bookingReset }' };
  const burst = Array.from({ length: 10 }, () => [
    ask({ dotrezToken: 'over' }),
    firstValueFrom(TestBed.inject(NavApiService).graph<{ bookingReset: boolean }>(reset)),
  ]);
  const answers = await Promise.all(burst.flat());

  expect(await airline.calls('auth/v1/token/anonymous')).toHaveLength(1);
  expect(answers.every(({ data }) => data)).toBe(true);
  const { token } = store.snapshot().token!;
  expect(await sentVariables()).toEqual(Array.from({ length: 10 }, () => ({ dotrezToken: token })));
  expect((await airline.calls('bookingReset')).map(({ headers }) => headers['authorization'])).toEqual(Array(10).fill(token));
});

it('fails all waiting requests when no new session can be started, and reports it once', async () => {
  const { airline, ask, sentVariables } = start();
  await airline.trouble({ operation: 'auth/v1/token/anonymous', status: 503 });
  const failures = await Promise.all([1, 2, 3].map(() => ask({ token: null }).catch(errorCodeOf)));
  expect(failures).toEqual(['503', '503', '503']);
  expect(airline.reports).toHaveLength(1);
  expect(await sentVariables()).toEqual([]);
});

it('replaces an old token in a request with the current one, and changes nothing else', async () => {
  const { store, ask, sentVariables } = start();
  store.tokenSubject.next({ token: 'current', expires: inMinutes(20) });
  await ask({ input: { navToken: 'old', key: 1 }, digitalApiToken: 'kept' });
  expect(await sentVariables()).toEqual([{ input: { navToken: 'current', key: 1 }, digitalApiToken: 'kept' }]);
});

it('waits for the session’s upgrade while the traveller signs in, but no longer than the login lasts', async () => {
  const { store, ask, sentVariables } = start();
  store.tokenSubject.next({ token: 'anonymous', expires: inMinutes(20) });
  store.authenticatedSubject.next(true);
  const answers = [ask({ token: 'old' }), ask({ token: 'older' })];
  await ask({ token: 'anonymous' });
  expect(await sentVariables()).toEqual([{ token: 'anonymous' }]);
  store.tokenSubject.next({ token: 'own', expires: inMinutes(20) });
  store.authenticatedSubject.next(false);
  await Promise.all(answers);
  expect(await sentVariables()).toEqual([{ token: 'anonymous' }, { token: 'own' }, { token: 'own' }]);
});

it('starts and upgrades one new session for all requests of a signed-in traveller', async () => {
  const { airline, store, ask, sentVariables } = start();
  store.auth0TokenSubject.next((await airline.signIn()).accessToken);
  store.authenticatedSubject.next(true);
  await Promise.all([1, 2, 3].map(() => ask({ dotrezToken: 'over' })));
  expect(await airline.calls('loginV2')).toHaveLength(1);
  expect(await sentVariables()).toEqual(Array(3).fill({ dotrezToken: store.snapshot().token?.token }));
  expect(store.snapshot().user?.profile.firstName).toBe('Maya');
});

describe('a session that ends', () => {
  const hour = () => inMinutes(60);
  async function askInTheLastSession(trouble?: object) {
    const app = start();
    app.store.tokenSubject.next({ token: 'last', expires: hour() });
    if (trouble) await app.airline.trouble({ operation: 'primaryResources', ...trouble });
    const request = { query, operationName: 'primaryResources', variables: { dotrezToken: 'last' } };
    const options = { withAuth: false, isPublic: true };
    // Any answer that contains a booking.
    const answer = firstValueFrom(
      TestBed.inject(VexaApiService)
        .graphQuery(request, VexaServiceName.BookingService, options)
        .pipe(keepBooking(app.store, () => aBooking())),
    ).catch(errorCodeOf);
    return { ...app, answer, life: TestBed.inject(SessionLife) };
  }

  it.each([false, true])('does not put its booking into the next one (ended: %s)', async (hasEnded) => {
    const { store, answer, life } = await askInTheLastSession();
    if (hasEnded) life.begin({ token: 'next', expires: hour() });
    await answer;
    expect(!!store.bookingSubject.value).toBe(!hasEnded);
  });

  it.each([false, true])('does not end the next one with a late refusal (ended: %s)', async (hasEnded) => {
    const { answer, life } = await askInTheLastSession({ code: 'H2' });
    const refused = vi.fn();
    TestBed.inject(VexaErrorService).navTokenError$.subscribe(refused);
    if (hasEnded) life.begin({ token: 'next', expires: hour() });
    expect(await answer).toBe('H2');
    expect(refused).toHaveBeenCalledTimes(hasEnded ? 0 : 1);
  });

  it('is announced before a new one begins if the traveller has a trip in it', async () => {
    const { airline, store, ask } = start();
    const ended = vi.fn();
    TestBed.inject(SessionLife).ended$.subscribe(ended);
    store.tokenSubject.next({ token: 'last', expires: hour() });
    store.bookingSubject.next(aBooking());
    await ask({ dotrezToken: 'last' });
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_600_000 });
    const burst = [1, 2].map(() => ask({ dotrezToken: 'last' }).catch(errorCodeOf));
    expect(await Promise.all(burst)).toEqual(['H2', 'H2']);
    expect(ended).toHaveBeenCalledExactlyOnceWith({ reason: SessionEnd.TimeOver, hadTrip: true });
    expect([await airline.calls('auth/v1/token/anonymous'), airline.reports]).toEqual([[], []]);
  });
});
