import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, filter } from 'rxjs';
import type { LevelBenefits, LoyaltyLevels, SelectedChoiceBenefitInfo } from '../model/select-benefits';
import { StoreService } from '../state/store-service';

const cell = <T>() => new BehaviorSubject<T | null>(null);
const present = <T>(subject: BehaviorSubject<T | null>) => subject.pipe(filter(StoreService.nullUndefinedFilter<T>));

/** The member's data for the loyalty screens. Its streams wait for a value, and after a sign-out for the next member's. */
@Injectable({ providedIn: 'root' })
export class LoyaltyStoreService {
  private readonly store = inject(StoreService);

  // These are the store's own cells, so that level, earned points and benefits are kept only once.
  readonly loyaltyTierSubject = this.store.loyaltyTierSubject;
  readonly loyaltyTier$ = present(this.loyaltyTierSubject);
  readonly loyaltyLevelsSubject = cell<LoyaltyLevels>();
  readonly loyaltyLevels$ = present(this.loyaltyLevelsSubject);
  readonly loyaltyEarnSubject = this.store.loyaltyEarnSubject;
  readonly loyaltyEarn$ = present(this.loyaltyEarnSubject);
  readonly selectBenefitsSubject = this.store.selectBenefitsSubject;
  readonly selectBenefits$ = present(this.selectBenefitsSubject);
  /** By level id. */
  readonly benefitsPerLevelSubject = cell<ReadonlyMap<number, LevelBenefits>>();
  readonly benefitsPerLevel$ = present(this.benefitsPerLevelSubject);
  readonly selectedChoiceBenefitInfoSubject = cell<SelectedChoiceBenefitInfo[]>();
  readonly selectedChoiceBenefitInfo$ = present(this.selectedChoiceBenefitInfoSubject);

  clear() {
    this.loyaltyTierSubject.next(null);
    this.loyaltyLevelsSubject.next(null);
    this.loyaltyEarnSubject.next(null);
    this.selectBenefitsSubject.next(null);
    this.benefitsPerLevelSubject.next(null);
    this.selectedChoiceBenefitInfoSubject.next(null);
  }
}
