/*
 * Follows the airline's options for a changed trip from home, against a test airline with a real
 * booking flow. The trip has an outbound flight on time and a return that is late, so what home
 * shows and what has changed are different flights. After a first request that fails, the test
 * opens the dialog, acknowledges the delay through the API, and asks again when there is nothing
 * left to decide.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { commitTrip, pollQuickly } from '../../testing/commit-trip';
import { nameGuests } from '../../testing/name-guests';
import { recordEvents } from '../../testing/recorded-events';
import { findJourney, sellTrip } from '../../testing/sell-trip';
import { shownText } from '../../testing/shown-text';
import { signIn, takeOverSession } from '../../testing/sign-in';
import { SelfServableReason } from '../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../core/booking/self-service/self-serve-api-service';
import { SelfServableChoice } from '../core/model/booking/request-codes';
import type { AvailabilityJourney } from '../core/model/flights/availability';
import { OPEN_TRIP } from '../core/navigation/open-trip';
import { StoreService } from '../core/state/store-service';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';
import { NextTripSource } from '../flight-status/next-trip/next-trip-source';
import { NotificationService } from '../platform/notifications/notification-service';
import { DialogService } from '../ui/modal/dialog-service';
import { ModalService } from '../ui/modal/modal-service';
import { NextTripActions } from './next-trip-actions';

const HOUR = 3_600_000;
const MINUTE = 60_000;

/**
 * Journeys with a connection give an empty string, which none of the searches below accept, so
 * both flights are nonstop.
 */
const numberOf = ({ segments }: AvailabilityJourney) => (segments.length === 1 ? (segments[0]!.identifier?.identifier ?? '') : '');
/**
 * Reads the local departure as if it were UTC. That will do for comparing flights roughly;
 * bookLateReturn corrects it for the clock.
 */
const timeOf = ({ designator }: AvailabilityJourney) => Date.parse(`${designator.departure}Z`);

/** Books a flight that leaves on time, and one back on the same day that leaves more than three hours late. */
async function bookLateReturn() {
  const back = await findJourney({ origin: 'LAS', destination: 'DEN', fits: (each) => numberOf(each).endsWith('18') });
  // The outbound flight leaves between 5 and 20 hours before the return. For a return at 18:00,
  // that is from 22:00 on the evening before until 13:00, by the local times.
  const isBefore = (each: AvailabilityJourney) => timeOf(back) - timeOf(each) > 5 * HOUR && timeOf(back) - timeOf(each) < 20 * HOUR;
  // Starts looking one day before the return's whole days from now: a return 3.4 days away gives
  // 2. This leaves room for an outbound flight up to 20 hours earlier.
  const firstDay = Math.floor((timeOf(back) - Date.now()) / (24 * HOUR)) - 1;
  // The last digit must be 1 to 5 and the one before it even: 21 fits, while 31 and 26 don't.
  const out = await findJourney({ firstDay, fits: (each) => /[02468][1-5]$/.test(numberOf(each)) && isBefore(each) });
  await sellTrip({ journeys: [out, back] });
  await takeOverSession();
  await nameGuests('Marsh');
  await commitTrip();
  const [leg] = TestBed.inject(StoreService).snapshot().booking!.journeys[0]!.segments[0]!.legs;
  // Takes the variant, in minutes, off the local time to get the real instant. With a variant of
  // -420, 10:00 becomes 17:00 UTC.
  return timeOf(out) - leg!.legInfo!.departureTimeVariant! * MINUTE;
}

/** Opens the airline's options from home, two hours before the first flight. */
async function start() {
  const airline = new TestAirline();
  pollQuickly(airline);
  const findNextTrip = vi.fn();
  // Typed with its text, so that the test can read the messages from the recorded calls.
  const showNotification = vi.fn<(text: string) => Promise<object>>(() => Promise.resolve({ toastId: 1 }));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([]),
      recordEvents().provider,
      { provide: NextTripService, useValue: { findNextTrip } },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
      ...[ModalService, OPEN_TRIP].map((provide) => ({ provide, useValue: {} })),
    ],
  });
  await signIn(airline, 'elena@tavro.example');
  // The trip is booked by the real clock, and only then does time jump to two hours before
  // departure. Date and the airline's clock are moved to the same instant, and the traveller signs
  // in again after the jump.
  const now = (await bookLateReturn()) - 2 * HOUR;
  vi.useFakeTimers({ toFake: ['Date'], now });
  await airline.setClock(now);
  await signIn(airline, 'elena@tavro.example');
  const trip = (await firstValueFrom(TestBed.inject(NextTripSource).find(null)))!;
  const actions = TestBed.inject(NextTripActions);
  return { airline, actions, findNextTrip, showNotification, trip };
}

it('tells about the late return while the next flight is on time, and opens nothing once that is decided', async () => {
  const { airline, actions, findNextTrip, showNotification, trip } = await start();
  expect(trip.statusResult.journey.designator.destination).toBe('LAS');
  // The failure applies to one request: the second changeFlight below succeeds without anything
  // being reset.
  await airline.trouble({ operation: 'unresolvedSelfServables', status: 500 });
  await actions.changeFlight(trip);
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual([expect.stringContaining('can’t be shown')]);

  // Not awaited yet, so that the busy state can be seen while the options are still loading.
  const shown = actions.changeFlight(trip);
  expect(actions.isOpeningOptions()).toBe(true);
  await shown;
  // Looks in the whole document each time, so the same function tells when the dialog appears and
  // when it has gone.
  const dialog = () => document.querySelector<HTMLElement>('shared-changed-flight');
  await vi.waitFor(() => expect(shownText(dialog()!)).toMatch(/Delayed.* 3h 20m.*DEN/));
  expect(shownText(dialog()!)).not.toContain('Flight to LAS');
  TestBed.inject(DialogService).closeAll();
  await vi.waitFor(() => expect(dialog()).toBeNull());

  // Settles the delay directly through the API, behind home's back, so the trip held here is out
  // of date for the last call.
  const acknowledged = { bookingKey: trip.bookingKey, choice: SelfServableChoice.ACKNOWLEDGE };
  await firstValueFrom(TestBed.inject(SelfServeApiService).resolve(SelfServableReason.Delayed, acknowledged));
  expect(findNextTrip).not.toHaveBeenCalled();
  await actions.changeFlight(trip);
  // With nothing left to decide, the next trip is looked up again once, no dialog opens and the
  // busy state ends.
  expect([findNextTrip.mock.calls.length, dialog(), actions.isOpeningOptions()]).toEqual([1, null, false]);
});
