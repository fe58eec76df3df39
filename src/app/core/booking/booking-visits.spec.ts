/*
 * Runs `BookingVisits` against a simulated airline and compares three views of a visit: the
 * requests the airline received, the booking in the session and the booking in the store. Each
 * test signs in afresh through `start`, so its request counts begin with its own visits. A visit's
 * result can reach the caller before its release has finished, so the tests either poll for the
 * reset or queue another visit, which can't begin earlier.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, map, of, throwError, timeout, timer } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { signIn } from '../../../testing/sign-in';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StoreService } from '../state/store-service';
import { BookingDataService } from './booking-data-service';
import type { VisitOptions } from './booking-visits';
import { BookingVisits } from './booking-visits';

const FAMILY = { recordLocator: 'FAMILY', lastName: 'Sato' };
const MOVED = { recordLocator: 'MOVEDX', lastName: 'Sato' };

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  // Reads the booking through the session rather than from the store, because the two can differ.
  const inSession = async () =>
    (await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState())).data?.booking?.recordLocator;
  return { airline, inSession, store: TestBed.inject(StoreService), visits: TestBed.inject(BookingVisits) };
}

it('releases the booking however the work ends, unless a flow keeps it', async () => {
  const { airline, inSession, store, visits } = await start();
  const failing = firstValueFrom(visits.during(FAMILY, () => throwError(() => new Error('refused'))));
  await expect(failing).rejects.toThrow('refused');
  // The failure arrives first, since `finalize` starts the release without making the caller wait
  // for it.
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  expect(store.snapshot().booking).toBeNull();
  await firstValueFrom(
    visits.during(FAMILY, (_, keep) => {
      // After this call `finalize` finds nothing to release, so FAMILY stays in the session for
      // the steps below.
      keep();
      return of(null);
    }),
  );
  expect(await inSession()).toBe('FAMILY');

  // A booking that a flow has just kept isn't read again, but is still released afterwards.
  const asked = await airline.calls('bookingRetrieve');
  await firstValueFrom(visits.during(FAMILY, () => of(null), { takesOver: true }));
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(2));
  expect(await airline.calls('bookingRetrieve')).toHaveLength(asked.length);
  // `takesOver` only helps if the store holds the requested booking. Here it doesn't, so exactly
  // one retrieval is added.
  await firstValueFrom(visits.during(MOVED, () => of(null), { takesOver: true }));
  expect(await airline.calls('bookingRetrieve')).toHaveLength(asked.length + 1);
});

it('forgets what an earlier change has begun for the rental car, unless the visit continues with that change', async () => {
  const { visits } = await start();
  const keys = [AppStorageKey.TcCancelData, AppStorageKey.TcOrderTrip] as const;
  const left = async (options?: VisitOptions) => {
    keys.forEach((key) => writeSession(key, { recordLocator: 'FAMILY' }));
    // Each visit keeps its booking. The second call depends on that: it finds FAMILY still in
    // hand, takes it over and so never reaches the step that clears the storage.
    await firstValueFrom(visits.during(FAMILY, (_, keep) => of(keep()), options));
    return keys.filter((key) => readSession(key));
  };
  expect(await left()).toEqual([]);
  expect(await left({ takesOver: true })).toEqual(keys);
});

it('runs visits one after another, and starts none while a commit is under way', async () => {
  const { store, visits } = await start();
  const seen: unknown[] = [];
  // The work reads the store only after 30 ms. If the visits overlapped, the second booking could
  // replace the first before that, and FAMILY would be missing from the list.
  const visit = (request: typeof FAMILY) =>
    firstValueFrom(visits.during(request, () => timer(30).pipe(map(() => seen.push(store.snapshot().booking?.recordLocator)))));
  store.commitUnderWay.next(true);
  const both = Promise.all([visit(FAMILY), visit(MOVED)]);
  // Longer than the 30 ms of work, so that a visit that ignored the commit would have shown
  // itself.
  await firstValueFrom(timer(50));
  expect(store.snapshot().booking).toBeNull();
  store.commitUnderWay.next(false);
  await both;
  expect(seen).toEqual(['FAMILY', 'MOVEDX']);
});

it('skips a question of the app’s own if a flow has taken a trip before its turn comes', async () => {
  const { inSession, visits } = await start();
  const seats = firstValueFrom(
    visits.during(FAMILY, (_, keep) => {
      keep();
      return timer(30);
    }),
  );
  const ask = vi.fn(() => of('answer'));
  // The visit completes without a value, which would make `firstValueFrom` reject if it had no
  // default.
  const question = firstValueFrom(visits.during(FAMILY, ask, { givesWay: true }), { defaultValue: 'given way' });
  await seats;
  expect(await question).toBe('given way');
  expect(ask).not.toHaveBeenCalled();
  expect(await inSession()).toBe('FAMILY');
});

it('lets the traveller overtake a question of the app’s own that is stuck, and keeps that request away from their trip', async () => {
  const { airline, inSession, visits } = await start();
  await airline.trouble({ operation: 'bookingRetrieve', slow: 60_000 });
  const fetched = vi.spyOn(globalThis, 'fetch');
  const question = firstValueFrom(
    visits.during(FAMILY, () => of('answer'), { givesWay: true }),
    { defaultValue: 'given way' },
  );
  // The retrieval must have left before the next visit begins, otherwise there would be no stuck
  // request to overtake. The spy still passes requests on.
  await vi.waitFor(() => expect(fetched).toHaveBeenCalledWith(expect.stringContaining('bookingRetrieve'), expect.anything()));
  fetched.mockRestore();
  await firstValueFrom(timer(100));
  // The limit covers the 1500 ms for which the question may hold up the traveller and up to 5000
  // ms for a new session, 6500 ms together.
  await firstValueFrom(visits.during(MOVED, (_, keep) => of(keep())).pipe(timeout(8000)));
  expect(await question).toBe('given way');
  // Now the stuck request arrives.
  await airline.setClock(Date.now() + 61_000);
  // One retrieval is the late one for FAMILY, the other is the traveller's own for MOVED.
  await vi.waitFor(async () => expect(await airline.calls('bookingRetrieve')).toHaveLength(2));
  expect(await inSession()).toBe('MOVEDX');
});

it.each([
  ['has sold another trip', aBooking()],
  ['is about to sell another trip', null],
])('leaves the session alone when the traveller %s meanwhile', async (_, next) => {
  const { airline, store, visits } = await start();
  await firstValueFrom(
    visits.during(FAMILY, () => {
      // Changes the booking in hand while the visit still counts as in session, so only the
      // comparison in `isStillHeld` can prevent the release.
      store.bookingSubject.next(next);
      return of(null);
    }),
  );
  // The next visit begins only after the first has ended.
  await firstValueFrom(visits.during(MOVED, (_booking, keep) => of(keep())));
  expect(await airline.calls('bookingReset')).toHaveLength(0);
});
