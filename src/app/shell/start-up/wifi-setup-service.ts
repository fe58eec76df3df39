import { inject, Injectable, Injector } from '@angular/core';
import { catchError, EMPTY, filter, from, switchMap } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { OnboardNetworkService } from '../../onboard/portal/onboard-network-service';
import { lazily } from '../../platform/loading/lazily';

/** On board, reads beforehand what the wifi page will ask of a member's trips, whenever somebody becomes known. */
@Injectable({ providedIn: 'root' })
export class WifiSetupService {
  private readonly store = inject(StoreService);
  private readonly portal = inject(OnboardNetworkService);
  private readonly injector = inject(Injector);

  initService() {
    this.store.user$
      .pipe(
        switchMap(() => this.portal.getOnboardProgressInfo()),
        // Whoever is on the ground is spared the script.
        filter((flight) => !!flight),
        // The wifi page brings it too.
        switchMap(() => from(lazily(() => import('../../onboard/access/wifi-service'))).pipe(catchError(() => EMPTY))),
      )
      .subscribe(({ WifiService }) => this.injector.get(WifiService).startAsyncTasks());
  }
}
