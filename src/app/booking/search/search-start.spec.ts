import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { recordEvents } from '../../../testing/recorded-events';
import { sellTrip } from '../../../testing/sell-trip';
import { TestFlags } from '../../../testing/test-flags';
import { keepTickedCompanions, tickedCompanions } from '../../core/guests/ticked-companions';
import { LoyaltyFilter } from '../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { inCurrency } from '../../core/model/flights/availability-request';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { SearchRecord } from '../results/availability/search-record';
import { SearchStart } from './search-start';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class Page {}

const search: AvailabilityRequest = {
  origin: 'DEN',
  destination: 'LAS',
  beginDate: '2099-06-11',
  endDate: null,
  passengers: { types: [{ type: 'ADT', count: 3 }] },
};
const results = '/tabs/booking/availability/outbound';

const airline = new TestAirline();
const showNotification = vi.fn<NotificationService['showNotification']>(() => Promise.resolve({ toastId: 1 }));

async function startAt(url: string) {
  showNotification.mockClear();
  TestBed.configureTestingModule({
    providers: [
      ...airline.providers,
      recordEvents().provider,
      new TestFlags().provider,
      provideIonicAngular({ animated: false }),
      provideLocationMocks(),
      provideRouter([{ path: '**', component: Page }]),
      { provide: NotificationService, useValue: { showNotification } },
    ],
  });
  const store = TestBed.inject(StoreService);
  const { booking } = await sellTrip();
  await RouterTestingHarness.create(url);
  return { booking, store, router: TestBed.inject(Router), location: TestBed.inject(Location), start: TestBed.inject(SearchStart) };
}
const searchAnew = (start: SearchStart, request = search) => lastValueFrom(start.searchAnew(request), { defaultValue: false });

it('drops the trip and its pages when its search is changed, but keeps the chosen currency', async () => {
  const { store, router, location, start } = await startAt('/tabs/booking/seats');
  const taps = [1, 2].map(() => searchAnew(start, inCurrency(search, LoyaltyFilter.PointsOnly)));
  expect(await Promise.all(taps), 'the second begins nothing').toEqual([true, false]);
  expect(router.url).toContain(`${results}?origin=DEN&destination=LAS&beginDate=2099-06-11&`);
  expect(router.parseUrl(router.url).queryParams['passengers']).toBe('{"types":[{"type":"ADT","count":3}]}');
  expect(store.snapshot().booking).toBeNull();
  expect(await firstValueFrom(TestBed.inject(SearchRecord).kept())).toMatchObject({ filters: { loyalty: LoyaltyFilter.PointsOnly } });
  location.back();
  expect(location.path()).toBe('/tabs/home');
});

it('keeps the trip while the traveller only looks at flights, and loads the same search again', async () => {
  const { booking, store, start } = await startAt(results);
  const searched: unknown[] = [];
  TestBed.inject(ActivatedRoute).firstChild!.queryParams.subscribe(({ origin }) => searched.push(origin));
  await searchAnew(start);
  await searchAnew(start);
  expect(searched).toEqual([undefined, 'DEN', undefined, 'DEN']);
  expect(store.snapshot().booking).toBe(booking);
});

it("shows an error and stays on the page when the trip can't be dropped", async () => {
  const { booking, store, router, start } = await startAt('/tabs/booking/seats');
  await airline.trouble({ operation: 'bookingReset', status: 503 });
  expect(await searchAnew(start)).toBe(false);
  expect(showNotification).toHaveBeenCalledExactlyOnceWith("We couldn't start your search. Please try again.", { type: 'error' });
  expect([router.url, store.snapshot().booking, start.isSearching()]).toEqual(['/tabs/booking/seats', booking, false]);
});

it.each([
  ['ends the countdown of a booking that the session still has', false, [false, null]],
  ['keeps a booking that is being paid', true, [true, 'the booking']],
])('forgets what was entered for the last trip when another one begins on the search page, and %s', async (_, isPaying, expected) => {
  const { booking, store, start } = await startAt('/tabs/booking');
  const session = TestBed.inject(SessionService);
  writeSession('passengerForms', [{ firstName: 'Clara' }]);
  store.commitUnderWay.next(isPaying);
  const shown = lastValueFrom(start.search(search));
  // The form stores the companions of the next trip as soon as the search has begun.
  keepTickedCompanions([{ id: 'noah', birthdate: '1988-03-14' }]);
  expect(await shown).toBe(true);
  expect([readSession('passengerForms'), tickedCompanions()]).toMatchObject([null, [{ id: 'noah' }]]);
  expect([session.hasBookingInState, store.snapshot().booking === booking ? 'the booking' : null]).toEqual(expected);
  store.commitUnderWay.next(false);
});
