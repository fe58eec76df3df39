/*
 * Runs followAircraft on fake timers, with a network the test switches and a portal that answers
 * at once.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, defer, of, tap } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { OnboardNetworkService } from '../onboard/portal/onboard-network-service';
import { WifiStore } from '../onboard/portal/wifi-store';
import { NetworkService } from '../platform/network/network-service';
import { followAircraft } from './follow-aircraft';

it('looks for an aircraft once the phone’s network has settled, and forgets it when the network is gone', async () => {
  vi.useFakeTimers();
  const network$ = new BehaviorSubject({ connected: true });
  const flight = { flightId: 'one' } as never;
  // The flight has to reach the store as a side effect: followAircraft ignores the portal's own
  // value and reports only what the store holds.
  const read = vi.fn(() => of(flight).pipe(tap(() => TestBed.inject(WifiStore).onboardFlightInfoSubject.next(flight))));
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      { provide: NetworkService, useValue: { networkConnection$: network$ } },
      { provide: OnboardNetworkService, useValue: { getOnboardProgressInfo: () => defer(read) } },
    ],
  });
  const seen: boolean[] = [];
  TestBed.runInInjectionContext(followAircraft).subscribe((isOnBoard) => seen.push(isOnBoard));
  // Three states, counting the initial one, fall within one second. The debounce passes only the
  // last, hence a single read.
  network$.next({ connected: false });
  network$.next({ connected: true });
  await vi.advanceTimersByTimeAsync(1000);
  expect(read).toHaveBeenCalledOnce();
  network$.next({ connected: false });
  await vi.advanceTimersByTimeAsync(1000);
  // No flight at first, then the portal's flight, then the null stored after the disconnection.
  expect(seen).toEqual([false, true, false]);
});
