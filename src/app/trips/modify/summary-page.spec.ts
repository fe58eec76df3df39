import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { enterPage } from '../../../testing/page-visit';
import { aPayment } from '../../../testing/payments';
import { textWithPrices } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { PaymentService } from '../../payment/purchase/payment-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { SummaryPage } from './summary-page';

/** What the summary shows for a change of a booked trip. */
async function show(booking: Booking, originalBooking: Booking) {
  const payment = aPayment({ booking, isNewBooking: false, originalBooking, totalAmount: booking.breakdown?.balanceDue });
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
  return textWithPrices(fixture.nativeElement as HTMLElement);
}

it.each([
  ['only the change', 0, 'Change so far · 1 Guest +$48 Subtotal'],
  ['what the next page asks for, if the trip wasn’t paid in full', 100, 'Change so far · 1 Guest +$48 Total Due: $148.00'],
])('sums up %s', async (_, owedBefore, expected) => {
  const withBalance = (balanceDue: number) => aBooking({ recordLocator: 'ABCDEF', guests: [{}], breakdown: { balanceDue } });
  expect(await show(withBalance(owedBefore + 48), withBalance(owedBefore))).toContain(expected);
});

it('says how to get the price of a seat back that the new bundle includes', async () => {
  const fees = [{ code: 'SEAT', flightReference: 'flight', serviceCharges: [{ amount: 33 }] }];
  const withBundle = (bundleCode: string) => {
    const stay = { bundleCode, seats: [{ unitKey: '', unitDesignator: '5D' }], ssrs: [{ ssrCode: 'PECO', ssrKey: '' }] };
    return aBooking({ guests: [{ fees }], journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard(stay) })] })] });
  };
  expect(await show(withBundle('BZU'), withBundle('EZU'))).toContain("You've already paid $33 for seat 5D.");
});
