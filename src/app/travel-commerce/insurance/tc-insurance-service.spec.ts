/*
 * Runs the insurance service against a simulated airline, from the first offer to the purchase
 * after the flight is paid for. `start` prepares a signed-in traveller with a sold trip and
 * subscribes to the offer, and `pay` goes through the payment in the order that the service relies
 * on. The cases then change the store, the network or the card, and check the offer, the messages
 * shown and the calls that reached the airline.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aCard } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { ChosenExtras } from '../chosen-extras';
import { TcInsuranceService } from './tc-insurance-service';

async function start({ flags = new TestFlags(), destination = 'LAS' } = {}) {
  const airline = new TestAirline();
  const showSticky = vi.fn<NotificationService['showSticky']>();
  // Short intervals, so that waiting for the booking to be processed doesn't slow down the tests.
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 5000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      flags.provider,
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showSticky } },
    ],
  });
  await signIn(airline);
  await sellTrip({ destination });
  await nameGuests();
  const store = TestBed.inject(StoreService);
  // A total of 0 takes nothing off the insured amount, which therefore equals the price of the
  // flights.
  store.travelCommerceOrderSubject.next({ orderItemList: [], total: 0 });
  const service = TestBed.inject(TcInsuranceService);
  const isAvailable: boolean[] = [];
  // The offer is only requested while somebody subscribes, and `purchase` can only buy an offer
  // that came in this way. This subscription keeps it alive for the whole test.
  service.insuranceIsAvailable$.subscribe((each) => isAvailable.push(each));
  const told = () => showSticky.mock.calls.map(([message]) => message);
  // Looks at the latest value only and retries, because a change of points or address takes effect
  // after a pause of 250 ms.
  const expectOffer = (isThere: boolean) => vi.waitFor(() => expect(isAvailable.at(-1)).toBe(isThere));
  return { airline, service, store, told, expectOffer };
}

/** Pays for the flight and then for its protection, as the payment page does. */
async function pay(service: TcInsuranceService, card = aCard()) {
  const store = TestBed.inject(StoreService);
  // Must come before the commit: it freezes the offer, so that the one on display is still there
  // to be bought when the booking changes.
  store.commitUnderWay.next(true);
  const { balanceDue: amount } = store.snapshot().booking!.breakdown!;
  const payment = { paymentMethodCode: 'VI', amount, currencyCode: 'USD', installments: 1, paymentFields: { ACCTNO: '4111111111111111' } };
  const { recordLocator } = await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));
  const outcome = await firstValueFrom(service.purchase(card, recordLocator!));
  // Following the data again requests no new offer here, since the booking now has a record
  // locator.
  store.commitUnderWay.next(false);
  return { outcome, recordLocator };
}

it('buys the displayed offer for the flight that was paid for', async () => {
  const { airline, service, store, told, expectOffer } = await start();
  await expectOffer(true);
  const { totalAmount } = store.snapshot().booking!.breakdown!;
  const premium = service.totalPremium()!;
  expect(premium).toBeGreaterThan(0);
  // The premium counts towards the chosen extras only once the traveller wants the protection, not
  // as soon as there is an offer.
  expect(TestBed.inject(ChosenExtras).getInsurancePremium()).toBeUndefined();
  service.isPurchasingInsurance = true;
  expect(TestBed.inject(ChosenExtras).getInsurancePremium()).toBe(premium);
  const { outcome, recordLocator } = await pay(service);
  expect([outcome, told()]).toEqual([null, []]);
  const [bought] = await airline.calls('purchase');
  expect((bought!.body as { variables: unknown }).variables).toMatchObject({
    input: {
      recordLocator,
      purchase: {
        insuredAmount: totalAmount,
        totalPremium: premium.toFixed(2),
        insuredIndividuals: [{ primaryInsured: true, firstName: 'Ada', email: expect.any(String) as string }, { primaryInsured: false }],
        payments: [{ cardHolderName: 'Ada Kline', cardNumber: '4111111111111111', cardHolderAddress: { stateCode: 'CO' } }],
      },
    },
  });
});

it('buys nothing that the page no longer offers', async () => {
  const { airline, service, store, expectOffer } = await start();
  await expectOffer(true);
  service.isPurchasingInsurance = true;
  // At a hundred points to the dollar, this pays the whole price. The insured amount drops to 0,
  // which isn't insurable.
  store.appliedTavroPointsSubject.next(Math.round(store.snapshot().booking!.breakdown!.totalAmount! * 100));
  await expectOffer(false);
  expect(service.totalPremium()).toBeUndefined();
  // The traveller's choice still stands, but there is no accepted offer, so `purchase` emits null
  // without a request.
  expect((await pay(service)).outcome).toBeNull();
  expect(await airline.calls('purchase')).toEqual([]);
});

it('doesn’t fail when the answer is lost, and says that the outcome isn’t known yet', async () => {
  const { airline, service, told, expectOffer } = await start();
  await expectOffer(true);
  service.isPurchasingInsurance = true;
  await airline.trouble({ operation: 'purchase', lost: true });
  const { outcome } = await pay(service);
  expect(outcome).toMatch(/^We don’t know yet .* don’t buy it again\.$/);
  // The message emitted to the payment page is the same one that the traveller was shown.
  expect(told()).toEqual([outcome]);
});

it('shows the insurer’s refusal in its own words, and reports no card, name or birthday', async () => {
  const { airline, service, told, expectOffer } = await start();
  await expectOffer(true);
  service.isPurchasingInsurance = true;
  await pay(service, aCard('4000000000000051'));
  expect(told()).toEqual(['The card was declined. Your trip is booked without trip protection.']);
  // Makes sure that there is a report, because the next check would also pass on an empty text.
  expect(airline.reports).toHaveLength(1);
  expect(airline.reportsText).not.toMatch(/4000000000000051|987|2031|Kline|1990/);
});

it('keeps the offer while the traveller pays, and requests a new one if that leads to no booking, and after a reset', async () => {
  const { airline, service, store, expectOffer } = await start();
  await expectOffer(true);
  const before = service.totalPremium()!;
  const asked = async () => (await airline.calls('quote')).length;
  expect(await asked()).toBe(1);
  store.commitUnderWay.next(true);
  store.appliedFlightCreditsSubject.next(100);
  // Longer than the pause of 250 ms, so a request caused by the new credit would have been counted
  // by now.
  await new Promise((resolve) => setTimeout(resolve, 400));
  expect([service.totalPremium(), await asked()]).toEqual([before, 1]);
  store.commitUnderWay.next(false);
  // The credit of 100 lowers the insured amount, and the new offer costs less.
  await vi.waitFor(() => expect(service.totalPremium()).toBeLessThan(before));
  service.isPurchasingInsurance = true;
  expect(service.isOfferLoading()).toBe(false);
  service.resetService();
  // A reset clears the offer and the choice, but not the record that insurance was once chosen.
  expect([service.totalPremium(), service.isPurchasingInsurance, service.hasEverSelectedInsurance()]).toEqual([undefined, false, true]);
  expect(service.isOfferLoading()).toBe(true);
  await vi.waitFor(() => expect(service.totalPremium()).toBeLessThan(before));
  expect(service.isOfferLoading()).toBe(false);
  // One request at the start, one after the payment ended without a booking, and one after the
  // reset.
  expect(await asked()).toBe(3);
});

it('asks for a lost price again once the network is back', async () => {
  const { service, store, expectOffer } = await start();
  await expectOffer(true);
  const network = TestBed.inject(NetworkService);
  // The service asks again on the change from offline to online, so the app has to be offline
  // first.
  await network.syncStatus({ connected: false, connectionType: 'none' });
  const fetchQuote = vi.spyOn(service, 'fetchQuote').mockReturnValue(throwError(() => new Error('No network')));
  // Must precede the new credit, so that the pause and the retries run on the fake clock. They
  // take 250 ms plus three waits of a second, which 5000 ms covers.
  vi.useFakeTimers();
  store.appliedFlightCreditsSubject.next(100);
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  expect([service.totalPremium(), service.isOfferLost()]).toEqual([undefined, true]);

  // The real method has to be back before the network is, because reconnecting requests the offer
  // at once.
  fetchQuote.mockRestore();
  await network.syncStatus({ connected: true, connectionType: 'wifi' });
  await expectOffer(true);
  expect(service.isOfferLost()).toBe(false);
});

it('offers nothing to travellers outside the US states, or on a flight abroad', async () => {
  const { airline, service, store, expectOffer } = await start();
  await expectOffer(true);
  // `PR` yields no insurer address, which withdraws the offer although the country is `US`.
  store.billingAddressSubject.next({ countryCode: 'US', line1: '1 Calle', line2: null, city: 'San Juan', state: 'PR', zip: '00901' });
  await expectOffer(false);
  expect(service.isUSState()).toBe(false);
  TestBed.resetTestingModule();
  const abroad = await start({ destination: 'CUN' });
  await abroad.expectOffer(false);
  // Otherwise the payment page would keep room for an offer that never comes.
  abroad.service.resetService();
  // The reset makes the offer unanswered again, but a trip abroad is known to be uninsurable, so
  // nothing counts as loading.
  expect(abroad.service.isOfferLoading()).toBe(false);
  // The one quote dates from before the address changed. The trip abroad is ruled out before any
  // request.
  expect([(await airline.calls('quote')).length, (await abroad.airline.calls('quote')).length]).toEqual([1, 0]);
});

it('loads the insurer’s own page with the offer when that is switched on', async () => {
  const { service, airline } = await start({ flags: new TestFlags({ [FeatureFlag.AigOptimization]: true }) });
  const quotes: unknown[] = [];
  service.optimizationQuote$.subscribe((quote) => quotes.push(quote));
  await vi.waitFor(() => expect(quotes.at(-1)).toMatchObject({ html: expect.stringContaining('Protect') as string }));
  // An offer with an `html` field goes to `optimizationQuote$` alone, so a page that listens to
  // both streams doesn't show it twice.
  expect(await firstValueFrom(service.quote$)).toBeNull();
  expect(await airline.calls('quote')).toEqual([]);
});
