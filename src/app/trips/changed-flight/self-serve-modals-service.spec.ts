/*
 * Runs the changed-flight services against a simulated airline and checks what the traveller is
 * told and which operations the airline receives. In every test, notifications and dialogs are
 * mocks. The acceptance tests call the handlers directly with trip data read beforehand, so a test
 * can make that data and the airline's disagree before it accepts. The dialog tests go through
 * showChangedFlightOptions or the notice and count the calls of the mocked open, polling because
 * each dialog is loaded lazily. Each test has to call start first, since that configures the
 * injector from which everything else is taken.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { firstValueFrom, of, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aJourney } from '../../../testing/bookings';
import { signIn } from '../../../testing/sign-in';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { NOT_ACCEPTED } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { getLastLegKey } from '../../core/flight-status/next-day-delays';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ExpediaApiService } from '../../travel-commerce/hotels/expedia-api-service';
import { DialogService } from '../../ui/modal/dialog-service';
import type { OpenCase } from './changed-trips-notice';
import { ChangedTripsNotice } from './changed-trips-notice';
import { ResolutionHooks } from './resolution-hooks';
import { SelfServeModalsService } from './self-serve-modals-service';
import { SelfServeService } from './self-serve-service';

/**
 * The key is the record locator's characters in hex, here 4d4f56454458.
 */
const BOOKING_KEY = Buffer.from('MOVEDX').toString('hex');

/**
 * The order matters: the traveller signs in first, then the open case is read, then the trip is
 * built from that case. The returned info is therefore a snapshot, and whatever a test changes at
 * the airline afterwards makes it outdated.
 */
async function start() {
  const airline = new TestAirline();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  // Unless a test queues another answer, a dialog closes at once without a result. No case in
  // decide matches undefined, so nothing follows and the options can be opened again.
  const open = vi.fn<(dialog: unknown, settings: { data: object }) => { closed: Observable<unknown> }>(() => ({ closed: of(undefined) }));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
      { provide: DialogService, useValue: { open } },
    ],
  });
  await signIn(airline, 'hana@tavro.example');
  const cases = await firstValueFrom(TestBed.inject(SelfServeApiService).getBookingSelfServableInfo([BOOKING_KEY]));
  const request = { recordLocator: 'MOVEDX', lastName: 'Sato' };
  const openCase: OpenCase = { bookingKey: BOOKING_KEY, request, info: cases.get(BOOKING_KEY)! };
  const [info] = await firstValueFrom(TestBed.inject(SelfServeService).readChangedTrips([request], cases));
  return { airline, showNotification, open, openCase, info: info as ChangedFlightInfo };
}

it('accepts new times, notifies the page, and confirms them only once the airline has accepted', async () => {
  const { airline, showNotification, info } = await start();
  const modals = TestBed.inject(SelfServeModalsService);
  const steps: string[] = [];
  // The hooks are a single shared object whose fields are read at the time of the call, so they
  // can still be replaced after the service has been created.
  Object.assign(TestBed.inject(ResolutionHooks), {
    resolveStarted: () => steps.push('started'),
    resolveFinished: () => steps.push('finished'),
  });

  await airline.trouble({ operation: 'resolveScheduleChanges', status: 500 });
  await expect(firstValueFrom(modals.handleAcknowledgeChange(info))).rejects.toThrow();
  // The handler's own error message covers only the checks before the acceptance. This single
  // error therefore comes from the acceptance itself, and no success has been told beside it.
  expect(showNotification.mock.calls.map(([, options]) => options?.type)).toEqual([NotificationType.Error]);

  await firstValueFrom(modals.handleAcknowledgeChange(info));
  expect(showNotification.mock.lastCall?.[0]).toBe("You've accepted schedule changes for your booking #MOVEDX");
  // The failed attempt also yields a pair, because finalize runs after an error as well. A page
  // that shows a spinner between the two calls would otherwise keep it.
  expect(steps).toEqual(['started', 'finished', 'started', 'finished']);
  expect((await airline.calls('resolveScheduleChanges')).at(-1)!.body).toMatchObject({
    variables: { input: { bookingKey: BOOKING_KEY, choice: 'ACKNOWLEDGE' } },
  });
});

it.each([
  ['accepts no time', 'handleAcknowledgeChange', 'resolveScheduleChanges'],
  ['cancels no car for a time', 'handleAcknowledgeChangeWithCar', 'v1/order/initialize'],
] as const)('%s that the traveller hasn’t seen, and reads the trip again', async (_, accept, operation) => {
  const { airline, showNotification, info } = await start();
  const readAgain = vi.fn();
  TestBed.inject(ResolutionHooks).resolveFinished = readAgain;
  // Comes after start, so info still holds the times the traveller saw while the airline already
  // has later ones.
  await airline.postpone('MOVEDX', 600);
  await firstValueFrom(TestBed.inject(SelfServeModalsService)[accept](info), { defaultValue: null });
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual([TRIP_CHANGED]);
  // The two handlers get here differently. The plain one calls the hook in finalize, the one with
  // a car only when its failure has the code BookingChanged.
  expect(readAgain).toHaveBeenCalledOnce();
  expect(await airline.calls(operation)).toEqual([]);
});

// Each row alters what was shown instead of what the airline has. The added journey isn't among
// the status results, so only the comparison of the bookings can notice it. The earlier landing
// isn't part of the booking, so only the comparison of live statuses can.
it.each<[string, (info: ChangedFlightInfo) => Partial<ChangedFlightInfo>]>([
  ['another flight of the trip has a new time', ({ journeys }) => ({ journeys: [...journeys, aJourney({ journeyKey: 'back' })] })],
  [
    'a flight lands hours later than shown',
    ({ relevantFlightStatusResults: [result] }) => {
      // Filed under the last leg, because a journey lands when its last leg does. The date lies so
      // far back that the current landing exceeds the tolerated thirty minutes.
      const arrivalDisplayTimes = { [getLastLegKey(result!.journey)]: { type: 'Estimated', time: '2020-01-01T09:00:00' } as const };
      return { relevantFlightStatusResults: [{ ...result!, arrivalDisplayTimes }] };
    },
  ],
])('accepts nothing if %s by now', async (_, shownOf) => {
  const { airline, showNotification, info } = await start();
  // Resolves instead of failing, because the handler emits true for outdated flights as well,
  // which lets the dialog close.
  await firstValueFrom(TestBed.inject(SelfServeModalsService).handleAcknowledgeChange({ ...info, ...shownOf(info) }));
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual([TRIP_CHANGED]);
  expect(await airline.calls('resolveScheduleChanges')).toEqual([]);
});

it('accepts nothing when it can’t find out whether the flights are still as shown', async () => {
  const { airline, showNotification, info } = await start();
  // The booking is read again before anything is accepted. If that fails, forkJoin fails as a
  // whole and the acceptance is never started.
  await airline.trouble({ operation: 'bookingGet', status: 500 });
  await expect(firstValueFrom(TestBed.inject(SelfServeModalsService).handleAcknowledgeChange(info))).rejects.toThrow();
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual([NOT_ACCEPTED]);
  expect(await airline.calls('resolveScheduleChanges')).toEqual([]);
});

it.each([
  ['another day', '2020-01-01T09:00:00Z', true],
  ['another time', undefined, false],
])('tells about a booked hotel before the traveller accepts %s', async (_, oldDepartureDate, hasHotel) => {
  const { open, info } = await start();
  // A hotel is found in both rows, so the expected difference can only come from the change of
  // day. Without one, the hotel isn't even looked up.
  vi.spyOn(TestBed.inject(ExpediaApiService), 'getBookingDetails').mockReturnValue(of({} as never));
  // The second dialog has to answer true. Otherwise decide would start over and open the options a
  // third time.
  open.mockReturnValueOnce({ closed: of('acknowledgeChanges') }).mockReturnValueOnce({ closed: of(true) });
  const flightChanges = info.flightChanges.map((change) => ({ ...change, oldDepartureDate: oldDepartureDate ?? change.oldDepartureDate }));
  TestBed.inject(SelfServeModalsService).showChangedFlightOptions([{ ...info, flightChanges }], null);
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
  expect(open.mock.lastCall![1].data).toMatchObject({ hasHotel });
});

it('asks nothing more on another page if the hotel answers late', async () => {
  const { open, info } = await start();
  // Holds the hotel's answer back until the test has moved to another page.
  const hotel = new Subject<never>();
  vi.spyOn(TestBed.inject(ExpediaApiService), 'getBookingDetails').mockReturnValue(hotel);
  open.mockReturnValueOnce({ closed: of('acknowledgeChanges') });
  const flightChanges = info.flightChanges.map((change) => ({ ...change, oldDepartureDate: '2020-01-01T09:00:00Z' }));
  const showOptions = () => TestBed.inject(SelfServeModalsService).showChangedFlightOptions([{ ...info, flightChanges }], null);
  showOptions();
  // A Subject doesn't repeat past values, so an answer sent before the service has subscribed
  // would be lost.
  await vi.waitFor(() => expect([open.mock.calls.length, hotel.observed]).toEqual([1, true]));
  // The service noted the old address before it opened the first dialog, so from here on it finds
  // that the traveller has left.
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/home');
  hotel.next({} as never);
  // The options can only be opened again once nothing else follows.
  await vi.waitFor(() => {
    showOptions();
    expect(open).toHaveBeenCalledTimes(2);
  });
  // Had the acceptance dialog followed after all, it would be the second one here instead of the
  // options again.
  const [first, second] = open.mock.calls.map(([dialog]) => dialog);
  expect(second).toBe(first);
});

it('opens the options at the next visit if the traveller has left before the dialog was loaded', async () => {
  const { open, openCase, info } = await start();
  // Answers synchronously, so the first subscription gets past the reading of the trips before it
  // is cancelled on the next line.
  vi.spyOn(TestBed.inject(SelfServeService), 'readChangedTrips').mockReturnValue(of([info]));
  const notice = TestBed.inject(ChangedTripsNotice);
  notice.handleChangedTrips([openCase]).subscribe().unsubscribe();
  expect(await firstValueFrom(notice.handleChangedTrips([openCase]), { defaultValue: null })).toEqual([info]);
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
});

it('opens the options at the next load if the traveller is busy in a dialog', async () => {
  const { open, openCase } = await start();
  const load = () => firstValueFrom(TestBed.inject(ChangedTripsNotice).handleChangedTrips([openCase]), { defaultValue: null });
  // Angular's CDK renders an open dialog in an element of this name, so its presence alone makes
  // the traveller count as busy.
  const other = document.body.appendChild(document.createElement('cdk-dialog-container'));
  // Null is the default value, which means that the notice completed without emitting a trip.
  expect(await load()).toBeNull();
  other.remove();
  expect(open).not.toHaveBeenCalled();
  // The same case is offered now, so the skipped load must not have marked it as shown.
  await load();
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
});

it('opens the options for a case only once, until the traveller reloads the trips', async () => {
  const { open, openCase } = await start();
  const notice = TestBed.inject(ChangedTripsNotice);
  const load = () => firstValueFrom(notice.handleChangedTrips([openCase]), { defaultValue: null });
  await load();
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  expect(await load()).toBeNull();
  // Clears what has been shown, so the same unchanged case counts as new at the next load.
  notice.forget();
  await load();
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
});
