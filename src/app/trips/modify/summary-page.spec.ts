import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { enterPage } from '../../../testing/page-visit';
import { aPayment } from '../../../testing/payments';
import { textWithPrices } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { StoreService } from '../../core/state/store-service';
import { PaymentService } from '../../payment/purchase/payment-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { SummaryPage } from './summary-page';

it.each([
  ['only the change', 0, 'Change so far · 1 Guest +$48 Subtotal'],
  ['what the next page asks for, if the trip wasn’t paid in full', 100, 'Change so far · 1 Guest +$48 Total Due: $148.00'],
])('sums up %s', async (_, owedBefore, expected) => {
  const withBalance = (balanceDue: number) => aBooking({ recordLocator: 'ABCDEF', guests: [{}], breakdown: { balanceDue } });
  const booking = withBalance(owedBefore + 48);
  const payment = aPayment({ booking, isNewBooking: false, originalBooking: withBalance(owedBefore), totalAmount: owedBefore + 48 });
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags({}).provider,
      provideRouter([]),
      { provide: PaymentService, useValue: { ...payment, initialize: () => of(true), destroy: () => undefined } },
      { provide: NotificationService, useValue: {} },
    ],
  });
  TestBed.overrideComponent(SummaryPage, { set: { imports: [TotalBar], schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  TestBed.inject(StoreService).bookingSubject.next(booking);
  const fixture = TestBed.createComponent(SummaryPage);
  await enterPage(fixture);
  expect(textWithPrices(fixture.nativeElement as HTMLElement)).toContain(expected);
});
