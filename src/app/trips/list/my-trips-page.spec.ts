/*
 * Drives the whole trips page against a test airline, with navigation and notifications mocked,
 * through visits, returns to the app, sign-ins and lost connections. `start` sets up the services
 * and returns `open`, which creates a page and enters it, so a test can prepare the member, the
 * saved copies and any trouble in between. Two things make a test offline, and they are set
 * separately: the page's own input and the network's connectivity state. Loads finish at their own
 * time, so most results are awaited by polling the visible text.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Preferences } from '@capacitor/preferences';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, of, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { comeBackAfter, enterPage, leavePage } from '../../../testing/page-visit';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import type { PrimaryResources } from '../../core/model/resources';
import { DAY, MINUTE } from '../../core/model/time/time-lengths';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OfflineCacheService } from '../../platform/storage/offline-cache-service';
import { MyTripsCacheKey } from '../../platform/storage/storage-keys';
import { DialogService } from '../../ui/modal/dialog-service';
import type { TripCopy } from '../trip/trip-copies';
import { TripCopies } from '../trip/trip-copies';
import { MyTripsPage } from './my-trips-page';
import type { LoadedTrips } from './my-trips-service';
import { MyTripsService } from './my-trips-service';

// Preferences outlast a test, so whatever one test stored there could otherwise show up in the
// next.
beforeEach(() => Preferences.clear());

/**
 * Shared by all tests in the file, which is why `start` clears their calls first.
 */
const navigateForward = vi.fn<NavController['navigateForward']>();
const showNotification = vi.fn<NotificationService['showNotification']>();

/** A trip to Tampa that was opened on this device. */
function keepTrip(...codes: string[]) {
  const legs = [aLeg({ designator: { departure: '2090-05-01T10:00:00', arrival: '2090-05-01T15:20:00' } })];
  const booking = aBooking({
    recordLocator: codes[0],
    journeys: [aJourney({ segments: [aSegment({ legs })] })],
    guests: [{ name: { last: 'Vidal' } }],
  });
  // The cast allows a partial station: the list needs only the name of the place.
  const stationInformation = { TPA: { locationName: 'Tampa' } } as unknown as TripCopy['stationInformation'];
  // Writes one trip under every given code. The first code is the one on the booking, and so the
  // one that the list shows.
  TestBed.inject(TripCopies).write(codes, { booking, stationInformation, flightStatusResults: [], hotelBooking: null });
}

function start() {
  vi.clearAllMocks();
  const airline = new TestAirline();
  const providers = [
    airline.providers,
    provideRouter([]),
    { provide: NavController, useValue: { navigateForward } },
    { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn() } },
  ];
  TestBed.configureTestingModule({ providers });
  const network = TestBed.inject(NetworkService);
  // Does nothing but count. A call means that the page wanted to give way to the saved copy.
  const replacePage = vi.spyOn(network, 'replacePage').mockReturnValue();
  const connectivityState = signal(ConnectivityState.Connected);
  // Puts a writable signal on the real service, so a test can change the connection while a page
  // is open.
  Object.assign(network, { connectivityState });
  const store = TestBed.inject(StoreService);
  store.primaryResourcesSubject.next({ stations: { values: [] } } as unknown as PrimaryResources);
  const open = async (isOffline = false) => {
    // The input is fixed for the life of a page. A test that goes offline opens a second page.
    const fixture = TestBed.createComponent(MyTripsPage, { bindings: [inputBinding('isOffline', () => isOffline)] });
    const element = fixture.nativeElement as HTMLElement;
    const text = () => shownText(element.querySelector('shared-my-trips')!);
    // Takes the first button or link that contains the text, and throws if there is none.
    const press = (name: string) =>
      [...element.querySelectorAll<HTMLElement>('button, a')].find((each) => each.textContent.includes(name))!.click();
    await fixture.whenStable();
    await enterPage(fixture);
    return { fixture, element, text, press };
  };
  return { airline, store, open, replacePage, connectivityState };
}

it('keeps trips on screen and on the device when they can’t be reloaded', async () => {
  const { airline, open, connectivityState } = start();
  await signIn(airline, 'hana@tavro.example');
  const { fixture, text, press } = await open();
  await vi.waitFor(() => expect(text()).toContain('Flight Changed'));
  // Goes to the past trips and back, to show that each tab lists only its own.
  press('Past Trips');
  await fixture.whenStable();
  expect(text()).toContain('PAST TRIP');
  expect(text()).not.toContain('Flight Changed');
  press('Upcoming Trips');

  await airline.trouble({ operation: 'tavroTrips', status: 500, times: 9 });
  // Leaving ends the current visit and entering starts a new one, which loads the trips again and
  // now fails.
  await leavePage(fixture);
  await enterPage(fixture);
  await vi.waitFor(() => expect(showNotification.mock.lastCall?.[0]).toBe('Could not load your trips at this time.'));
  await fixture.whenStable();
  // A failed load reports the error but doesn't touch the list. With a list on screen, the saved
  // copy isn't opened either.
  expect(text()).toContain('Flight Changed');

  // This page reads only the device, so the trip must have been saved by the first, successful
  // load.
  const offline = await open(true);
  await vi.waitFor(() => expect(offline.text()).toContain('Flight Changed'));
  expect(offline.text()).not.toContain('Find Existing Trip');
  const pictures = [...offline.element.querySelectorAll('img')].map((image) => image.getAttribute('src'));
  // The set removes repeats, so this holds only if every picture is the default one. The saved
  // copy can't use the airline's pictures without a network.
  expect(new Set(pictures)).toEqual(new Set(['assets/images/default_postcard.svg']));
  // The airline answers, so it may also know trips that were never opened on this device.
  offline.press('Flight Changed');
  expect(navigateForward).toHaveBeenLastCalledWith('/tabs/my-trips/trip/MOVEDX?lastName=Sato');
  // Only the connection changes here. The same card on the same page now leads to the saved copy.
  connectivityState.set(ConnectivityState.NoInternet);
  offline.press('Flight Changed');
  expect(navigateForward).toHaveBeenLastCalledWith('/tabs/my-trips-offline/trip/MOVEDX?lastName=Sato');
});

it('lists the trips that were opened on this device while offline, or says why there are none', async () => {
  const { store, open, connectivityState } = start();
  connectivityState.set(ConnectivityState.NoNetwork);
  // Nobody is signed in, yet the offline page still lists what the device holds.
  store.authenticatedSubject.next(false);
  // Opened before anything is saved, to see the explanation in place of an empty list.
  const before = await open(true);
  await vi.waitFor(() => expect(before.text()).toContain("Trips can't be loaded without a network."));
  // Two codes for one trip, which must still give a single card.
  keepTrip('ABC123', 'PARTNR');
  const own = { recordLocator: 'LATERX', cityName: 'Boston', startDate: '2090-05-02T00:00:00', postcardImage: {} };
  TestBed.inject(OfflineCacheService).setItem(MyTripsCacheKey.MyTripsCache, [own]);
  const { text, press } = await open(true);
  // The lookahead rejects a text with Tampa in it twice. Tampa leaves on May 1 and Boston on May
  // 2, so the trips are sorted by date, although the member's own list is put first when they are
  // merged.
  await vi.waitFor(() => expect(text()).toMatch(/^(?!.*Tampa.*Tampa).*Tampa Mon, May 1 Flight Boston/));
  press('Tampa');
  expect(navigateForward).toHaveBeenLastCalledWith('/tabs/my-trips-offline/trip/ABC123?lastName=Vidal');
});

it('asks once about a flight that was cancelled overnight when the traveller comes back', async () => {
  const { airline, open } = start();
  await signIn(airline, 'luis@tavro.example');
  // The airline makes its demo trips when they are first read, and cancels this one a day before it leaves.
  await firstValueFrom(TestBed.inject(MyTripsService).tavroTrips());
  // Goes back one day, to a time when the flight isn't cancelled yet. Only the date is faked;
  // timers keep running, because polling and requests need them.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() - DAY });
  // The airline keeps its own clock, which has to agree with the page's.
  await airline.setClock(Date.now());
  // The dialog counts as closed at once and without a choice, so the flow goes on by itself.
  const openDialog = vi.spyOn(TestBed.inject(DialogService), 'open').mockReturnValue({ closed: of(undefined) } as never);
  const { fixture, text } = await open();
  await vi.waitFor(() => expect(text()).toContain('Flight'));
  expect(text()).not.toContain('Flight Canceled');

  const comeBack = async (minutes: number) => {
    // Counted before the return, so that the wait below can tell the new load from earlier ones.
    const loads = (await airline.calls('tavroTrips')).length;
    // The airline's clock moves first, because the return starts a load that must already see the
    // new time.
    await airline.setClock(Date.now() + minutes * MINUTE);
    comeBackAfter(minutes);
    await vi.waitFor(async () => expect(await airline.calls('tavroTrips')).toHaveLength(loads + 1));
    await fixture.whenStable();
  };
  // 24 * 60 minutes make up the day that was taken off above, so the cancellation has happened by
  // now.
  await comeBack(24 * 60);
  await vi.waitFor(() => expect(text()).toContain('Flight Canceled'));
  await vi.waitFor(() => expect(openDialog).toHaveBeenCalledOnce());
  // The trips are loaded again and the flight is still cancelled, but the question isn't repeated.
  await comeBack(2);
  expect(openDialog).toHaveBeenCalledOnce();
});

// The third column is the member's saved list. An empty list means that the member had no trips,
// while null means that no list was ever saved. Only with a saved list can a trip opened by its
// code count, so `[]` plus that trip opens the copy and null plus the same trip doesn't.
it.each([
  ['the saved list opens', { status: 503 }, [{ recordLocator: 'MOVEDX' }], true],
  ['no copy opens for a member who must log in again', { code: 'H1' }, [{ recordLocator: 'MOVEDX' }], false],
  ['trips that were opened by their code are listed for a member without any others', { status: 503 }, [], true],
  ['trips that were only opened by their code don’t stand in for the list', { status: 503 }, null, false],
])('if a member’s trips can’t be loaded, %s', async (_, trouble, saved, opensCopy) => {
  const { airline, open, replacePage } = start();
  await signIn(airline, 'hana@tavro.example');
  if (saved) TestBed.inject(OfflineCacheService).setItem(MyTripsCacheKey.MyTripsCache, saved);
  // Kept in every case, so the cases differ only in the saved list and the kind of trouble.
  keepTrip('ABC123');
  await airline.trouble({ operation: 'tavroTrips', ...trouble });
  const { text } = await open();
  // Waits for the outcome that the case expects. Checking at once that no copy opened would pass
  // before the load had even failed.
  if (opensCopy) await vi.waitFor(() => expect(replacePage).toHaveBeenCalledOnce());
  else await vi.waitFor(() => expect(text()).toContain('Something went wrong'));
  expect(replacePage).toHaveBeenCalledTimes(opensCopy ? 1 : 0);
});

it('reports that trips can’t be loaded instead of showing an empty list, and tries again', async () => {
  const { airline, open } = start();
  await signIn(airline, 'hana@tavro.example');
  // Nothing is saved on the device, so there is no copy to open and the failure itself has to be
  // shown.
  await airline.trouble({ operation: 'tavroTrips', status: 500 });
  const { text, press } = await open();
  await vi.waitFor(() => expect(text()).toContain('Something went wrong'));
  await airline.endTrouble();
  press('Try Again');
  await vi.waitFor(() => expect(text()).toContain('Flight Changed'));
});

it('opens one trip by code and last name while nobody is signed in, and lists a member’s trips after the sign-in', async () => {
  const { airline, store, open } = start();
  store.authenticatedSubject.next(false);
  const { fixture, element, text, press } = await open();
  const fill = (name: string, value: string) => {
    const field = element.querySelector<HTMLInputElement>(`[formcontrolname=${name}]`)!;
    field.value = value;
    // Setting the value from a script fires no event, and without one the form wouldn't notice the
    // change.
    field.dispatchEvent(new Event('input'));
  };
  await vi.waitFor(() => expect(text()).toContain('View My Trip'));
  // Pressed with empty fields first: the form must explain itself and not navigate.
  press('View My Trip');
  await fixture.whenStable();
  expect(text()).toContain('This field is required');
  expect(navigateForward).not.toHaveBeenCalled();
  // The trailing space and the lower-case code below are deliberate. The expected navigation has
  // the name trimmed and the code in capitals.
  fill('lastName', "O'Neil-Sato ");
  fill('bookingConfirmation', 'family');
  press('View My Trip');
  const queryParams = { lastName: "O'Neil-Sato" };
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith(['/tabs/my-trips/trip', 'FAMILY'], { queryParams });
  // The search for one trip must not ask for a member's list while nobody is signed in.
  expect(await airline.calls('tavroTrips')).toEqual([]);

  await signIn(airline, 'hana@tavro.example');
  await vi.waitFor(() => expect(text()).toContain('Flight Changed'));
  // The open page loads after the sign-in without a new visit, and does so just once.
  expect(await airline.calls('tavroTrips')).toHaveLength(1);
  store.authenticatedSubject.next(false);
  await vi.waitFor(() => expect(text()).toContain('View My Trip'));
  await signIn(airline, 'maya@tavro.example');
  await fixture.whenStable();
  // The first member's list was dropped at the sign-out and must not come back for the next
  // member.
  expect(text()).not.toContain('Flight Changed');
});

it('cancels a load when the member signs out, before it can leave a copy on the device', async () => {
  const { store, open } = start();
  // Emits nothing, so the load stays pending, and `observed` tells whether the page is still
  // subscribed.
  const trips = new Subject<LoadedTrips>();
  vi.spyOn(TestBed.inject(MyTripsService), 'tavroTrips').mockReturnValue(trips);
  store.authenticatedSubject.next(true);
  await open();
  expect(trips.observed).toBe(true);
  store.authenticatedSubject.next(false);
  // Checked without waiting, because the sign-out unsubscribes synchronously. A late answer then
  // can't reach the step that writes the copy.
  expect(trips.observed).toBe(false);
});

it('draws many past trips a few at a time, each time they are chosen', async () => {
  const { store, open } = start();
  const pastTrips = Array.from({ length: 60 }, (_, i) => ({ recordLocator: `PAST${i}`, postcardImage: {}, cityName: 'Tampa' }));
  // A single upcoming trip makes the two tabs easy to tell apart by their number of cards.
  const trips = { upcomingTrips: pastTrips.slice(0, 1), pastTrips, openCases: [] } as unknown as LoadedTrips;
  vi.spyOn(TestBed.inject(MyTripsService), 'tavroTrips').mockReturnValue(of(trips));
  store.authenticatedSubject.next(true);
  const { fixture, element, press } = await open();
  const cards = () => element.querySelectorAll('shared-booking-card').length;
  // The second round shows that the slices start over when the tab is chosen again, although its
  // trips were fully drawn before.
  for (const visit of ['first', 'second']) {
    press('Past Trips');
    // Runs one round of change detection, which draws the first slice. Waiting until the page is
    // stable would already show all the cards.
    TestBed.tick();
    expect(cards(), visit).toBeLessThan(10);
    await fixture.whenStable();
    expect(cards(), visit).toBe(60);
    press('Upcoming Trips');
    await fixture.whenStable();
    expect(cards(), visit).toBe(1);
  }
});
