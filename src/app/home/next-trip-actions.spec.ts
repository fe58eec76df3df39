/*
 * Tests what the buttons of the next trip do: opening the check-in, showing a boarding pass and
 * showing the flight details. The helper open builds NextTripActions around mocks and returns
 * them, so that each test can change an answer and count the calls. The trip is real display data
 * for a single journey with the key next, and the details test sends changed copies of it through
 * the mocked NextTripService.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { BehaviorSubject, NEVER, of } from 'rxjs';
import { aBooking, aJourney } from '../../testing/bookings';
import { shownText } from '../../testing/shown-text';
import { BoardingPassCacheService } from '../check-in/saved-passes/boarding-pass-cache-service';
import { NOTHING_OPEN } from '../core/booking/self-service/self-servable-info';
import type { Journey } from '../core/model/booking/booking';
import { OPEN_TRIP } from '../core/navigation/open-trip';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';
import { nextTripData } from '../flight-status/next-trip/next-trip-data';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';
import { ErrorService } from '../platform/errors/error-service';
import { NetworkService } from '../platform/network/network-service';
import { NotificationService } from '../platform/notifications/notification-service';
import type { ModalSettings } from '../ui/modal/modal-service';
import { ModalService } from '../ui/modal/modal-service';
import { CheckInFromHome } from './check-in-from-home';
import { NextTripActions } from './next-trip-actions';

/**
 * Online and without a saved pass by default. Both steps of the check-in succeed unless a test
 * overrides them.
 */
function open({ connected = true, savedKey = null as string | null } = {}) {
  const checkIn = { acknowledge: vi.fn(() => Promise.resolve(true)), begin: vi.fn(() => Promise.resolve(true)) };
  const notifications = { showNotification: vi.fn() };
  const router = {
    url: '/tabs/home',
    events: NEVER,
    currentNavigation: () => null,
    navigate: vi.fn<(commands: string[]) => void>(),
    navigateByUrl: vi.fn<(url: string) => void>(),
  };
  const booking = aBooking({ recordLocator: 'CHECKN', journeys: [aJourney({ journeyKey: 'next' })] });
  const trip = nextTripData(booking, NOTHING_OPEN, {}, 0)!;
  const nextTrips = { findNextTrip: vi.fn(), nextTripDisplayData$: new BehaviorSubject<Partial<NextTripDisplayData>>(trip) };
  const modals = { createModalWithAnalyticsEvent: vi.fn<(settings: ModalSettings) => Promise<object>>() };
  // Finds a pass only if the saved key is that of the journey asked for. With the key another, the
  // trip's journey next gets undefined, as if nothing had been saved.
  const savedKeyOf = ({ journeyKey }: Journey) => (journeyKey === savedKey ? savedKey : undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: router },
      { provide: CheckInFromHome, useValue: checkIn },
      { provide: NextTripService, useValue: nextTrips },
      { provide: NotificationService, useValue: notifications },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected }) } },
      { provide: BoardingPassCacheService, useValue: { savedKeyOf } },
      { provide: ErrorService, useValue: { processError: () => undefined } },
      { provide: ModalService, useValue: modals },
      { provide: OPEN_TRIP, useValue: {} },
    ],
  });
  return { actions: TestBed.inject(NextTripActions), checkIn, modals, nextTrips, notifications, router, trip };
}

it('opens one check-in however often the button is pressed, and reports a failure', async () => {
  const { actions, checkIn, notifications, trip } = open();
  // Only the first attempt fails. A second one would succeed, so the count of calls is what
  // reveals it.
  checkIn.begin.mockRejectedValueOnce(new Error('lost'));
  // The second call is made before the first has settled, like a double tap.
  await Promise.all([actions.checkIn(trip), actions.checkIn(trip)]);
  expect(checkIn.begin).toHaveBeenCalledOnce();
  expect(notifications.showNotification).toHaveBeenCalledOnce();
  // The flag has to be cleared after a failure as well, or the check-in would appear to be opening
  // for ever.
  expect(actions.isOpeningCheckIn()).toBe(false);
});

it.each([
  [true, 1],
  [false, 0],
])('opens the check-in only once the required notice is acknowledged: %s', async (isAcknowledged, times) => {
  const { actions, checkIn, nextTrips, trip } = open();
  checkIn.acknowledge.mockResolvedValue(isAcknowledged);
  await actions.acknowledgeAndCheckIn(trip);
  // One number serves both mocks: an acknowledged notice begins the check-in and reloads the trip
  // once each, and a declined one does neither.
  expect([checkIn.begin, nextTrips.findNextTrip].map(({ mock }) => mock.calls.length)).toEqual([times, times]);
});

it.each([
  ['next', '/tabs/check-in/boarding-passes', 'Loading saved boarding pass.'],
  ['another', undefined, "Your boarding pass isn't saved on this device. Open it once while you're online."],
])('opens only this journey’s saved passes when offline: %s', (savedKey, page, text) => {
  const { actions, notifications, router, trip } = open({ connected: false, savedKey });
  actions.viewBoardingPass(trip);
  // If there was no navigation, the optional chaining yields undefined, which is what the second
  // row expects for its page.
  expect([router.navigate.mock.calls[0]?.[0][0], notifications.showNotification.mock.calls[0]?.[0]]).toEqual([page, text]);
  expect(router.navigateByUrl).not.toHaveBeenCalled();
});

it('keeps the flight details up to date while they are open, and closes them once the next trip is another one', async () => {
  const { actions, modals, nextTrips, trip } = open();
  // The promise for the dismissal never settles, so the details count as open for the whole test.
  const modal = { present: () => Promise.resolve(), dismiss: vi.fn(), onDidDismiss: () => new Promise(() => undefined) };
  modals.createModalWithAnalyticsEvent.mockResolvedValue(modal);
  await actions.showFlightDetails(trip);
  // The mocked modal draws nothing. The test takes the component from the settings passed to it
  // and renders that itself.
  const fixture = TestBed.createComponent(modals.createModalWithAnalyticsEvent.mock.lastCall![0].component as Type<unknown>);
  // Sends the same trip again with a gate for its first leg and, if given, another journey key,
  // then returns the text that the details show.
  const showGate = async (gate: string, journeyKey = 'next') => {
    const departureDisplayGates = { [trip.statusResult.journey.segments[0]!.legs[0]!.legKey]: { gate } };
    const journey = { ...trip.statusResult.journey, journeyKey };
    nextTrips.nextTripDisplayData$.next({ ...trip, statusResult: { ...trip.statusResult, journey, departureDisplayGates } as never });
    await fixture.whenStable();
    return shownText(fixture.nativeElement as HTMLElement);
  };
  expect(await showGate('B4')).toContain('B4');
  // The lookahead rejects text that still contains B4, so the new gate must have replaced the old
  // one. The journey key differs here too, and the next check shows that this alone doesn't close
  // the details.
  expect(await showGate('C27', 'next, an hour later')).toMatch(/^(?!.*B4).*C27/);
  expect(modal.dismiss).not.toHaveBeenCalled();
  // An empty object is an answer without a next trip, and that closes them.
  nextTrips.nextTripDisplayData$.next({});
  expect(modal.dismiss).toHaveBeenCalledOnce();
});
