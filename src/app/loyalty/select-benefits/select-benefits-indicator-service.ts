import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, filter, map, merge } from 'rxjs';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { StoreService } from '../../core/state/store-service';
import { SelectBenefitsService } from './select-benefits-service';

/** Tells tabs and menus whether the member has benefits to choose. */
@Injectable({ providedIn: 'root' })
export class SelectBenefitsIndicatorService {
  private readonly selectBenefits = inject(SelectBenefitsService);
  private readonly authenticated$ = inject(StoreService).authenticated$.pipe(map(Boolean), distinctUntilChanged());
  private isSubscribed = false;

  readonly hasUnselectedBenefits = toSignal(
    merge(
      inject(LoyaltyStoreService).selectBenefits$.pipe(map(({ selectionsAvailable }) => selectionsAvailable > 0)),
      // The next member's choices are still to be read.
      this.authenticated$.pipe(
        filter((authenticated) => !authenticated),
        map(() => false),
      ),
    ),
    { initialValue: false },
  );

  /** From the first call on, every sign-in loads the member's choices. */
  ensureLoaded() {
    if (this.isSubscribed) return;
    this.isSubscribed = true;
    this.authenticated$.pipe(filter(Boolean)).subscribe(() => this.selectBenefits.loadSelectBenefitData());
  }
}
