/*
 * Checks that a reset which leaves the tabs alone announces the loss of a booking only if there
 * was one, and doesn't end the new trip. The calls, session, timers, tabs and login are stubs,
 * while the store, NewTrip and AppReset are real, so the counted events come from the code under
 * test.
 */
import { TestBed } from '@angular/core/testing';
import { NewTrip } from '../../core/booking/new-trip';
import { AuthService } from '../../core/identity/auth-service';
import type { Booking } from '../../core/model/booking/booking';
import { TabsService } from '../../core/navigation/tabs-service';
import { SessionService } from '../../core/session/session-service';
import { TimerService } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { AppReset } from './app-reset';
import { NetworkCalls } from './network-calls';

it.each([
  ['a booking', { journeys: [] } as unknown as Booking, 1],
  ['no booking', null, 0],
])('drops the booking everywhere when the session ends, if there is one: %s. Keeps what was entered', (_, booking, times) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: NetworkCalls, useValue: { newNavTokenNetworkCalls: vi.fn() } },
      { provide: SessionService, useValue: { clearSessionData: vi.fn() } },
      { provide: TimerService, useValue: { clearAll: vi.fn() } },
      { provide: TabsService, useValue: {} },
      { provide: AuthService, useValue: {} },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(booking);
  const [dropped, over] = [vi.fn(), vi.fn()];
  store.bookingReset$.subscribe(dropped);
  TestBed.inject(NewTrip).ended$.subscribe(over);
  TestBed.inject(AppReset).resetApp(false);
  // With a booking the counts are [1, 0], without one [0, 0]. NewTrip ends only when the tabs are
  // cleared too, and false is passed for that.
  expect([dropped, over].map(({ mock }) => mock.calls.length)).toEqual([times, 0]);
  expect(store.bookingSubject.value).toBeNull();
});
