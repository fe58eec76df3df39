/*
 * Shows the state of one level's choice and the offers that belong to it. From the choice it
 * derives whether it is confirmed, which offers to list, how many points are missing and how the
 * card looks. A picked choice names its offer itself, but a confirmed one carries only a guest
 * benefit id, which is resolved by a request. When the choice changes, switchMap drops the answer
 * to an earlier request.
 */
import { DecimalPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, switchMap } from 'rxjs';
import { LoyaltyStoreService } from '../../../core/account/loyalty-store-service';
import type { ChoiceBenefit } from '../../../core/model/select-benefits';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { TrackClick } from '../../../ui/track-click/track-click';
import { EditOutlineBlue } from '../../icons/edit-outline-blue';
import { LockClosed } from '../../icons/lock-closed';
import { LoyaltyBenefitsService } from '../../loyalty-benefits-service';
import { isConfirmed } from '../benefit-states';
import { SelectBenefitsService } from '../select-benefits-service';
import { formatExpirationDate } from '../selected-benefit';
import { BenefitInfo } from './benefit-info';

/** A member's choice for a level. It may be open, picked, confirmed, or locked until the member reaches the level. */
@Component({
  selector: 'shared-level-selection-card',
  imports: [BenefitInfo, ButtonsSecondary, DecimalPipe, EditOutlineBlue, LockClosed, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-4 rounded-card p-4', '[class]': 'look()' },
  templateUrl: './level-selection-card.html',
})
export class LevelSelectionCard {
  private readonly selectBenefits = inject(SelectBenefitsService);
  private readonly benefits = inject(LoyaltyBenefitsService);

  readonly disabled = input(false, { transform: booleanAttribute });
  readonly choiceBenefit = input.required<ChoiceBenefit>();

  readonly chosenBenefit = output<ChoiceBenefit>();

  protected readonly confirmed = computed(() => isConfirmed(this.choiceBenefit()));
  /** The id of the offer behind a confirmed choice. Only the benefits service knows it. */
  private readonly guestBenefitUUID = toSignal(
    toObservable(this.choiceBenefit).pipe(
      map(({ guestBenefitIds }) => guestBenefitIds?.[0]),
      switchMap((id) =>
        id === undefined
          ? of(null)
          : this.benefits.getGuestBenefit(id).pipe(
              map(({ guestBenefit }) => guestBenefit?.BenefitUUID),
              catchError(() => of(null)),
            ),
      ),
    ),
  );
  protected readonly offers = computed(() => {
    // Offers are stored under an id one above the choice's level, so level 2 reads the offers of
    // id 3.
    const all = this.selectBenefits.getLevelBenefits(this.choiceBenefit().level + 1)?.choiceBenefits ?? [];
    // The member's pick comes first, so the looked-up id matters only for a confirmed choice
    // without one. It is undefined while the request runs and null if it failed.
    const chosen = this.choiceBenefit().selectedUuid ?? (this.confirmed() ? this.guestBenefitUUID() : null);
    // Without a known choice, the level's full offer list is shown, also while a confirmed choice
    // is being looked up. A uuid that matches no offer gives an empty list.
    return chosen ? all.filter(({ uuid }) => uuid === chosen) : all;
  });

  /**
   * With requireSync, the stream must emit as soon as it is subscribed to; otherwise creating the
   * card throws.
   */
  private readonly earn = toSignal(inject(LoyaltyStoreService).loyaltyEarnSubject, { requireSync: true });
  /** The points still needed for the level, or null if the points or the level aren't known. */
  protected readonly thresholdDifference = computed(() => {
    // Missing points become -1 to tell them apart from a real balance of 0.
    const points = this.earn()?.qualifyingPoints ?? -1;
    const level = this.selectBenefits.allLevels().levels.find(({ levelId }) => levelId === this.choiceBenefit().level + 1);
    // A member who has passed the threshold gets 0, not a negative number: a threshold of 10,000
    // with 12,000 points gives 0.
    return points < 0 || !level ? null : Math.max(0, level.threshold - points);
  });
  protected readonly lastDay = computed(() => formatExpirationDate(this.choiceBenefit().levelYear));
  protected readonly look = computed(() => {
    // Checked first, so a disabled card is grey even if its choice is confirmed.
    if (this.disabled()) return 'bg-gray-100';
    return this.confirmed() ? 'border border-line bg-white' : 'bg-white shadow-card';
  });
}
