/*
 * Tests the browser side of Apple Pay checkout against a fake payment session and a test airline.
 * Each checkout runs through the real service: the fake sheet asks for merchant validation when it
 * begins, and once it gets a session it lets `Sheet.decide` act as the traveller. The tests then
 * compare what was emitted, what the sheet was told and which notices appeared. `decide` and
 * `opened` are static and shared by the tests, so they are reset around each one.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, toArray } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { buildPaymentSummaryItems } from './apple-pay-request';
import type { WebPayment } from './apple-pay-result';
import { ApplePayService } from './apple-pay-service';
import type { WebSession } from './apple-pay-web-session';

/**
 * The taxes are 0 so that their line has to be missing from the sheet; the other two amounts add
 * up to the total.
 */
const amounts = { baseFareAmount: 120, addOnsAmount: 10.5, taxesAndFeesAmount: 0, totalDue: 130.5 };

/**
 * The "Ü" shows that the token is encoded as UTF-8, since plain `btoa` would give other bytes.
 * State and postal code are absent, so they have to arrive as empty strings.
 */
const aPayment = (network: string): WebPayment => ({
  token: { paymentData: { data: 'Ünited' }, transactionIdentifier: 'T1', paymentMethod: { network } },
  billingContact: {
    givenName: 'Maya',
    familyName: 'Kim',
    addressLines: ['24 Harbor Street', 'Apt 5'],
    locality: 'Boston',
    countryCode: 'US',
  },
});

/** A browser in which the traveller decides as soon as the airline has opened the sheet. */
class Sheet implements WebSession {
  static STATUS_SUCCESS = 0;
  static STATUS_FAILURE = 1;
  static canMakePayments = () => true;
  static opened: Sheet[] = [];
  /**
   * The default traveller authorises with an accepted card. A test can replace this even after the
   * service exists, because it is read only when the merchant session arrives.
   */
  static decide: (sheet: Sheet) => void = (sheet) => sheet.onpaymentauthorized?.({ payment: aPayment('MasterCard') });

  onvalidatemerchant?: () => void;
  onpaymentauthorized?: (event: { payment: WebPayment }) => void;
  oncancel?: () => void;
  readonly abort = vi.fn();
  readonly completePayment = vi.fn();

  constructor(
    readonly version: number,
    readonly request: object,
  ) {
    // Keeps the session within reach of the test, since the service creates it internally and
    // doesn't hand it out.
    Sheet.opened.push(this);
  }

  /**
   * Validation starts at once, so the service must have attached its handlers before it calls
   * `begin`.
   */
  begin() {
    this.onvalidatemerchant?.();
  }

  completeMerchantValidation(session: unknown) {
    // The traveller acts only if the airline's answer was parsed into an object with an
    // identifier; passing on the raw JSON text would leave the payment pending.
    if ((session as { merchantSessionIdentifier?: string }).merchantSessionIdentifier) Sheet.decide(this);
  }
}

async function start() {
  const airline = new TestAirline();
  const told: string[] = [];
  // Both kinds of notice end up in `told`, in order, so the tests compare words and not the way
  // they were shown.
  const show = (words: string) => Promise.resolve({ toastId: told.push(words) });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags({ [FeatureFlag.ApplePayWeb]: true }).provider,
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showSticky: show, showNotification: show } },
    ],
  });
  await signIn(airline);
  const service = TestBed.inject(ApplePayService);
  // `toArray` turns a checkout that completes without a value into an empty list, where
  // `firstValueFrom` alone would reject.
  const pay = () => firstValueFrom(service.runCheckout(amounts).pipe(toArray()));
  return { airline, service, told, pay };
}

beforeEach(() => {
  Sheet.opened = [];
  vi.stubGlobal('ApplePaySession', Sheet);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

afterEach(() => {
  // Restored here because a test that fails halfway would otherwise leave fake timers to the next
  // one.
  vi.useRealTimers();
  Sheet.decide = (sheet) => sheet.onpaymentauthorized?.({ payment: aPayment('MasterCard') });
});

it('opens the sheet within the press, pays with its result, and reports the outcome to it once', async () => {
  const { service, told, pay } = await start();
  // Not awaited on purpose: the session must exist as soon as the call returns, since browsers
  // allow it to be created only while the traveller's press is being handled.
  const payment = pay();
  const [sheet] = Sheet.opened;
  expect(sheet!.request).toMatchObject({
    lineItems: [
      { label: 'Base Fare', amount: '120.00' },
      { label: 'Add-Ons', amount: '10.50' },
    ],
    total: { label: 'Tavro Airways', amount: '130.50' },
  });
  const [means] = await payment;
  expect(means).toEqual({
    by: 'applePay',
    info: {
      token: Buffer.from('{"data":"Ünited"}').toString('base64'),
      paymentMethodCode: 'AM',
      name: { first: 'Maya', last: 'Kim' },
      address: { line1: '24 Harbor Street, Apt 5', line2: '', city: 'Boston', state: '', zip: '', countryCode: 'US' },
    },
  });
  service.completeApplePayTransaction(true);
  // The first report used up the way to the sheet, so this contradicting one must neither reach it
  // nor show a notice.
  service.completeApplePayTransaction(false);
  // The service closes the sheet in a later microtask, so the call isn't there yet right after the
  // report.
  await vi.waitFor(() => expect(sheet!.completePayment.mock.calls).toEqual([[{ status: 0 }]]));
  expect(told).toEqual(['Apple Pay payment successful!']);
});

it.each([
  ['a closed sheet', (sheet: Sheet) => sheet.oncancel?.(), [], []],
  [
    'a card that can’t be read',
    (sheet: Sheet) => sheet.onpaymentauthorized?.({ payment: aPayment(null as never) }),
    [[{ status: 1 }]],
    ['This card type is not supported with Apple Pay. Please try another card or payment method.'],
  ],
  [
    'a card that the airline doesn’t accept',
    (sheet: Sheet) => sheet.onpaymentauthorized?.({ payment: aPayment('JCB') }),
    [[{ status: 1 }]],
    ['This card type is not supported with Apple Pay. Please try another card or payment method.'],
  ],
])('pays nothing after %s', async (_, decide, completed, words) => {
  const { told, pay } = await start();
  Sheet.decide = decide;
  expect(await pay()).toEqual([]);
  expect(told).toEqual(words);
  // A cancelled sheet expects no report at all, while a refused card expects exactly one failure.
  await vi.waitFor(() => expect(Sheet.opened[0]!.completePayment.mock.calls).toEqual(completed));
});

it('closes the sheet when the airline doesn’t authorise it, and says so if there is no sheet either', async () => {
  const { airline, told, pay } = await start();
  await airline.trouble({ operation: 'ApplePayMerchantAuthorization', status: 503 });
  expect(await pay()).toEqual([]);
  expect(Sheet.opened[0]!.abort).toHaveBeenCalledOnce();
  // Without a session class the second checkout fails before any sheet is created, yet has to end
  // in the same words.
  vi.stubGlobal('ApplePaySession', undefined);
  expect(await pay()).toEqual([]);
  const words = 'Apple Pay is not available. Please try another payment method.';
  expect(told).toEqual([words, words]);
});

it('closes the sheet as successful before it can say "not completed", and tells the traveller only once the trip is booked', async () => {
  const { service, told, pay } = await start();
  // Only the timeout functions are faked, and only after sign-in, so the rest of the setup runs in
  // real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await pay();
  const { completePayment } = Sheet.opened[0]!;
  await vi.advanceTimersByTimeAsync(24_000);
  expect(completePayment).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  // At 25 seconds the sheet has been closed as successful, but the empty list proves that no
  // success was announced.
  expect([completePayment.mock.calls, told]).toEqual([[[{ status: 0 }]], []]);
  service.completeApplePayTransaction(true);
  // Lets pending microtasks run, so that a second report to the sheet would show up in the count
  // below.
  await vi.advanceTimersByTimeAsync(0);
  expect(completePayment).toHaveBeenCalledOnce();
  expect(told).toEqual(['Apple Pay payment successful!']);
});

it('is offered only once Apple’s script has loaded', async () => {
  const { service } = await start();
  expect(service.shouldShowApplePayButton()).toBe(false);
  service.notifyScriptLoaded();
  expect(service.shouldShowApplePayButton()).toBe(true);
});

it('leaves out lines that cost nothing', () => {
  const { lines, total } = buildPaymentSummaryItems({ baseFareAmount: 0, addOnsAmount: 0, taxesAndFeesAmount: 0, totalDue: 0 });
  expect([lines, total.amount]).toEqual([[], '0.00']);
});
