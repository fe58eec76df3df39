import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { debounceTime, EMPTY, map, switchMap } from 'rxjs';
import { OnboardNetworkService } from '../onboard/portal/onboard-network-service';
import { WifiStore } from '../onboard/portal/wifi-store';
import { NetworkService } from '../platform/network/network-service';

/** A phone that changes its network reports more than once. */
const SETTLED_MILLIS = 1000;

/** Whether the phone is in the network of an aircraft. It is looked for whenever the phone connects, as long as the page that asks lives. */
export function followAircraft(): Observable<boolean> {
  const [portal, store] = [inject(OnboardNetworkService), inject(WifiStore)];
  inject(NetworkService)
    .networkConnection$.pipe(
      debounceTime(SETTLED_MILLIS),
      switchMap(({ connected }) => {
        if (connected) return portal.getOnboardProgressInfo();
        store.onboardFlightInfoSubject.next(null);
        return EMPTY;
      }),
      takeUntilDestroyed(),
    )
    .subscribe();
  return store.onboardFlightInfoNullable$.pipe(map((flight) => !!flight));
}
