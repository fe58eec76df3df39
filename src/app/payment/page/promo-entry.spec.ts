/*
 * Follows a promo code from the field to the payment, with a test airline answering the requests.
 * Where a visit matters, a test first puts a sold or retrieved trip in hand and then opens a bare
 * payment page, which applies the kept code again as it loads. What became of the code is read
 * from `PromoCodeService`, the message and the typed text from `PromoEntry`, and the price from
 * the payment service. These services outlive a page within a test, so calling `openPage` again
 * stands for coming back and finds what the earlier visit left behind.
 */
import { ChangeDetectionStrategy, Component, inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { EMPTY, firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { pollQuickly } from '../../../testing/commit-trip';
import { aCard } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { enterPage } from '../../../testing/page-visit';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { TestFlags } from '../../../testing/test-flags';
import { typeKeys } from '../../../testing/type-keys';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { NewTrip } from '../../core/booking/new-trip';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { subtractAmounts } from '../../core/model/money/amounts';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { dropBooking } from '../../core/state/booking-in-hand';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { PaymentSubmission } from '../submission/payment-submission';
import { AfterPurchase } from './after-purchase';
import { ChangedTotal } from './changed-total';
import { Discounts } from './discounts';
import { PaymentPageBase } from './payment-page-base';
import { PromoEntry } from './promo-entry';
import { SoldOutFareAlert } from './sold-out-fare-alert';

/**
 * The base class is abstract, so it needs a subclass to be created. There is no form or button
 * here: the tests use the services that these would use.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class TestPage extends PaymentPageBase {}

/**
 * Injects a service at the end, after which the test bed takes no more configuration. A test with
 * providers of its own has to add them before it calls this.
 */
function setUp(flags: ConstructorParameters<typeof TestFlags>[0] = {}) {
  const airline = new TestAirline();
  // One mock serves both ways of showing a message, so the calls recorded for `showNotification`
  // include the sticky ones.
  const tell = vi.fn<(text: string) => Promise<object>>(() => Promise.resolve({ toastId: 1 }));
  const notifications = { dismiss: vi.fn(), showSticky: tell, showNotification: tell };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags(flags).provider,
      provideRouter([]),
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: notifications },
      { provide: SoldOutFareAlert, useValue: {} },
    ],
  });
  return { airline, notifications, promo: TestBed.inject(PromoCodeService) };
}

/** Opens a payment page, after the traveller has entered `code` for the trip in hand. */
async function openPage(code = '') {
  // Has to come before the visit, which applies the kept code while it loads. Without a code,
  // whatever is already kept stays.
  if (code) TestBed.inject(PromoCodeService).setUserAppliedPromoCode(code);
  const fixture = TestBed.createComponent(TestPage);
  await enterPage(fixture);
  const { load, payment } = fixture.componentInstance;
  // By the time the page is ready, the attempt to apply the code is over, whether it worked or
  // not, so tests can compare prices straight away.
  await vi.waitFor(() => expect(load.state()).toBe('ready'));
  return payment;
}

/** The address at which travellers pay what they owe for a booked trip. */
const payForBookedTrip = () =>
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/my-trips/trip/modify/payment?showExistingCharges=true');

/** Presses Pay on the open page and waits for the outcome. */
function pay() {
  const submission = TestBed.inject(PaymentSubmission);
  // Subscribes before the press, so that an outcome that comes at once isn't missed. If something
  // holds up the payment, there is no outcome and the promise stays open, so such a test must not
  // wait for it.
  const outcome = firstValueFrom(submission.outcome$);
  submission.press({ showMissing: () => false, authorise: () => of({ by: 'card', info: aCard(), save: false }) });
  return outcome;
}

// The columns are the saved code, the code that is left after the visit, whether the price went
// down, the message and the trouble. A refusal by the airline removes the code, while a failed
// service or a lost answer doesn't, as the code may still be good.
it.each<[string, string, string, boolean, string | null, object?]>([
  ['is applied again', 'SKY20', 'SKY20', true, null],
  [
    'is forgotten once the airline refuses it, and the traveller reads why',
    'ELSEWHERE',
    '',
    false,
    'ELSEWHERE no longer applies. The selected route(s) or dates are not valid for this promotion.',
  ],
  ['stays when the answer is lost, and the page shows the discount', 'SKY20', 'SKY20', true, null, { lost: true }],
  ['stays when the service is down', 'SKY20', 'SKY20', false, null, { status: 503 }],
])('a saved promo code %s', async (_, code, kept, isCheaper, message, trouble) => {
  const { airline, promo } = setUp();
  await sellTrip();
  // Set up after the sale and before the page opens, because opening it is what sends the request.
  if (trouble) await airline.trouble({ operation: 'ApplyPromoCode', ...trouble });
  const payment = await openPage(code);
  expect([promo.getUserAppliedPromoCode(), payment.discountAmount() > 0]).toEqual([kept, isCheaper]);
  expect(TestBed.inject(PromoEntry).errorMessage()).toBe(message);
});

it('doesn’t use up a promo code on a fare in points, where it saves nothing', async () => {
  const { promo } = setUp();
  const journey = await findJourney({});
  // Changing this part of the key turns the fares into ones in points for the test airline.
  const fares = journey.fares.map((fare) => ({ ...fare, fareAvailabilityKey: fare.fareAvailabilityKey.replace('.D.', '.P.') }));
  await sellTrip({ journeys: [{ ...journey, fares }] });
  await openPage('SKY20');
  const entry = TestBed.inject(PromoEntry);
  const why = 'This promo code saves nothing on flights booked with TavroPoints.';
  // On a visit, the message names the code, since the traveller hasn't just typed it. After a
  // submission, further down, the reason alone is enough.
  expect([promo.getUserAppliedPromoCode(), entry.errorMessage()]).toEqual(['', `SKY20 no longer applies. ${why}`]);
  entry.submitPromo('SKY20');
  await vi.waitFor(() => expect(entry.isFetching()).toBe(false));
  // There is no changed total either, since the code was turned down before it could replace
  // anything.
  expect([promo.getUserAppliedPromoCode(), entry.errorMessage(), entry.changedTotal()]).toEqual(['', why, null]);
});

it('says what a second promo code does to the total, and offers the first one again if that saved more', async () => {
  setUp();
  await sellTrip();
  const payment = await openPage('SKY20');
  const entry = TestBed.inject(PromoEntry);
  // Read before the second code is submitted, as the payment's total changes with it.
  const cheaper = payment.totalAmount();
  entry.submitPromo('nothing');
  await vi.waitFor(() => expect(entry.changedTotal()).toMatchObject({ code: 'NOTHING', former: 'SKY20' }));
  const { difference } = entry.changedTotal()!;
  // The difference is the new total minus the former one. If the total rose from 180 to 200, it
  // would be 20, and returning to the first code would make it -20, as is checked below.
  expect(difference).toBe(subtractAmounts(payment.totalAmount(), cheaper));

  const scrollIntoView = vi.spyOn(Element.prototype, 'scrollIntoView');
  // Connects the button to the entry. A click submits the former code, which changes the signal
  // that the same component shows.
  const formerWanted = vi.fn((code: string) => entry.submitPromo(code));
  const fixture = TestBed.createComponent(ChangedTotal, {
    bindings: [inputBinding('change', entry.changedTotal), outputBinding('formerWanted', formerWanted)],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // The contexts are the elements on which the method was called, so this proves that the notice
  // itself was scrolled into view, and just once.
  expect(scrollIntoView.mock.contexts).toEqual([element]);
  expect(element.textContent).toMatch(/NOTHING\s+has replaced SKY20\.\s+You pay \$[\d.]+ more\./);
  element.querySelector('button')!.click();
  await vi.waitFor(() => expect(entry.changedTotal()).toMatchObject({ code: 'SKY20', former: 'NOTHING', difference: -difference }));
  await fixture.whenStable();
  // The former code is now the one that saved less, so it isn't offered.
  expect(element.querySelector('button')).toBeNull();

  // The airline may still refuse the code when the trip is paid for.
  TestBed.inject(PromoCodeService).clearPromoCode();
  await fixture.whenStable();
  expect(element.textContent).toBe('');
});

it('says that the applied code stays when the traveller tries to remove it', () => {
  const { promo } = setUp();
  const entry = TestBed.inject(PromoEntry);
  entry.submitPromo('');
  expect(entry.errorMessage()).toBeNull();
  promo.setUserAppliedPromoCode('SKY20');
  // A blank counts as empty. With nothing applied, submitting an empty field has no effect, but
  // here it would mean removing a code, which is refused with a message and without a request.
  entry.submitPromo(' ');
  expect(entry.errorMessage()).toContain('SKY20 can’t be removed');
  expect([promo.getUserAppliedPromoCode(), entry.isFetching()]).toEqual(['SKY20', false]);
});

it('doesn’t pay without the promo code that the traveller has typed but not applied', async () => {
  const { airline, notifications } = setUp();
  pollQuickly(airline);
  await sellTrip();
  await nameGuests('Typed');
  const payment = await openPage();
  const entry = TestBed.inject(PromoEntry);
  // Keeps the test from opening the confirmation. The answer has to be true, because the page
  // resets the submission if it hears that it hasn't been left.
  vi.spyOn(TestBed.inject(AfterPurchase), 'goOn').mockResolvedValue(true);
  const price = payment.totalDue();
  const fixture = TestBed.createComponent(Discounts, {
    bindings: [inputBinding('takesCode', () => true), inputBinding('takesPoints', () => false)],
  });
  await fixture.whenStable();
  const line = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[aria-expanded]')!;
  expect(line.getAttribute('aria-expanded')).toBe('false');
  // The blank and the small letters are there on purpose: the messages below name the code as
  // SKY20.
  entry.typed.set(' sky20');
  await fixture.whenStable();
  expect(line.getAttribute('aria-expanded')).toBe('true');
  // Closes the line again, so that the field has to be brought back by pressing Pay.
  line.click();
  // Pressed first as a guest and then as a member, because the advice differs: a guest has to log
  // in for the code. Neither press gets as far as a payment, so the phase is still idle
  // afterwards.
  void pay();
  TestBed.inject(StoreService).authenticatedSubject.next(true);
  void pay();
  expect(notifications.showNotification.mock.calls.map(([text]) => text)).toEqual([
    'Promo code SKY20 needs a login. Apply it to log in, or clear the field to pay without it.',
    'Promo code SKY20 isn’t applied yet. Apply it or clear the field before you pay.',
  ]);
  expect(TestBed.inject(PaymentSubmission).phase()).toBe('idle');
  // The line with the field was closed.
  const field = (fixture.nativeElement as HTMLElement).querySelector<HTMLInputElement>('shared-promo-code input')!;
  await vi.waitFor(() => expect(document.activeElement).toBe(field));

  typeKeys(field, 'sky20');
  // Meets the first submission and is over by the second, which brings the price down.
  await airline.trouble({ operation: 'ApplyPromoCode', status: 503 });
  entry.submitPromo('sky20');
  await vi.waitFor(() => expect(entry.isFetching()).toBe(false));
  // The field says why it isn't applied.
  expect(notifications.dismiss).toHaveBeenCalledTimes(2);
  entry.submitPromo('sky20');
  await vi.waitFor(() => expect(payment.totalDue()).toBeLessThan(price));
  // The field shows the applied code.
  entry.typed.set('SKY20');
  // The same text no longer holds up the payment, because it is now the code that is applied.
  expect((await pay()).is).toBe('booked');
});

// The function in each row is what happens between two visits. Typed text belongs to the trip for
// which it was typed, so it outlasts a change of page but not the end or the replacement of that
// trip.
it.each<[string, string, () => unknown]>([
  ['is still there when the traveller comes back from another page', 'sky20', () => undefined],
  ['is gone once its trip has ended', '', () => TestBed.inject(NewTrip).end()],
  [
    'is gone on the page of another trip',
    '',
    () => {
      // The address has to change along with the trip, since the page takes its flow from it.
      payForBookedTrip();
      return firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'UNPAID', lastName: 'Stone' }));
    },
  ],
])('a promo code that was only typed %s', async (_, expected, leave) => {
  setUp();
  await sellTrip();
  await openPage();
  const entry = TestBed.inject(PromoEntry);
  entry.typed.set('sky20');
  await leave();
  await openPage();
  expect([entry.typed(), entry.errorMessage()]).toEqual([expected, null]);
});

it('pays without a promo code that the airline has just refused', async () => {
  const { airline } = setUp();
  pollQuickly(airline);
  await sellTrip();
  await nameGuests('Refused');
  await openPage();
  const entry = TestBed.inject(PromoEntry);
  vi.spyOn(TestBed.inject(AfterPurchase), 'goOn').mockResolvedValue(true);
  // The field still holds the refused code when Pay is pressed. The traveller has already been
  // told about it, so it doesn't stop the payment.
  entry.typed.set('USED');
  entry.submitPromo('USED');
  await vi.waitFor(() => expect(entry.isFetching()).toBe(false));
  expect((await pay()).is).toBe('booked');
});

// The columns are the code that is already applied, the airline's answer and the code that then
// stops Pay. In the second row, BAGS50 is refused while SKY20 is in the field, so SKY20 is still
// waiting to be applied. In the third, the refusal says nothing about the code itself.
it.each([
  ['doesn’t stop Pay once the airline has refused it for other flights', 'SKY20', 'PC11', ''],
  ['stops Pay if the airline has refused another one', 'BAGS50', 'PC11', 'SKY20'],
  ['stops Pay if only the member’s token was refused', '', 'U0', 'SKY20'],
])('a promo code in the field %s', async (_, applied, code, stopsPay) => {
  const { airline } = setUp();
  await sellTrip();
  await openPage(applied);
  const entry = TestBed.inject(PromoEntry);
  entry.typed.set('SKY20');
  await airline.trouble({ operation: 'ApplyPromoCode', code });
  // An applied code is sent again by the next visit. Without one, the code in the field has to be
  // submitted to get a refusal.
  if (applied) await openPage();
  else entry.submitPromo('SKY20');
  await vi.waitFor(() => expect(entry.errorMessage()).not.toBeNull());
  expect(entry.unappliedCode()).toBe(stopsPay);
});

it('doesn’t apply a saved promo code to a booked trip', async () => {
  const { airline } = setUp();
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'AHEADX', lastName: 'Kline' }));
  await openPage('SKY20');
  // Looks at the requests that reached the airline, since a refused one could leave the price as
  // it was.
  expect(await airline.calls('ApplyPromoCode')).toEqual([]);
});

it.each([
  ['redeems a promo code for a booked trip when it is paid for', false],
  ['doesn’t redeem a promo code if the booked trip was opened anew since it was entered', true],
])('%s, and keeps the new trip’s code for that one', async (_, isOpenedAnew) => {
  const { airline, promo } = setUp();
  pollQuickly(airline);
  // Saved before the booked trip is retrieved, so it belongs to the new trip. It is out of sight
  // while the booked trip is in hand and comes back at the end of the test.
  promo.setUserAppliedPromoCode('BAGS50');
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const [bookings, request] = [TestBed.inject(BookingDataService), { recordLocator: 'UNPAID', lastName: 'Stone' }];
  await firstValueFrom(bookings.retrieveBooking(request));
  payForBookedTrip();
  vi.spyOn(TestBed.inject(AfterPurchase), 'goOn').mockResolvedValue(true);
  const payment = await openPage();
  const [entry, price] = [TestBed.inject(PromoEntry), payment.totalDue()];
  expect([payment.showPromoCodeForm(), promo.getUserAppliedPromoCode()]).toEqual([true, '']);
  // Gives the message, the code that is kept and whether the price is below the one at the start.
  const submit = async (code: string) => {
    entry.submitPromo(code);
    await vi.waitFor(() => expect(entry.isFetching()).toBe(false));
    return [entry.errorMessage(), promo.getUserAppliedPromoCode(), payment.totalDue() < price];
  };
  expect(await submit('USED')).toEqual(['This promo code has already been redeemed.', '', false]);
  expect(await submit('sky20')).toEqual([null, 'SKY20', true]);
  // After a reload, only the gateway knows what the code saves.
  promo.discountData.set(null);
  await openPage();
  expect(promo.discountData()?.totalDiscount).toBeGreaterThan(0);
  if (isOpenedAnew) await firstValueFrom(bookings.retrieveBooking(request));

  // Opening the trip anew drops the code that was entered for it, so the full price is due again.
  // Otherwise the reduced amount is due, and the code has to reach the booking with the payment.
  const [code, due] = isOpenedAnew ? ['', price] : ['SKY20', payment.totalDue()];
  expect([promo.getUserAppliedPromoCode(), payment.totalDue()]).toEqual([code, due]);
  expect((await pay()).is).toBe('booked');
  const { typeOfSale, payments } = await firstValueFrom(bookings.readCommitted(request));
  // The list has a single amount, which also proves that the trip was paid for once.
  expect([typeOfSale?.promotionCode ?? '', payments!.map(({ amounts }) => amounts!.amount)]).toEqual([code, [due]]);
  // With the booked trip gone, the code that was saved for the new trip applies again.
  dropBooking(TestBed.inject(StoreService));
  expect(promo.getUserAppliedPromoCode()).toBe('BAGS50');
});

it.each([
  ['on the same page', false],
  ['when the trip is opened again, even if another one was typed before a login', true],
])('takes no other promo code for a half-paid trip that has used one up, %s', async (_, isOpenedAgain) => {
  const { airline, promo } = setUp();
  pollQuickly(airline);
  await sellTrip();
  await nameGuests('Short');
  const payment = await openPage('SKY20');
  expect(payment.showPromoCodeForm()).toBe(true);
  // The outcome is a refusal although part of the price has been paid. The code is used up with
  // that part, so the rest is due without a field for another code.
  expect((await pay()).is).toBe('refused');
  const rest = payment.totalDue();
  if (isOpenedAgain) {
    const recordLocator = payment.booking()!.recordLocator!;
    await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName: 'Short' }));
    payForBookedTrip();
    // Names this very trip, so the empty field can't be due to a code that was meant for another
    // one.
    writeSession('codeBeforeLogin', { code: 'BAGS50', recordLocator });
    await openPage();
  }
  expect([payment.showPromoCodeForm(), TestBed.inject(PromoEntry).typed()]).toEqual([false, '']);
  expect([promo.getUserAppliedPromoCode(), payment.totalDue()]).toEqual(['SKY20', rest]);
});

it.each<[string, boolean, string, string | null]>([
  ['is applied after that', true, 'SKY20', null],
  [
    'stays in the field if they return without it, but doesn’t keep them from paying',
    false,
    '',
    'Please log in to use this promo code, and then apply it again.',
  ],
])('a promo code for which a guest has to log in %s', async (_, isSignedIn, applied, message) => {
  // Completes without a value, as the login goes on outside the page. What follows it is played by
  // the test further down.
  const loginUser = vi.fn(() => EMPTY);
  // Kept in a variable because the test changes the token later, to stand for a traveller who has
  // logged in.
  const identity = { currentAuth0Token: null as string | null, authTokenExpired: false, getAuth0Token: () => of(null), loginUser };
  TestBed.configureTestingModule({ providers: [{ provide: IdentityTokens, useValue: identity }] });
  const { airline, promo } = setUp();
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'UNPAID', lastName: 'Stone' }));
  payForBookedTrip();
  await openPage();
  const entry = TestBed.inject(PromoEntry);
  entry.typed.set('sky20');
  expect(entry.unappliedCode()).toBe('SKY20');
  entry.submitPromo('sky20');
  await vi.waitFor(() => expect(loginUser).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(entry.errorMessage()).not.toBeNull());
  // Being sent to the login counts as an answer to the code, so a guest who decides against it can
  // still pay.
  expect(entry.unappliedCode()).toBe('');

  // In the second case the traveller comes back as a guest, so there is no token.
  identity.currentAuth0Token = isSignedIn ? (await airline.signIn('evan@tavro.example')).accessToken : null;
  TestBed.inject(StoreService).authenticatedSubject.next(isSignedIn);
  // On a phone, the page stays open during the login.
  expect(entry.unappliedCode()).toBe(isSignedIn ? 'SKY20' : '');
  // This visit takes up the code from before the login. It applies it for a member, and puts it
  // back into the field with a message for a guest.
  await openPage();
  expect([promo.getUserAppliedPromoCode(), entry.typed(), entry.errorMessage()]).toEqual([applied, applied ? '' : 'sky20', message]);
  expect(entry.unappliedCode()).toBe('');
  // The code is brought back for one visit. On the next one, the field is empty in both cases.
  await openPage();
  expect(entry.typed()).toBe('');
});

it('advertises a promo code until the traveller has applied it', async () => {
  const { promo } = setUp();
  await sellTrip();
  await openPage('');
  const fixture = TestBed.createComponent(Discounts, {
    bindings: [inputBinding('takesCode', () => true), inputBinding('takesPoints', () => false)],
  });
  const advert = () => (fixture.nativeElement as HTMLElement).querySelector('booking-mobile-shared-ui-promo-code-banner')?.textContent;
  await vi.waitFor(() => expect(advert()).toContain('SKY20'));
  // Keeping the code is enough to make the advert go, without submitting it through the field.
  promo.setUserAppliedPromoCode('SKY20');
  await fixture.whenStable();
  expect(advert()).toBeUndefined();
});

it('shows no line for points to a traveller without any while only bundles can be paid with them', async () => {
  setUp({ [FeatureFlag.BundlePoints]: true });
  await sellTrip();
  const store = TestBed.inject(StoreService);
  const fixture = TestBed.createComponent(Discounts, {
    bindings: [inputBinding('takesCode', () => false), inputBinding('takesPoints', () => true)],
  });
  // Finds the lines by the attribute that says whether they are open, so it counts closed ones
  // too.
  const lines = () =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('[aria-expanded]')].map((line) => line.textContent.trim());
  await fixture.whenStable();
  expect(lines()).toEqual([]);
  // Credit brings its own line, while the one for points stays away. This shows that the empty
  // list before wasn't due to the component failing to render.
  store.creditShellSubject.next(40);
  await fixture.whenStable();
  expect(lines()).toEqual(['Flight Credits']);
});
