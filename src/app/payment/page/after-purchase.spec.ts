import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { recordEvents } from '../../../testing/recorded-events';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { CheckInService } from '../../check-in/flow/check-in-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OPEN_TRIP } from '../../trips/finished-change/open-trip';
import { AfterPurchase } from './after-purchase';

const FLOW = '/tabs/my-trips/trip/acknowledge-changes';

/** A delay that was accepted with another rental car, which is paid for. */
async function goOn(trouble?: { status: number; times: number }) {
  const airline = new TestAirline();
  const openTrip = vi.fn(() => Promise.resolve(true));
  const told: string[] = [];
  const showNotification = (text: string) => Promise.resolve(told.push(text));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular(),
      new TestFlags().provider,
      recordEvents().provider,
      { provide: AnalyticsService, useValue: {} },
      { provide: CheckInService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification } },
      { provide: OPEN_TRIP, useValue: openTrip },
    ],
  });
  await signIn(airline, 'nora@tavro.example');
  const booking = await firstValueFrom(
    TestBed.inject(BookingDataService).readCommitted({ recordLocator: 'CARWTS', lastName: 'Lindqvist' }),
  );
  if (trouble) await airline.trouble({ operation: 'selfResolveDelayedFlight', ...trouble });
  const paid = { recordLocator: 'CARWTS', booking, before: booking, payment: { selectedPaymentMethod: undefined } };
  await TestBed.inject(AfterPurchase).goOn(`${FLOW}/payment`, paid);
  return { told, openTrip, url: TestBed.inject(Router).url };
}

it('accepts the flight’s new times once the rental car for them is paid', async () => {
  const { told, openTrip, url } = await goOn();
  expect(told).toEqual(["You've accepted delays for your booking #CARWTS"]);
  expect(url).toBe(`${FLOW}/success`);
  expect(openTrip).not.toHaveBeenCalled();
});

it('shows the trip, by a guest’s name, when the airline doesn’t take the answer', async () => {
  const { told, openTrip, url } = await goOn({ status: 500, times: 2 });
  expect(told).toEqual([expect.stringContaining('Unable to accept')]);
  expect(url).not.toContain('success');
  expect(openTrip).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ recordLocator: 'CARWTS', lastName: 'Lindqvist' }));
});
