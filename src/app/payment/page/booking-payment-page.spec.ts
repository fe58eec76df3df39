import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../testing/airline';
import { enterPage } from '../../../testing/page-visit';
import { sellTrip } from '../../../testing/sell-trip';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { BookingPaymentPage } from './booking-payment-page';
import { SoldOutFareAlert } from './sold-out-fare-alert';

const PARTS = {
  form: 'shared-payment-methods-v2',
  dialogs: 'booking-mobile-payment-methods-card',
  costs: 'booking-mobile-payment-amount-breakdown-card',
  tripTotal: 'shared-trip-total-v2',
  drawer: 'shared-total-breakdown-drawer footer',
  payInForm: '#submit-payment',
  payOnPage: '#ti-pay-button',
};

it.each<[string, [form: boolean, drawer: boolean, isPhone: boolean], (keyof typeof PARTS)[]]>([
  ['the form, which pays, and the costs with points and credits', [true, false, true], ['form', 'costs', 'payInForm']],
  ['dialogs, the costs and a button on the page', [false, false, true], ['dialogs', 'costs', 'payOnPage']],
  ['the form, and a drawer that pays and tells the total', [true, true, true], ['form', 'tripTotal', 'drawer']],
  ['dialogs, and a drawer that pays and tells the total', [false, true, true], ['dialogs', 'tripTotal', 'drawer']],
  ['the total beside a form that pays, on a desk', [true, true, false], ['form', 'tripTotal', 'payInForm']],
  ['the total beside dialogs and a button, on a desk', [false, true, false], ['dialogs', 'tripTotal', 'payOnPage']],
])('shows %s', async (_, [hasForm, hasDrawer, isPhone], parts) => {
  const flags = new TestFlags({
    [FeatureFlag.PaymentRedesignPaymentMobile]: hasForm,
    [FeatureFlag.PaymentRedesignDrawer]: hasDrawer,
  });
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      flags.provider,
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
  await sellTrip();
  const fixture = TestBed.createComponent(BookingPaymentPage);
  await enterPage(fixture);
  await vi.waitFor(() => expect(fixture.componentInstance.load.state()).toBe('ready'));
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const shown = (Object.keys(PARTS) as (keyof typeof PARTS)[]).filter((part) => element.querySelector(PARTS[part]));
  expect(shown).toEqual(parts);
});
