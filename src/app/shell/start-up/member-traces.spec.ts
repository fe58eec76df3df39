import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { PendingCommit } from '../../core/booking/pending-commit';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey, StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { TripCopies } from '../../trips/trip/trip-copies';
import { MemberTraces } from './member-traces';

/** Starts the app, or a tab of it, with whatever is still on the device. */
function start() {
  TestBed.resetTestingModule().configureTestingModule({ providers: [new TestAirline().providers, provideRouter([])] });
  TestBed.inject(MemberTraces).follow();
  return { store: TestBed.inject(StoreService), storage: TestBed.inject(StorageService) };
}

const settled = () => new Promise((resolve) => setTimeout(resolve, 20));
const SEARCHES = [StorageKey.PastSearches, StorageKey.AvailabilityRequest] as const;
const forms = () => sessionStorage.getItem('passengerForms');

it.each<[string, 'refused' | 'log-out' | 'none', string, boolean]>([
  ['keeps the searches and the car of the trip in hand for the same member after a refused login', 'refused', 'maya', true],
  ['removes them when somebody else signs in after a refused login', 'refused', 'noah', false],
  ['removes them when somebody else signs in after the login ended while the app was closed', 'none', 'noah', false],
  ['removes them when the member logs out', 'log-out', 'maya', false],
])('%s', async (_, end, next, isKept) => {
  const first = start();
  first.store.customerNumberSubject.next('maya');
  for (const key of SEARCHES) await firstValueFrom(first.storage.setItem(key, 'BOS DEN'));
  sessionStorage.setItem(AppStorageKey.TcOrderTrip, '{}');
  await settled();
  if (end !== 'none') first.store.onLogOutSubject.next(end === 'refused' ? end : undefined);
  await settled();

  const { store, storage } = start();
  store.customerNumberSubject.next(next);
  await settled();
  const left = await Promise.all(SEARCHES.map((key) => firstValueFrom(storage.getItem(key))));
  expect([...left, sessionStorage.getItem(AppStorageKey.TcOrderTrip)]).toEqual(isKept ? ['BOS DEN', 'BOS DEN', '{}'] : [null, null, null]);
});

it('clears what a tab still has of another member, but not the forms of a guest who signs in', async () => {
  const first = start();
  sessionStorage.setItem('passengerForms', '[{}]');
  first.store.customerNumberSubject.next('maya');
  await settled();
  expect(forms()).toBe('[{}]');
  sessionStorage.setItem(StorageKey.CheckInTrip, '{}');

  const forget = vi.spyOn(TestBed.inject(TripCopies), 'forgetAll');
  first.store.customerNumberSubject.next('noah');
  await settled();
  expect([forms(), sessionStorage.getItem(StorageKey.CheckInTrip), forget.mock.calls.length]).toEqual([null, null, 1]);
});

it('keeps what somebody did without a login after the last member’s login had ended by itself', async () => {
  const first = start();
  first.store.customerNumberSubject.next('maya');
  await settled();
  first.store.customerNumberSubject.next(null);
  first.store.onLogOutSubject.next('refused');
  const done = { lastNames: '{"AHEADX":"Sato"}', tripBeingChosen: '{"url":"/"}', passengerForms: '[{}]' };
  for (const [key, text] of Object.entries(done)) sessionStorage.setItem(key, text);
  TestBed.inject(PendingCommit).keep(`commit:0:${Date.now()}`, {}, { kind: 'payment', lastName: 'Sato' });

  const { store } = start();
  store.customerNumberSubject.next('grace');
  await settled();
  expect(sessionStorage).toMatchObject(done);
  const pending = TestBed.inject(PendingCommit);
  expect(pending.last).toMatchObject({ lastName: 'Sato' });
  expect(pending.isOwn(pending.last!)).toBe(true);

  store.customerNumberSubject.next('noah');
  await settled();
  expect(Object.keys(sessionStorage)).not.toContain('lastNames');
});

it('removes the confirmation of a member who logged out in another tab while paying when somebody else signs in', async () => {
  const { store } = start();
  store.customerNumberSubject.next('maya');
  await settled();
  TestBed.inject(PendingCommit).keep(`commit:0:${Date.now()}`, {}, { kind: 'payment', lastName: 'Kline' });
  store.bookingCommittedSubject.next(true);
  store.customerNumberSubject.next(null);
  store.onLogOutSubject.next();
  await settled();
  const committed = TestBed.inject(CommittedBooking);
  committed.keep('K7QM2X', null, 'Kline');
  expect(committed.trip?.recordLocator).toBe('K7QM2X');
  store.customerNumberSubject.next('noah');
  expect(committed.trip).toBeNull();
  await settled();
  expect(JSON.stringify(sessionStorage)).not.toContain('K7QM2X');
});
