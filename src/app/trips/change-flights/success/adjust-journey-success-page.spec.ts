/*
 * Checks the confirmation page from its opening until the traveller leaves it. A test airline
 * supplies a real booking through the app's own services, while the change itself is a stub that
 * the test fills in. The booking and payments are kept as committed first, because the page has to
 * go on showing them after the session's booking is gone.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { enterPage, leavePage } from '../../../../testing/page-visit';
import { shownText } from '../../../../testing/shown-text';
import { signIn } from '../../../../testing/sign-in';
import { TestFlags } from '../../../../testing/test-flags';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { CommittedBooking } from '../../../core/booking/committed-booking';
import { OPEN_TRIP } from '../../../core/navigation/open-trip';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { AdjustJourneyService } from '../adjust-journey-service';
import type { AdjustJourneyConfig } from '../adjusted-journey';
import { AdjustJourneySuccessPage } from './adjust-journey-success-page';

it('shows only the new flight, even once the session is empty, and ends the change when the traveller leaves', async () => {
  const airline = new TestAirline();
  const openTrip = vi.fn(() => Promise.resolve(true));
  const end = vi.fn();
  // The stub reads this variable at each call, so it can be filled in once the booking and its
  // journey keys are known. That has to happen before the page is created, because the page copies
  // the change at that moment.
  let change: Partial<AdjustJourneyConfig> | null = null;
  const store = () => TestBed.inject(StoreService).snapshot();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([]),
      provideIonicAngular(),
      new TestFlags().provider,
      {
        provide: AdjustJourneyService,
        useValue: {
          adjustJourneyConfig: () => change,
          end,
        },
      },
      { provide: AnalyticsService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: {} },
      { provide: BrowserService, useValue: {} },
      { provide: OPEN_TRIP, useValue: openTrip },
    ],
  });
  await signIn(airline, 'hana@tavro.example');
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'FAMILY', lastName: 'Sato' }));
  // Has to follow the retrieval, which puts the booking into the store.
  TestBed.inject(CommittedBooking).keep('FAMILY', store().booking);
  // The sign decides the wording: 45 is shown as "Paid" with $ 45, and -8 as "You get back" with $
  // 8.
  TestBed.inject(CommittedBooking).keepPaid([
    { means: 'Visa ending in 1111', dollars: 45, points: 0 },
    { means: 'Flight Credit', dollars: -8, points: 0 },
  ]);
  // Names just the second journey as new, so the page has something to leave out.
  change = { isExchange: true, sold: { movedFlags: [false, true], newJourneyKeys: [store().booking!.journeys[1]!.journeyKey] } };

  const page = TestBed.createComponent(AdjustJourneySuccessPage);
  const element = page.nativeElement as HTMLElement;
  await enterPage(page);
  // Waits for the empty session before looking at the text, so that the text can't come from the
  // store's booking.
  await vi.waitFor(() => expect(store().booking).toBeNull());
  await vi.waitFor(() =>
    expect(shownText(element)).toMatch(
      /FAMILY.*Paid · Visa ending in 1111 \$ 45.*You get back · Flight Credit \$ 8.*Guest Extras are now on.*Departing On.*3 Guests.*Avis/,
    ),
  );
  // The flight cards are the labelled sections. One label, to DEN, shows that the unchanged
  // journey is filtered out and that the fallback to the whole trip isn't used.
  const sections = [...element.querySelectorAll('section[aria-label]')].map((section) => section.getAttribute('aria-label'));
  expect(sections).toEqual(['New flight to DEN']);

  [...element.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Go to My Trips'))!.click();
  expect(openTrip).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ recordLocator: 'FAMILY', lastName: 'Sato' }));
  // The button opens the trip but leaves the change alone. Leaving the page is what ends it, and
  // just once.
  expect(end).not.toHaveBeenCalled();
  await leavePage(page);
  expect(end).toHaveBeenCalledOnce();
});
