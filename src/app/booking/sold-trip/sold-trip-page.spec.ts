/*
 * Checks that the sold trip page shows what the airline's session holds rather than what is in
 * memory, and that a failed or endless load can be tried again. Both tests set up the providers
 * and the store first, then create the page and enter it, because entering starts the load.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../testing/airline';
import { enterPage } from '../../../testing/page-visit';
import { sellTrip } from '../../../testing/sell-trip';
import { silence } from '../../../testing/silence';
import { shownText } from '../../../testing/shown-text';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { SoldTripPage } from './sold-trip-page';

const provide = (airline: TestAirline) =>
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([]),
      provideIonicAngular(),
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
    ],
  });

it('reads the trip from the session, again when that failed, and says when there is none', async () => {
  const airline = new TestAirline();
  provide(airline);
  const { booking } = await sellTrip();
  // Somebody else's trip may still be in memory.
  TestBed.inject(StoreService).bookingSubject.next({ ...booking, journeys: [] });
  // Must come before the page is entered, since it is the first read that has to fail.
  await airline.trouble({ operation: 'bookingFromState', status: 503 });

  const fixture = TestBed.createComponent(SoldTripPage);
  const element = fixture.nativeElement as HTMLElement;
  await enterPage(fixture);
  await vi.waitFor(() => expect(shownText(element)).toContain("We couldn't load your trip."));
  [...element.querySelectorAll('button')].find(({ textContent }) => textContent === 'Try Again')!.click();
  // Formats the amount as the page does, so 1234.5 becomes "$1,234.50".
  const total = booking.breakdown!.balanceDue.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
  // The trip in memory had no journeys, so a flight on the page proves that the second read
  // reached the store.
  await vi.waitFor(() => expect(shownText(element)).toMatch(/Outbound Flight .* 2 Guests .* Las Vegas/));
  expect(shownText(element)).toContain(`Total ${total}`);

  // No new visit is needed: the load stays ready, and the page follows the store.
  TestBed.inject(StoreService).bookingSubject.next(null);
  await vi.waitFor(() => expect(shownText(element)).toContain('There is no trip here yet. Search Flights'));
});

it('can be asked again when the trip never comes', async () => {
  provide(new TestAirline());
  TestBed.inject(StoreService).tokenSubject.next({ token: 'T', expires: '' });
  // Has to precede the creation of the page, so that its timers run on the fake clock.
  vi.useFakeTimers();
  silence();
  const fixture = TestBed.createComponent(SoldTripPage);
  // Not awaited, because the fake clock stands still until the next line moves it, and waiting
  // here could hang.
  void enterPage(fixture);
  // One millisecond past thirty seconds, by which time the page must have given up. The async
  // variant also lets promises settle between timers.
  await vi.advanceTimersByTimeAsync(30_001);
  fixture.detectChanges();
  expect(shownText(fixture.nativeElement as HTMLElement)).toContain("We couldn't load your trip. Try Again");
});
