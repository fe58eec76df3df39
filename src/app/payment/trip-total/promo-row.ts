import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TagIcon } from '../../ui/icons/tag-icon';
import { PriceRow } from './price-row';

/** The discount from a promotion. */
@Component({
  selector: 'app-promo-row',
  imports: [CurrencyPipe, PriceRow, TagIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-price-row>
      <shared-tag-icon class="size-4 text-success" />{{ label() }}
      <span class="text-success" amount>-{{ amount() | currency }}</span>
    </app-price-row>
  `,
})
export class PromoRow {
  readonly label = input.required<string>();
  readonly amount = input.required<number>();
}
