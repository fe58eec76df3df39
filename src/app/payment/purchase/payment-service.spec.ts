import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { addAmounts } from '../../core/model/money/amounts';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { PaymentService } from './payment-service';

async function start({ member = '', flags = new TestFlags() } = {}) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      flags.provider,
      provideRouter([]),
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: {} },
    ],
  });
  if (member) await signIn(airline, member);
  await sellTrip();
  return { airline, payment: TestBed.inject(PaymentService), store: TestBed.inject(StoreService) };
}

it('tells what a new booking costs, and every line of it adds up to that', async () => {
  const { payment, store } = await start();
  await firstValueFrom(payment.initialize());
  const { balanceDue } = store.snapshot().booking!.breakdown!;
  expect(balanceDue).toBeGreaterThan(0);
    payment.totalAmount(),
    payment.baseFareAmount(),
    payment.bookingAncillariesAmount(),
    payment.taxesAndFeesTotal(),
    payment.journeyDisplayInfo().map(({ journey, ...r }) => r),
    payment.regPaxTaxesAndFeesCharges(),
  );
  expect([payment.isNewBooking(), payment.totalAmount(), payment.totalDue()]).toEqual([true, balanceDue, balanceDue]);
  expect(addAmounts(payment.baseFareAmount(), payment.bookingAncillariesAmount().price, payment.taxesAndFeesTotal())).toBe(balanceDue);
  expect(payment.submitButtonText()).toBe('Pay Now');
});

it('lets a member pay with points, as far as there are any', async () => {
  const { payment, store } = await start({ member: 'maya@tavro.example' });
  await firstValueFrom(payment.initialize());
  const total = payment.totalAmount();
  expect([payment.pointBalance(), payment.maxPoints()]).toEqual([12_480, 12_480]);
  payment.updatePointsAndTotal(25_000);
  expect([payment.appliedPoints(), payment.appliedPointsMonetized(), payment.totalDue()]).toEqual([12_480, 124.8, addAmounts(total, -124.8)]);
  expect(store.appliedTavroPointsSubject.value).toBe(12_480);
});
