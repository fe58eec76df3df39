/*
 * Checks what LoyaltyService emits and what it leaves in the two stores, StoreService and
 * LoyaltyStoreService, when requests succeed, fail, get lost or arrive too late. create() sets up
 * the app without a member, and start() also signs one in and reads the person, whose key the
 * flight credits depend on. Tests compare the stores through known(), which reads the current
 * values at each call. Trouble is announced to the airline before the call that should meet it.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { EMPTY, firstValueFrom, forkJoin, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { signIn, signOut } from '../../../testing/sign-in';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { StoreService } from '../state/store-service';
import { LoyaltyService } from './loyalty-service';
import { LoyaltyStoreService } from './loyalty-store-service';
import { PersonService } from './person-service';

function create(providers: unknown[] = []) {
  const airline = new TestAirline();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  const notifications = { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } };
  const analytics = { provide: GoogleAnalyticsService, useValue: {} };
  // The extra providers come last, because the last one given for a token wins.
  TestBed.configureTestingModule({ providers: [airline.providers, notifications, analytics, providers] });
  const store = TestBed.inject(StoreService);
  const loyaltyStore = TestBed.inject(LoyaltyStoreService);
  const service = TestBed.inject(LoyaltyService);
  /** The member's data in both stores. */
  const known = () => ({
    points: store.loyaltyPointsSubject.value,
    redeemable: store.redeemablePointsSubject.value,
    credits: store.creditShellSubject.value,
    level: [store, loyaltyStore].map((each) => each.loyaltyTierSubject.value?.level),
    qualifying: [store, loyaltyStore].map((each) => each.loyaltyEarnSubject.value?.qualifyingPoints),
    choices: [store, loyaltyStore].map((each) => each.selectBenefitsSubject.value?.choiceBenefits.length),
    holdsCard: store.hasGottenCardholderDataSubject.value ? store.isCardHolderSubject.value : undefined,
  });
  return { airline, showNotification, store, loyaltyStore, service, known };
}

async function start(email?: string) {
  const app = create();
  const enter = async (member?: string) => {
    await signIn(app.airline, member);
    await firstValueFrom(TestBed.inject(PersonService).getPerson());
  };
  await enter(email);
  return { ...app, enter };
}

/**
 * Each of these loads has to emit a value and complete, or loadAll() would fail.
 * getPointsAndCredits is not among them, so tests that need it call it themselves.
 */
const loads = [
  'getRedeemablePoints',
  'getCreditShells',
  'getActiveSubprograms',
  'getLoyaltyTier',
  'getLoyaltyEarn',
  'getSelectBenefits',
] as const;
/**
 * Starts all loads at once and waits for the last one. If one completed without a value, forkJoin
 * would emit nothing and firstValueFrom would reject.
 */
const loadAll = (service: LoyaltyService) => firstValueFrom(forkJoin(loads.map((load) => service[load]() as Observable<unknown>)));

it("loads a member's data into both stores, and then the next member's own", async () => {
  const { service, enter, known } = await start('priya@tavro.example');
  await loadAll(service);
  expect(known()).toEqual({
    points: 28_150,
    redeemable: 28_150,
    credits: -1,
    level: [1, 1],
    qualifying: [17_900, 17_900],
    choices: [0, 0],
    holdsCard: true,
  });
  signOut();
  await enter();
  await loadAll(service);
  await firstValueFrom(service.getPointsAndCredits());
  // Each value is now the second member's, so nothing of the first one's is left in either store.
  expect(known()).toEqual({
    points: 12_480,
    redeemable: 12_480,
    credits: 129.2,
    level: [2, 2],
    qualifying: [34_200, 34_200],
    choices: [1, 1],
    holdsCard: false,
  });
});

it('ignores everything that arrives after a sign-out', async () => {
  const { service, store, known } = await start();
  const before = known();
  // The requests are already under way when the member signs out in the next line. The callers
  // still get their values, but the stores must stay as they were, and an ignored answer must not
  // be noted as a failure.
  const late = firstValueFrom(forkJoin([loadAll(service), service.getPointsAndCredits()]));
  signOut();
  expect((await late)[1]).toEqual({ points: 12_480, credits: 129.2, isWhole: true });
  expect(known()).toEqual(before);
  expect(Object.values(store.accountKnowledgeSubject.value)).not.toContain('failed');
});

// Each row names a load, the operation that fails under it and what the stores must still hold
// afterwards. getPointsAndCredits has two rows because it makes two requests, and each is made to
// fail alone.
it.each([
  ['getRedeemablePoints', 'redeemable', { points: 12_480, redeemable: 12_480 }],
  ['getPointsAndCredits', 'personsAccount', { points: 12_480, credits: 129.2 }],
  ['getPointsAndCredits', 'redeemable', { points: 12_480, credits: 129.2 }],
  ['getActiveSubprograms', 'activeSubprograms', { holdsCard: true }],
  ['getLoyaltyTier', 'loyalty-tier', { level: [2, 2] }],
  ['getLoyaltyEarn', 'loyalty-earn', { qualifying: [34_200, 34_200] }],
  ['getSelectBenefits', 'choice-benefits', { choices: [1, 1] }],
] as const)('%s emits one value when the service fails, and recovers', async (load, operation, afterwards) => {
  const { airline, service, store, known } = await start();
  await loadAll(service);
  await firstValueFrom(service.getPointsAndCredits());
  // This member holds no card, so true can't come from an answer. If it is still there after the
  // failures, a failed load has left the store alone.
  store.isCardHolderSubject.next(true);
  // Two kinds of failure are waiting, an HTTP status and an error code in the answer. The loop
  // calls the load twice to meet both.
  await airline.trouble({ operation, status: 503 });
  await airline.trouble({ operation, code: 'X1' });
  const delivered = vi.fn();
  for (let i = 0; i < 2; i++) {
    // forEach rejects on an error and resolves on completion, so two deliveries after two rounds
    // mean one value each and no error.
    await (service[load]() as Observable<unknown>).forEach(delivered);
    expect(known()).toMatchObject(afterwards);
  }
  expect(delivered).toHaveBeenCalledTimes(2);
  await loadAll(service);
  expect(known()).toMatchObject({ points: 12_480, level: [2, 2], qualifying: [34_200, 34_200], choices: [1, 1] });
});

it.each([...loads, 'getPointsAndCredits'] as const)('%s emits one value when its request is never sent', async (load) => {
  // EMPTY completes without a value, so whatever is delivered comes from the service itself.
  // Callers that use firstValueFrom or forkJoin depend on that value.
  const { service, store } = create([
    { provide: VexaApiService, useValue: { graphQuery: () => EMPTY, getRequest: () => EMPTY } },
    { provide: NavApiService, useValue: { graph: () => EMPTY } },
  ]);
  store.personSubject.next({ personKey: 'x' });
  const delivered = vi.fn();
  await (service[load]() as Observable<unknown>).forEach(delivered);
  expect(delivered).toHaveBeenCalledOnce();
});

it('knows that a member without a person has no credits', async () => {
  const { service, store, known } = await start();
  // Without this id the member has no person in the reservation system. Zero credits is then a
  // known answer, so `isWhole` is true.
  store.userSubject.next({ ...store.snapshot().user!, pssId: null });
  await firstValueFrom(TestBed.inject(PersonService).getPerson());
  expect(await firstValueFrom(service.getPointsAndCredits())).toEqual({ points: 12_480, credits: 0, isWhole: true });
  expect(known()).toMatchObject({ points: 12_480, credits: 0 });
});

it('finds the credits again after a start at which the person could not be read', async () => {
  const { airline, service, enter, known } = await start();
  signOut();
  await airline.trouble({ operation: 'getPerson', status: 503, times: 2 });
  await enter();
  // Here zero only means that the credits couldn't be found out: `isWhole` is false and the store
  // keeps -1 instead of 0. The next call gets the real amount, so the failure must not be
  // remembered as an answer.
  expect(await firstValueFrom(service.getPointsAndCredits())).toEqual({ points: 12_480, credits: 0, isWhole: false });
  expect(known()).toMatchObject({ points: 12_480, credits: -1 });
  expect(await firstValueFrom(service.getPointsAndCredits())).toEqual({ points: 12_480, credits: 129.2, isWhole: true });
});

it("requests nothing while a travel agency's booking is open, keeps the last balances, and reads them again after it", async () => {
  const { airline, service, store, known } = await start();
  await firstValueFrom(service.getPointsAndCredits());
  // A fare of this product class is what makes the booking count as a travel agency's.
  const fares = [{ productClass: 'FG' }];
  store.bookingSubject.next(aBooking({ journeys: [aJourney({ segments: [aSegment({ fares })] })] }));
  expect(await firstValueFrom(service.getPointsAndCredits())).toEqual({ points: 0, credits: 0, isWhole: true });
  expect(await firstValueFrom(service.getActiveSubprograms())).toBeNull();
  // The one request is from before the booking was opened. The zeros emitted meanwhile go to the
  // caller only, and the stores keep 12,480 and 129.2.
  expect(await airline.calls('redeemable')).toHaveLength(1);
  expect(known()).toMatchObject({ points: 12_480, credits: 129.2, holdsCard: undefined });
  // Everything is read again after that booking.
  expect(store.accountKnowledgeSubject.value).toMatchObject({ points: 'failed', credits: 'failed', cardMembership: 'failed' });
  store.clearBookingData();
  expect(await firstValueFrom(service.getRedeemablePoints())).toBe(12_480);
});

it('turns a certificate into points', async () => {
  const { service, known, showNotification } = await start();
  // The spaces around the number must not matter. The certificate is worth 500 points, so 12,480
  // becomes 12,980 in both balances.
  expect(await firstValueFrom(service.claimCertificateWithFeedback(' TP500 '))).toBe(12_980);
  expect(known()).toMatchObject({ points: 12_980, redeemable: 12_980 });
  expect(showNotification).not.toHaveBeenCalled();
});

it('finds out that a certificate was claimed although the answer was lost', async () => {
  const { airline, service } = await start();
  await firstValueFrom(service.getRedeemablePoints());
  await airline.trouble({ operation: 'certificateClaim', dropped: true });
  // This claim didn't get through, so it fails and adds nothing: the next one ends at 12,980, with
  // the 500 points counted once.
  await expect(firstValueFrom(service.claimCertificateWithFeedback('TP500'))).rejects.toThrow();
  // This time the claim is carried out and only the answer is missing, so the service has to
  // report the new balance instead of a failure.
  await airline.trouble({ operation: 'certificateClaim', lost: true });
  expect(await firstValueFrom(service.claimCertificateWithFeedback('TP500'))).toBe(12_980);
});

it('shows why a certificate is refused and completes, but leaves a failure to the caller', async () => {
  const { airline, service, showNotification } = await start();
  const delivered = vi.fn();
  // A refusal ends without a value, on which firstValueFrom would reject. forEach simply resolves.
  await service.claimCertificateWithFeedback('nonsense').forEach(delivered);
  expect(showNotification.mock.calls).toEqual([["We don't recognize this certificate number.", { type: 'error' }]]);
  expect(delivered).not.toHaveBeenCalled();
  await airline.trouble({ operation: 'certificateClaim', status: 503 });
  await expect(firstValueFrom(service.claimCertificateWithFeedback('TP500'))).rejects.toThrow('503');
  // Still the one message from the refusal: the 503 went to the caller without a notification.
  expect(showNotification).toHaveBeenCalledOnce();
});

it("works out the last day of each flight credit, even if the device's clock changes that night", async () => {
  // In New York the clocks go forward on 8 March 2026, so that day has 23 hours. Going back 24
  // hours from midnight on 9 March would end at 23:00 on 7 March, a day too early. The service has
  // to count in calendar days.
  vi.stubEnv('TZ', 'America/New_York');
  const collections = ['2024-01-31T00:00:00', '2026-03-09T00:00:00', null].map((expiration) => ({ expiration, available: 5 }));
  const { service, store } = create([
    { provide: NavApiService, useValue: { graph: () => of({ data: { personsAccount: { totalAvailable: null, collections } } }) } },
  ]);
  store.personSubject.next({ personKey: 'x' });
  const account = (await firstValueFrom(service.getCreditShells()))?.data?.personsAccount;
  // A missing total becomes 0. It isn't added up from the credits, which have 5 each here.
  expect(account?.totalAvailable).toBe(0);
  expect(account?.collections?.map(({ expiration }) => expiration)).toEqual([
    'Tue, 30 Jan 2024 00:00:00 GMT',
    'Sun, 08 Mar 2026 00:00:00 GMT',
    null,
  ]);
});
