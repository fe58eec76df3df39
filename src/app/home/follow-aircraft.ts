import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { debounceTime, EMPTY, map, switchMap } from 'rxjs';
import { OnboardNetworkService } from '../onboard/portal/onboard-network-service';
import { WifiStore } from '../onboard/portal/wifi-store';
import { NetworkService } from '../platform/network/network-service';

/** A phone that changes networks reports it more than once. */
const SETTLED_MILLIS = 1000;

/** Emits whether the phone is on an aircraft's network. Looks for one each time the phone connects, until the calling page is destroyed. */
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
