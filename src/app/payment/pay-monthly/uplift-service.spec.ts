import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { PAYMENT_PARTNERS_CONFIG } from '../../core/config/config-tokens';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import type { UpliftChange, UpliftToken } from './uplift-provider';
import { UpliftOfferState } from './uplift-provider';
import { UpliftService } from './uplift-service';

const { OFFER_AVAILABLE, TOKEN_AVAILABLE, TOKEN_RETRIEVED } = UpliftOfferState;
const points = { pointsName: 'P', pointsUsed: 5000, pointsRemaining: 15_000, originalOrderAmount: 20_000 };
const aToken = (region: string): UpliftToken => ({
  name_on_card: 'Maya Kim',
  card_number: '5555555555554444',
  expiration_month: 8,
  expiration_year: 2030,
  card_ccv: '737',
  contact: { region, country: 'US' },
});

function start({ isPurchasingInsurance = false } = {}) {
  const provider = { init: vi.fn<(settings: { onChange?: (change: UpliftChange) => void }) => void>(), load: vi.fn(), getToken: vi.fn() };
  vi.stubGlobal('Uplift', { Payments: provider });
  const quote$ = new Subject<object | null>();
  TestBed.configureTestingModule({
    providers: [
      { provide: PAYMENT_PARTNERS_CONFIG, useValue: { payMonthly: { apiKey: 'key' } } },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
      { provide: TcInsuranceService, useValue: { isPurchasingInsurance, totalPremium: () => 10, quote$, optimizationQuote$: NEVER } },
    ],
  });
  const store = TestBed.inject(StoreService);
  vi.spyOn(store, 'snapshot').mockReturnValue({ ...store.snapshot(), booking: aBooking() });
  const service = TestBed.inject(UpliftService);
  service.setupUpliftSub();
  const cards: [number: string, hasToken: boolean][] = [];
  service.upliftToken$.subscribe(({ card_number }) => cards.push([card_number, service.tokenAvailable()]));
  const arrive = () => window.dispatchEvent(new Event('upReady'));
  const change = (status: UpliftOfferState, token?: UpliftToken) => provider.init.mock.lastCall![0].onChange!({ status, token });
  const amounts = () => provider.load.mock.calls.map(([order]) => (order as { order_amount: number }).order_amount);
  return { provider, quote$, store, service, cards, arrive, change, amounts };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('requests the latest offer once the provider is ready, and only one more after a burst of refreshes', async () => {
  const { provider, service, arrive, amounts } = start();
  service.refresh();
  service.load(true, 10_000, points);
  service.initialize(true, 'mobile');
  service.load(true, 20_000, points);
  await vi.advanceTimersByTimeAsync(500);
  expect([provider.init.mock.calls, amounts()]).toEqual([[], []]);
  arrive();
  await vi.advanceTimersByTimeAsync(0);
  expect(amounts()).toEqual([20_000]);
  expect(provider.load).toHaveBeenCalledWith(
    expect.objectContaining({ points: [points], billing_contact: { region: 'CA', country: 'US' } }),
  );
  service.refresh();
  await vi.advanceTimersByTimeAsync(100);
  service.refresh();
  await vi.advanceTimersByTimeAsync(249);
  expect(amounts()).toEqual([20_000]);
  await vi.advanceTimersByTimeAsync(2);
  expect(amounts()).toEqual([20_000, 20_000]);
});

it("emits the card while it is still available, and doesn't keep it", () => {
  const { service, cards, arrive, change } = start();
  service.initialize(true, 'mobile');
  arrive();
  change(OFFER_AVAILABLE);
  expect([service.showFromPricing(), service.tokenAvailable()]).toEqual([true, false]);
  change(TOKEN_AVAILABLE);
  change(TOKEN_RETRIEVED, aToken('MA'));
  expect([cards, service.tokenAvailable()]).toEqual([[['5555555555554444', true]], false]);
  const late = vi.fn();
  service.upliftToken$.subscribe(late);
  expect(late).not.toHaveBeenCalled();
});

it('makes a card from another state wait for the price of trip protection there', () => {
  const { quote$, store, service, cards, arrive, change } = start({ isPurchasingInsurance: true });
  const home = { countryCode: 'US', line1: '', line2: '', city: '', state: 'California', zip: '' };
  store.billingAddressSubject.next(home);
  service.initialize(true, 'mobile');
  arrive();
  change(TOKEN_RETRIEVED, aToken('CA'));
  expect(cards).toHaveLength(1);
  change(TOKEN_RETRIEVED, aToken('MA'));
  quote$.next({});
  expect([cards.length, service.isLoading(), store.billingAddressSubject.value.state]).toEqual([1, true, 'MA']);
  quote$.next({});
  expect([cards.length, service.isLoading()]).toEqual([2, false]);
});
