/*
 * Checks the way that open() takes for a traveller on the adjust-journey flow, with a real router
 * on a catch-all route and stubs that record calls to the notification, alert and reset services.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { NotificationService } from '../../platform/notifications/notification-service';
import { AlertService } from '../../ui/modal/alert-service';
import { SoldOutFareAlert } from './sold-out-fare-alert';

it('leads a traveller who is changing a booked flight to another one, and leaves the trip alone', async () => {
  const [showNotification, create, resetBooking] = [vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: NotificationService, useValue: { showNotification } },
      { provide: AlertService, useValue: { create } },
      { provide: BookingResetService, useValue: { resetBooking } },
    ],
  });
  const router = TestBed.inject(Router);
  // open() reads the flow from the router's current address, so this navigation has to finish
  // first.
  await router.navigateByUrl(`${AdjustJourneyRoutes.Payment}?flow=adjustJourney`);
  // Not awaited yet, so that the next check sees only what open() does before its navigation ends.
  const isLed = TestBed.inject(SoldOutFareAlert).open();
  // The login may replace the app before the next page has opened.
  expect(showNotification).toHaveBeenCalledOnce();
  await isLed;
  expect(router.url).toBe(AdjustJourneyRoutes.Outbound);
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('just sold out'), expect.anything());
  // The modal and the reset belong to the other way, which drops the trip.
  expect([create.mock.calls, resetBooking.mock.calls]).toEqual([[], []]);
});
