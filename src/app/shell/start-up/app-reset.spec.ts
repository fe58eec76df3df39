import { TestBed } from '@angular/core/testing';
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
])('ends the trip when the session ends, and drops the booking everywhere if there is one: %s', (_, booking, times) => {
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
  store.tripEnd$.subscribe(over);
  TestBed.inject(AppReset).resetApp(false);
  expect([dropped, over].map(({ mock }) => mock.calls.length)).toEqual([times, 1]);
  expect(store.bookingSubject.value).toBeNull();
});
