import { TestBed } from '@angular/core/testing';
import { firstValueFrom, forkJoin } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn, signOut } from '../../../testing/sign-in';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { StoreService } from '../state/store-service';
import { AccountRecovery } from './account-recovery';
import { LoyaltyService } from './loyalty-service';
import { PersonService } from './person-service';

const operations = ['getPerson', 'activeSubprograms', 'loyalty-tier', 'redeemable'];

/** A card holder whose account could not be read at the sign-in. */
async function start() {
  const airline = new TestAirline();
  const unused = [GoogleAnalyticsService, NotificationService].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [airline.providers, unused] });
  await signIn(airline, 'priya@tavro.example');
  for (const operation of operations) await airline.trouble({ operation, status: 503 });
  const loyalty = TestBed.inject(LoyaltyService);
  const person$ = TestBed.inject(PersonService).getPerson();
  await firstValueFrom(forkJoin([person$, loyalty.getActiveSubprograms(), loyalty.getLoyaltyTier(), loyalty.getRedeemablePoints()]));
  const store = TestBed.inject(StoreService);
  const reads = async () => (await Promise.all(operations.map((each) => airline.calls(each)))).map((calls) => calls.length - 1);
  return { airline, store, reads, recovery: TestBed.inject(AccountRecovery) };
}

it.each([
  ['/tabs/home', 0],
  ['/tabs/booking/availability/outbound', 1],
  ['/tabs/my-trips/trip/modify/payment', 0],
  ['/tabs/profile/account-menu', 0],
])('on %s, reads once more what could not be read', async (path, pointReads) => {
  const { store, reads, recovery } = await start();
  expect([store.hasGottenCardholderDataSubject.value, store.isCardHolderSubject.value]).toEqual([true, false]);
  recovery.openPage('/tabs/more');
  recovery.openPage(path);
  await vi.waitFor(() =>
    expect(store.accountKnowledgeSubject.value).toMatchObject({ person: 'known', cardMembership: 'known', level: 'known' }),
  );
  await vi.waitFor(() => expect(store.loyaltyPointsSubject.value).toBe(pointReads ? 28_150 : -1));
  expect([store.isCardHolderSubject.value, store.snapshot().person?.storedPayments?.length, store.loyaltyTierSubject.value?.level]).toEqual(
    [true, expect.any(Number), 1],
  );
  recovery.openPage(path);
  expect(await reads()).toEqual([1, 1, 1, pointReads]);
});

it('reads cards and card membership again after an hour, and keeps what is there if that fails', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { airline, store, reads, recovery } = await start();
  const open = () => recovery.openPage('/tabs/home');
  open();
  await vi.waitFor(() => expect(store.accountKnowledgeSubject.value).toMatchObject({ person: 'known', cardMembership: 'known' }));
  open();
  expect(await reads()).toEqual([1, 1, 1, 0]);
  vi.setSystemTime(Date.now() + 61 * 60_000);
  await airline.trouble({ operation: 'activeSubprograms', status: 503 });
  open();
  await vi.waitFor(() => expect(store.accountKnowledgeSubject.value.cardMembership).toBe('failed'));
  expect(store.isCardHolderSubject.value).toBe(true);
  open();
  await vi.waitFor(() => expect(store.accountKnowledgeSubject.value.cardMembership).toBe('known'));
  open();
  await vi.waitFor(async () => expect(await reads()).toEqual([2, 3, 1, 0]));
});

it('asks nothing for a traveller who has signed out', async () => {
  const { store, reads, recovery } = await start();
  signOut();
  store.accountKnowledgeSubject.next({ ...store.accountKnowledgeSubject.value, cardMembership: 'failed', level: 'failed' });
  recovery.openPage('/tabs/home');
  expect(await reads()).toEqual([0, 0, 0, 0]);
});
