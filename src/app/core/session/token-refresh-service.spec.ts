/*
 * Checks how sessions are started, upgraded and replaced, with `TestAirline` supplying the
 * providers and scripting the answers. Each test calls `start` for an airline, a store and the
 * service, and sets up any trouble before subscribing to `refresh()`, because the request goes out
 * on subscription. The assertions then read the store's cells and the calls that the airline has
 * recorded.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { LoyaltyStoreService } from '../account/loyalty-store-service';
import { airlineNow } from '../model/time/airline-now';
import { StoreService } from '../state/store-service';
import { SessionRecoveryService } from './session-recovery-service';
import { SessionService } from './session-service';
import { SessionUpgrade } from './session-upgrade';
import { TokenRefreshService } from './token-refresh-service';

const HOUR = 3_600_000;

/** Starts a session whose login is answered only after `act`, however slow the machine is. */
async function actDuringLogin(airline: TestAirline, service: TokenRefreshService, act: () => void) {
  // Holds the answer back until the trouble ends, because no second one arrives.
  await airline.trouble({ operation: 'loginV2', reverse: 2 });
  // `firstValueFrom` subscribes at once, so the login gets under way here. Awaiting it here would
  // hang, since the answer is held back until `endTrouble`.
  const renewed = firstValueFrom(service.refresh());
  // Without this wait, `act` could run before the service has looked at `authenticatedSubject`. A
  // sign-out would then lead to a plain anonymous session, and no login would be interrupted.
  await vi.waitFor(async () => expect(await airline.calls('loginV2')).toHaveLength(1));
  act();
  await airline.endTrouble();
  await renewed;
}

/**
 * When `signedIn` is false, `authenticatedSubject` stays null, which the service treats like
 * false: it begins the session without a login. Otherwise the token is written before the flag, so
 * that whoever reacts to the flag finds it.
 */
async function start(signedIn = false) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const store = TestBed.inject(StoreService);
  if (signedIn) {
    store.auth0TokenSubject.next((await airline.signIn()).accessToken);
    store.authenticatedSubject.next(true);
  }
  return { airline, store, service: TestBed.inject(TokenRefreshService) };
}

it('starts one session for simultaneous callers, and another one later', async () => {
  const { airline, store, service } = await start();
  // The first subscription sets `running`, and the other two find it there and share its answer.
  await Promise.all([1, 2, 3].map(() => firstValueFrom(service.refresh())));
  const { token } = store.snapshot().token!;
  expect(await airline.calls('auth/v1/token/anonymous')).toHaveLength(1);
  // The end of the first run has cleared `running`, so this call asks for a new session.
  await firstValueFrom(service.refresh());
  expect(store.snapshot().token?.token).not.toBe(token);
});

it('learns the airline’s time from each new session, because the phone’s clock may be hours fast', async () => {
  const { service } = await start();
  const now = Date.now();
  // Only `Date` is faked. Real timers go on, so asynchronous work can still finish.
  vi.useFakeTimers({ toFake: ['Date'], now: now + 3 * HOUR });
  await firstValueFrom(service.refresh());
  // An uncorrected clock would be off by 10,800,000 ms, far above the limit of 1,800,000.
  expect(Math.abs(airlineNow() - now)).toBeLessThan(HOUR / 2);
});

it('upgrades the new session for the signed-in traveller', async () => {
  const { store, service } = await start(true);
  await firstValueFrom(service.refresh());
  expect(store.snapshot().user?.profile.firstName).toBe('Maya');
  expect(store.snapshot().token).toEqual({ token: expect.any(String) as string, expires: expect.any(String) as string });
  expect(store.tokenUpgradedSubject.value).toBe(true);
});

it('signs a member out for good when the airline refuses them', async () => {
  const { airline, store, service } = await start(true);
  const loyaltyStore = TestBed.inject(LoyaltyStoreService);
  const forgetLogin = vi.fn();
  TestBed.inject(SessionUpgrade).refused$.subscribe(forgetLogin);
  // Without a value here, `person: null` below would hold even if nothing had been cleared.
  store.personSubject.next({ personKey: '1' });
  loyaltyStore.selectBenefitsSubject.next({ choiceBenefits: [], selectionsAvailable: 1 });
  await airline.trouble({ operation: 'loginV2', code: 'U1' });
  await firstValueFrom(service.refresh());
  // A token is still expected, because the service begins the new session after the refusal. The
  // member is signed out but can go on anonymously, and `refresh()` succeeds.
  expect(store.snapshot()).toMatchObject({
    authenticated: false,
    user: null,
    person: null,
    token: { token: expect.any(String) as string },
  });
  expect(loyaltyStore.selectBenefitsSubject.value).toBeNull();
  expect(forgetLogin).toHaveBeenCalledOnce();
});

it('keeps a member signed in when the login gets no answer, and tries again', async () => {
  const { airline, store, service } = await start(true);
  await airline.trouble({ operation: 'loginV2', status: 503 });
  await firstValueFrom(service.refresh());
  // A missing answer is no refusal: the session begins and the member stays signed in, but the
  // session isn't marked as upgraded yet.
  expect([store.snapshot().authenticated, !!store.snapshot().token, store.tokenUpgradedSubject.value]).toEqual([true, true, false]);
  await vi.waitUntil(() => store.tokenUpgradedSubject.value, 4000);
  expect(store.snapshot().user?.profile.firstName).toBe('Maya');
  // One login failed and one was the retry, which ran after `refresh()` had already emitted.
  expect(await airline.calls('loginV2')).toHaveLength(2);
});

it('starts another session when the traveller signs out during the upgrade', async () => {
  const { airline, store, service } = await start(true);
  await actDuringLogin(airline, service, () => store.authenticatedSubject.next(false));
  const [login] = await airline.calls('loginV2');
  expect(store.snapshot().user).toBeNull();
  // The login's body carries the token of the session that was being upgraded, so the store must
  // end up with a different one.
  expect(store.snapshot().token?.token).not.toBe(
    (login?.body as { variables: { input: { dotrezToken: string } } }).variables.input.dotrezToken,
  );
});

it('does not confuse the next traveller with one who signed out during the upgrade', async () => {
  const { airline, store, service } = await start(true);
  // Fetched beforehand, because `act` is synchronous and can't wait for a sign-in.
  const { accessToken } = await airline.signIn('noah@tavro.example');
  // The flag is true again when the login's answer arrives, so looking at the flag alone would not
  // reveal that the traveller has changed.
  await actDuringLogin(airline, service, () => {
    store.authenticatedSubject.next(false);
    store.auth0TokenSubject.next(accessToken);
    store.authenticatedSubject.next(true);
  });
  expect(store.snapshot().user?.profile.firstName).toBe('Noah');
});

// Positive minutes put the phone ahead. If a session lasts 20 minutes, its end read unadjusted
// would lie 40 minutes in the past at +60, leave only 5 minutes at +15, and seem 80 minutes away
// at -60.
it.each([
  [15, false],
  [60, false],
  [60, true],
  [-60, false],
  [-60, true],
])('starts and prolongs a session on a phone whose clock is off by %i minutes (signed in: %s)', async (minutes, signedIn) => {
  const { store, service } = await start(signedIn);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + minutes * 60_000 });
  const session = TestBed.inject(SessionService);
  const told: string[] = [];
  // Both streams are plain subjects without replay, so they must be subscribed to before the first
  // session starts.
  store.tokenWillExpire$.subscribe(() => told.push('about to end'));
  store.tokenExpired$.subscribe(() => told.push('over'));
  for (const renew of [service.refresh(), TestBed.inject(SessionRecoveryService).refreshSession()]) {
    await firstValueFrom<unknown>(renew);
    expect(session.isTokenExpired).toBe(false);
    // The airline ends the session after twenty quiet minutes, so the app must prolong it before.
    expect(Date.parse(store.snapshot().token!.expires) - Date.now()).toBeLessThanOrEqual(20 * 60_000);
  }
  expect(told).toEqual([]);
});

it('fails and keeps the last session when no new one can be started', async () => {
  const { airline, store, service } = await start();
  store.tokenSubject.next({ token: 'last', expires: '' });
  await airline.trouble({ operation: 'auth/v1/token/anonymous', status: 503 });
  // The error passes through because only the login's failures are caught. The failed request
  // never reaches the step that writes a session, and `running` is cleared on errors too, so a
  // later call can try again.
  await expect(firstValueFrom(service.refresh())).rejects.toThrow('503');
  expect(service.retrievingNewToken).toBe(false);
  expect(store.snapshot().token?.token).toBe('last');
});
