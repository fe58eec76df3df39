import { TestBed } from '@angular/core/testing';
import { combineLatest, firstValueFrom, of, toArray } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { sellTrip } from '../../testing/sell-trip';
import { signIn } from '../../testing/sign-in';
import { LoyaltyService } from '../core/account/loyalty-service';
import { VexaApiService } from '../core/api/vexa-api-service';
import { BookingDataService } from '../core/booking/booking-data-service';
import { IdentityState } from '../core/identity/identity-state';
import { StoreService } from '../core/state/store-service';
import { GoogleAnalyticsService } from '../platform/analytics/google-analytics-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { BenefitsService } from './benefits-service';

function create(providers: unknown[] = []) {
  const airline = new TestAirline();
  const unused = [GoogleAnalyticsService, NotificationService].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [airline.providers, unused, providers] });
  return { airline, service: TestBed.inject(BenefitsService), store: TestBed.inject(StoreService) };
}

/** A member of the level Tavry 2 has chosen flights for two guests. */
async function start() {
  const app = create();
  await signIn(app.airline);
  await firstValueFrom(TestBed.inject(LoyaltyService).getLoyaltyTier());
  await sellTrip();
  return app;
}

const endOf = (work: ReturnType<BenefitsService['updateBuddyDiscounts']>) => firstValueFrom(work.pipe(toArray()));

/** Shortens the pauses between attempts, while answers still take their time: two seconds pass every 10 milliseconds. */
function hurry() {
  const clock = setInterval(() => vi.advanceTimersByTime(2000), 10);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => {
    vi.useRealTimers();
    clearInterval(clock);
  });
}

it("adds the benefits of the member's level to the booking, and no longer credits them to the level after a sign-out", async () => {
  const { airline, service, store } = await start();
  const standing = () => firstValueFrom(combineLatest([service.overallSsrCategory$, service.hasBenefitTqby$]));
  expect(await endOf(service.addBenefitsSsrs(false))).toEqual([]);
  expect(await airline.calls('benefits/ssrs')).toEqual([]);

  expect(await endOf(service.addBenefitsSsrs(true))).toEqual([]);
  expect(await standing()).toEqual(['Alacarte', false]);
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect(await standing()).toEqual(['Loyalty', false]);

  // From now on, the booking itself shows that it has benefits to renew.
  await endOf(service.addBenefitsSsrs(false));
  expect(await airline.calls('benefits/ssrs')).toHaveLength(2);
  const booking = store.bookingSubject.value;
  TestBed.inject(IdentityState).clearAuthProperties();
  store.bookingSubject.next(booking);
  expect(await standing()).toEqual(['Alacarte', false]);
});

it('tries four times to add the benefits, then reports the reason for the failure and lets the booking continue', async () => {
  const { airline, service } = await start();
  await airline.trouble({ operation: 'benefits/ssrs', code: 'BE9', message: 'Level unknown', times: 9 });
  hurry();
  expect(await endOf(service.addBenefitsSsrs(true))).toEqual([]);
  expect(await airline.calls('benefits/ssrs')).toHaveLength(4);
  expect(airline.reports.map(({ message }) => message)).toEqual(['Level unknown']);
});

it('treats an empty answer as a failure', async () => {
  const postRequest = vi.fn(() => of({}));
  const { airline, service, store } = create([{ provide: VexaApiService, useValue: { postRequest } }]);
  store.tokenSubject.next({ token: 'session', expires: '' });
  hurry();
  expect(await endOf(service.addBenefitsSsrs(true))).toEqual([]);
  expect(postRequest).toHaveBeenCalledTimes(4);
  expect(airline.reports.map(({ message }) => message)).toEqual(['Loyalty status API returned an unknown error']);
});

it('requests buddy discounts only if somebody travels with the member, once more if the answer is lost, and never fails', async () => {
  const { airline, service, store } = await start();
  expect(await endOf(service.updateBuddyDiscounts(true, false))).toEqual([undefined]);
  expect(await endOf(service.updateBuddyDiscounts(false, true))).toEqual([undefined]);
  expect(await airline.calls('buddy-discounts')).toEqual([]);

  await airline.trouble({ operation: 'buddy-discounts', code: 'BE9', message: 'No buddy' });
  await airline.trouble({ operation: 'buddy-discounts', status: 503 });
  for (let i = 0; i < 2; i++) expect(await endOf(service.updateBuddyDiscounts(true, true))).toEqual([]);
  const body = { navToken: store.snapshot().token!.token };
  expect(await airline.calls('buddy-discounts')).toMatchObject([{ body }, { body }, { body }]);
  expect(airline.reports).toHaveLength(2);
  await airline.trouble({ operation: 'buddy-discounts', status: 503, times: 2 });
  expect(await endOf(service.updateBuddyDiscounts(true, true))).toEqual([]);

  store.tokenSubject.next(null);
  expect(await endOf(service.updateBuddyDiscounts(true, true))).toEqual([undefined]);
});
