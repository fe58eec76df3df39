/*
 * Runs the page against a stubbed CancelService and checks what it shows or where it leads. The
 * open helper fills the store, navigates to the page's address and only then creates and enters
 * the page. Its arguments are independent: the journeys go into the store's booking, while the
 * trip is what the service delivers. Without a trip, loading fails, and the journeys in the store
 * make the difference between leaving the page and offering another try.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { aLoadedTrip } from '../../../testing/loaded-trip';
import { enterPage } from '../../../testing/page-visit';
import { shownText } from '../../../testing/shown-text';
import { LegStatus } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { KnownTrip } from '../trip/trip-reader';
import { CancelFlightSelectPage } from './cancel-flight-select-page';
import { CancelService } from './cancel-service';

/** Opens the page with the given trip; without one, the trip can't be loaded for a cancellation. */
async function open(journeys = [aJourney()], trip?: KnownTrip) {
  const navigateRoot = vi.fn(() => Promise.resolve(true));
  const cancel = {
    // The failure arrives through the stream, not as an exception from the call itself.
    initializeService: () => (trip ? of(trip) : throwError(() => new Error('No trip to cancel.'))),
    flights: signal([]),
    numberOfSelectedFlights: signal(0),
  };
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      provideRouter([{ path: '**', children: [] }]),
      { provide: CancelService, useValue: cancel },
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
      { provide: NavController, useValue: { navigateRoot } },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(aBooking({ recordLocator: 'MOVEDX', journeys }));
  // The wildcard route accepts this address, so the router's URL is set without the app's real
  // routes.
  await TestBed.inject(Router).navigateByUrl('/tabs/my-trips/trip/cancel/select-flights/MOVEDX');
  const fixture = TestBed.createComponent(CancelFlightSelectPage);
  await enterPage(fixture);
  return { navigateRoot, store, text: shownText(fixture.nativeElement as HTMLElement) };
}

it('leads to the trip when its flights are cancelled already, without asking whether to discard the booking', async () => {
  // Loading fails here as well, since no trip is given; only the empty list of journeys differs
  // from the next test.
  const { navigateRoot, store } = await open([]);
  expect(navigateRoot).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('/tabs/my-trips/trip/MOVEDX'), { replaceUrl: true });
  expect(store.snapshot().booking).toBeNull();
});

it('offers another try when a trip with flights could not be loaded', async () => {
  const { navigateRoot, text } = await open();
  expect(text).toContain('Try Again');
  expect(navigateRoot).not.toHaveBeenCalled();
});

it('tells guests to log in for a flight that the airline has cancelled', async () => {
  const segments = [aSegment({ legs: [aLeg({ legInfo: { status: LegStatus.Canceled } })] })];
  // Taken apart so that one field of selfServableInfo can be replaced below while the rest stays.
  const { selfServableInfo, ...trip } = aLoadedTrip({
    booking: aBooking({ journeys: [aJourney(), aJourney({ journeyKey: 'back', segments })] }),
  });
  const { text } = await open(undefined, { ...trip, selfServableInfo: { ...selfServableInfo, unknown: 'logIn' } });
  // The trip has two journeys, but only the one with the key "back" has a cancelled leg, so the
  // advice must appear exactly once.
  expect(text.match(/Log in to rebook or get a refund\./g)).toHaveLength(1);
});
