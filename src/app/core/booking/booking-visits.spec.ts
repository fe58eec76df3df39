import { TestBed } from '@angular/core/testing';
import { firstValueFrom, map, of, throwError, timer } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { StoreService } from '../state/store-service';
import { BookingDataService } from './booking-data-service';
import { BookingVisits } from './booking-visits';

const FAMILY = { recordLocator: 'FAMILY', lastName: 'Sato' };
const MOVED = { recordLocator: 'MOVEDX', lastName: 'Sato' };

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  const inSession = async () =>
    (await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState())).data?.booking?.recordLocator;
  return { airline, inSession, store: TestBed.inject(StoreService), visits: TestBed.inject(BookingVisits) };
}

it('releases the booking however the work ends, unless a flow keeps it', async () => {
  const { airline, inSession, store, visits } = await start();
  const failing = firstValueFrom(visits.during(FAMILY, () => throwError(() => new Error('refused'))));
  await expect(failing).rejects.toThrow('refused');
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  expect(store.snapshot().booking).toBeNull();
  await firstValueFrom(
    visits.during(FAMILY, (_, keep) => {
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
  await firstValueFrom(visits.during(MOVED, () => of(null), { takesOver: true }));
  expect(await airline.calls('bookingRetrieve')).toHaveLength(asked.length + 1);
});

it('runs visits one after another, and starts none while a commit is under way', async () => {
  const { store, visits } = await start();
  const seen: unknown[] = [];
  const visit = (request: typeof FAMILY) =>
    firstValueFrom(visits.during(request, () => timer(30).pipe(map(() => seen.push(store.snapshot().booking?.recordLocator)))));
  store.commitUnderWay.next(true);
  const both = Promise.all([visit(FAMILY), visit(MOVED)]);
  await firstValueFrom(timer(50));
  expect(store.snapshot().booking).toBeNull();
  store.commitUnderWay.next(false);
  await both;
  expect(seen).toEqual(['FAMILY', 'MOVEDX']);
});
