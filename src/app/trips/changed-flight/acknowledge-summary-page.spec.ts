/*
 * Checks which flights the summary page lists, in which order and with which times. The page gets
 * its list of journey keys from storage and the booking from the session, so the test fills both
 * before it creates the page. The booking comes from the test airline, and its times serve as the
 * expected values.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { enterPage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import { formatDateTime } from '../../core/model/time/station-time';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { AcknowledgeChangeSummaryPage } from './acknowledge-summary-page';

it('shows the flights in the order of the dialog, with the new times that are being accepted', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      new TestFlags().provider,
      recordEvents().provider,
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
    ],
  });
  await signIn(airline, 'nora@tavro.example');
  const reply = await firstValueFrom(
    TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'CARWTS', lastName: 'Lindqvist' }),
  );
  const [out, back] = wholeBookingOf(reply).journeys;
  // The way back is first, the reverse of the booking's order, so the page has to follow the
  // stored list. The key in the middle matches no journey and must be skipped: three keys give two
  // flights.
  const keys = [back!.journeyKey, 'of another trip', out!.journeyKey];
  // The default value keeps firstValueFrom from failing if storing completes without emitting
  // anything.
  await firstValueFrom(TestBed.inject(StorageService).setItem(AppStorageKey.ScAcknowledgeData, keys), { defaultValue: undefined });

  const fixture = TestBed.createComponent(AcknowledgeChangeSummaryPage);
  await enterPage(fixture);
  const flights = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('booking-mobile-fare-charge')];
  // The flights appear some time after the page is entered, so the test waits for both before it
  // reads their texts.
  await vi.waitFor(() => expect(flights()).toHaveLength(2));
  const [first, second] = flights().map(({ textContent }) => textContent);
  // The way back is shown with the departure from the booking. The way out is recognized by its
  // origin and must not show its booked departure, because a new time takes its place.
  expect(first).toContain(formatDateTime(back!.designator.departure, 'h:mm a'));
  expect(second).toContain(out!.designator.origin);
  expect(second).not.toContain(formatDateTime(out!.designator.departure, 'h:mm a'));
});
