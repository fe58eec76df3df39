import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { getBuddyDiscountIconClass } from './buddy-discount-level';
import { InfoButton } from './info-button';
import { MyRewardsIcon } from './my-rewards-icon';
import { PriceRow } from './price-row';
import type { TripTotalBuddyDiscount } from './trip-total-data';

/** The discount for travelling with a member. */
@Component({
  selector: 'app-buddy-row',
  imports: [CurrencyPipe, InfoButton, MyRewardsIcon, PriceRow, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-price-row>
      <shared-my-rewards-icon [class]="iconClass()" />{{ discount().discountLabel }}{{ suffix() }}
      <button appInfoButton aria-label="About the buddy discount" position="top" [sharedTooltipV2]="discount().tooltipText"></button>
      <span class="text-success" amount>-{{ amount() ?? discount().discountAmount | currency }}</span>
    </app-price-row>
  `,
})
export class BuddyRow {
  readonly discount = input.required<TripTotalBuddyDiscount>();
  /** A part of the discount, shown instead of all of it. */
  readonly amount = input<number>();
  readonly suffix = input('');

  protected readonly iconClass = computed(() => getBuddyDiscountIconClass(this.discount().level));
}
