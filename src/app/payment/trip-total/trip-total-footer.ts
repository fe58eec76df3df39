import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PointsPipe } from './points-pipe';
import { PriceRow } from './price-row';
import { PromoRow } from './promo-row';
import type { TripTotalData } from './trip-total-data';

/** The total of the card, unless the surrounding drawer already shows it. */
@Component({
  selector: 'shared-trip-total-footer',
  imports: [CurrencyPipe, PointsPipe, PriceRow, PromoRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (data().genericPromo; as promo) {
      <app-promo-row [label]="promo.promoLabel" [amount]="promo.discountAmount" />
    }
    @for (part of data().settled; track part.label) {
      <app-price-row>
        {{ part.label }} <span class="text-success" amount>{{ -part.amount | currency }}</span>
      </app-price-row>
    }
    @if (!mobileApp()) {
      <app-price-row class="mt-1 border-t border-line pt-2!" kind="total">
        Total Due Now <ng-container ngProjectAs="[amount]">{{ data().totalDueNow | currency }}</ng-container>
      </app-price-row>
      @if (data().useTavroPointsCurrency && data().tavroPointsApplied; as applied) {
        <p class="text-sm leading-5 text-muted">{{ applied.pointsAmount | points }} TavroPoints will be applied to this booking</p>
      }
    }
  `,
})
export class TripTotalFooter {
  readonly data = input.required<TripTotalData>();
  readonly mobileApp = input(false, { transform: booleanAttribute });
}
