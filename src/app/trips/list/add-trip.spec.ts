/*
 * Runs the add-trip flow against a test airline without drawing a dialog. The dialog service is a
 * mock, so the test takes the callbacks out of the data that the mock was given and calls them as
 * the dialog would. The order counts: the trip is sold, named and committed first, its code is
 * read from the store, and only then does the member sign in.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { nameGuests } from '../../../testing/name-guests';
import { recordEvents } from '../../../testing/recorded-events';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { dataOf } from '../../core/api/failure';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { StoreService } from '../../core/state/store-service';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { AddTrip } from './add-trip';
import type { AddTripDialogData } from './add-trip-modal';

function ask() {
  const airline = new TestAirline();
  pollQuickly(airline);
  const open = vi.fn<(dialog: unknown, settings: { data: AddTripDialogData }) => void>();
  const findNextTrip = vi.fn();
  const providers = [
    airline.providers,
    recordEvents().provider,
    { provide: DialogService, useValue: { open } },
    { provide: NextTripService, useValue: { findNextTrip } },
    { provide: NotificationService, useValue: { showNotification: vi.fn() } },
  ];
  TestBed.configureTestingModule({ providers });
  const whenAdded = vi.fn();
  TestBed.inject(AddTrip).ask([], whenAdded);
  // The dialog opens synchronously inside `ask`, so the mock already has its call here and the
  // assertion holds.
  const data = open.mock.lastCall![1].data;
  return { airline, data, whenAdded, findNextTrip, add: (code: string) => firstValueFrom(data.addTripRequest(code)) };
}

it('adds a trip that was booked without an account to the member’s trips, and refreshes the next trip', async () => {
  const { airline, data, whenAdded, findNextTrip, add } = ask();
  await sellTrip();
  await nameGuests('Sato');
  await commitTrip();
  const { recordLocator } = TestBed.inject(StoreService).snapshot().booking!;
  await signIn(airline, 'hana@tavro.example');
  // An unknown code must reject. The same callback then adds the real one, so one failed attempt
  // doesn't spoil the next.
  await expect(add('ZZZZZZ')).rejects.toThrow();
  // Lower case checks that a code is accepted however the traveller types it.
  await add(recordLocator!.toLowerCase());
  const { tavroTrips } = dataOf(await firstValueFrom(TestBed.inject(MyTripsApiService).getTavroTrips()));
  expect(tavroTrips?.upcomingTrips?.map((trip) => trip.recordLocator)).toContain(recordLocator);
  // The request alone neither reloads nor announces anything. Both mocks are called only through
  // this callback.
  data.onSuccess();
  expect(whenAdded).toHaveBeenCalledOnce();
  expect(findNextTrip).toHaveBeenCalledOnce();
});
