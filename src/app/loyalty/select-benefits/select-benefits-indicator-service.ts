import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, filter, map, merge } from 'rxjs';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { StoreService } from '../../core/state/store-service';
import { SelectBenefitsService } from './select-benefits-service';

/** Shows tabs and menus whether the member has benefits to choose. */
@Injectable({ providedIn: 'root' })
export class SelectBenefitsIndicatorService {
  private readonly selectBenefits = inject(SelectBenefitsService);
  private readonly authenticated$ = inject(StoreService).authenticated$.pipe(map(Boolean), distinctUntilChanged());
  private isSubscribed = false;

  readonly hasUnselectedBenefits = toSignal(
    merge(
      inject(LoyaltyStoreService).selectBenefits$.pipe(map(({ selectionsAvailable }) => selectionsAvailable > 0)),
      // After a sign-out, the next member's choices aren't loaded yet.
      this.authenticated$.pipe(
        filter((authenticated) => !authenticated),
        map(() => false),
      ),
    ),
    { initialValue: false },
  );

  /** After the first call, every sign-in loads the member's choices. */
  ensureLoaded() {
    if (this.isSubscribed) return;
    this.isSubscribed = true;
    this.authenticated$.pipe(filter(Boolean)).subscribe(() => this.selectBenefits.loadSelectBenefitData());
  }
}
