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
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { AfterPurchase } from './after-purchase';

const FLOW = '/tabs/my-trips/trip/acknowledge-changes';

/** A delay that was accepted with another rental car, which is paid for; or whatever else a page of a booked trip takes money for. */
async function goOn(trouble?: { status: number; times: number }, { flow = FLOW, isOwed = false } = {}) {
  const airline = new TestAirline();
  const openTrip = vi.fn(() => Promise.resolve(true));
  const events = recordEvents();
  const told: string[] = [];
  const showNotification = (text: string) => Promise.resolve(told.push(text));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular(),
      new TestFlags().provider,
      events.provider,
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
  const isHeld: boolean[] = [];
  TestBed.inject(StoreService).commitUnderWay.subscribe((isUnderWay) => isHeld.push(isUnderWay));
  if (trouble) await airline.trouble({ operation: 'selfResolveDelayedFlight', ...trouble });
  const paid = { recordLocator: 'CARWTS', booking, before: isOwed ? null : booking, payment: { selectedPaymentMethod: undefined } };
  await TestBed.inject(AfterPurchase).goOn(`${flow}/payment`, paid);
  return { told, openTrip, isHeld, sent: events.ecommerce(), url: TestBed.inject(Router).url };
}

it('accepts the flight’s new times once the rental car for them is paid, and lets nobody leave before', async () => {
  const { told, openTrip, isHeld, url } = await goOn();
  expect(isHeld).toEqual([false, true, false]);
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

it('reports no booked trip as bought once more when what was still owed for it is paid', async () => {
  const { sent, url } = await goOn(undefined, { flow: '/tabs/my-trips/trip/modify', isOwed: true });
  expect(sent).toEqual([]);
  expect(url).toBe('/tabs/my-trips/trip/modify/success');
});
