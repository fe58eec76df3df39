import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { enterPage } from '../../../testing/page-visit';
import { sellTrip } from '../../../testing/sell-trip';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { BookingPaymentPage } from './booking-payment-page';
import { SoldOutFareAlert } from './sold-out-fare-alert';

const PARTS = {
  form: 'shared-payment-methods-v2',
  dialogs: 'booking-mobile-payment-methods-card',
  costs: 'booking-mobile-payment-amount-breakdown-card',
  tripTotal: 'shared-trip-total-v2',
  drawer: 'shared-total-breakdown-drawer .page-bar',
  payInForm: '#submit-payment',
  payOnPage: '#ti-pay-button',
};

function setUp(flags: ConstructorParameters<typeof TestFlags>[0] = {}, isPhone = true) {
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags(flags).provider,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      { provide: PlatformService, useValue: { isMobile: () => false, compactViewport: signal(isPhone), isCompactLayout: signal(isPhone) } },
      { provide: AnalyticsService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: {} },
      { provide: BrowserService, useValue: {} },
      { provide: SoldOutFareAlert, useValue: {} },
    ],
  });
}

async function open() {
  const fixture = TestBed.createComponent(BookingPaymentPage);
  await enterPage(fixture);
  return fixture;
}

it.each<[string, [form: boolean, drawer: boolean, isPhone: boolean], (keyof typeof PARTS)[]]>([
  ['the form with the pay button, and the costs with points and credits', [true, false, true], ['form', 'costs', 'payInForm']],
  ['dialogs, the costs and a button on the page', [false, false, true], ['dialogs', 'costs', 'payOnPage']],
  ['the form, and a drawer with the total and the pay button', [true, true, true], ['form', 'tripTotal', 'drawer']],
  ['dialogs, and a drawer with the total and the pay button', [false, true, true], ['dialogs', 'tripTotal', 'drawer']],
  ['the total beside a form with the pay button, on a wide screen', [true, true, false], ['form', 'tripTotal', 'payInForm']],
  ['the total beside dialogs and a button, on a wide screen', [false, true, false], ['dialogs', 'tripTotal', 'payOnPage']],
])('shows %s', async (_, [hasForm, hasDrawer, isPhone], parts) => {
  setUp({ [FeatureFlag.PaymentRedesignPaymentMobile]: hasForm, [FeatureFlag.PaymentRedesignDrawer]: hasDrawer }, isPhone);
  await sellTrip();
  const fixture = await open();
  const page = fixture.componentInstance;
  await vi.waitFor(() => expect(page.load.state()).toBe('ready'));
  const element = fixture.nativeElement as HTMLElement;
  await vi.waitFor(() => {
    const shown = (Object.keys(PARTS) as (keyof typeof PARTS)[]).filter((part) => element.querySelector(PARTS[part]));
    expect(shown).toEqual(parts);
  });
});

it('leads to the confirmation of a trip that is already paid for and no longer in hand', async () => {
  setUp();
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  writeSession(StorageKey.CommittedTrip, { recordLocator: 'PAID01', lastName: 'Kline', isInHand: false });
  const router = TestBed.inject(Router);
  vi.spyOn(router, 'url', 'get').mockReturnValue('/tabs/booking/payment');
  const navigate = vi.spyOn(router, 'navigate').mockResolvedValue(true);
  await open();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledOnce());
  expect(navigate.mock.calls[0]).toMatchObject([['/tabs/booking/success'], { queryParams: { recordLocator: 'PAID01' } }]);
});
