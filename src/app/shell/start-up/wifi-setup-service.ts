import { inject, Injectable, Injector } from '@angular/core';
import { catchError, EMPTY, filter, from, switchMap } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { OnboardNetworkService } from '../../onboard/portal/onboard-network-service';
import { lazily } from '../../platform/loading/lazily';

/** Prepares the wifi page on board. Reads what the page needs about a member's trips as soon as the member is known. */
@Injectable({ providedIn: 'root' })
export class WifiSetupService {
  private readonly store = inject(StoreService);
  private readonly portal = inject(OnboardNetworkService);
  private readonly injector = inject(Injector);

  initService() {
    this.store.user$
      .pipe(
        switchMap(() => this.portal.getOnboardProgressInfo()),
        // Don't load the script on the ground.
        filter((flight) => !!flight),
        // The wifi page loads it too.
        switchMap(() => from(lazily(() => import('../../onboard/access/wifi-service'))).pipe(catchError(() => EMPTY))),
      )
      .subscribe(({ WifiService }) => this.injector.get(WifiService).startAsyncTasks());
  }
}
