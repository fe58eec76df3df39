import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BuddyRow } from './buddy-row';
import { getActiveAddOnPromos } from './promo-lines';
import { PromoRow } from './promo-row';
import type { TripTotalData } from './trip-total-data';

/** All discounts, shown while the card that explains them is closed. */
@Component({
  selector: 'shared-trip-total-discount-summary',
  imports: [BuddyRow, PromoRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (data().buddyDiscount; as buddy) {
      <app-buddy-row suffix=" Applied" [discount]="buddy" />
    }
    @for (promo of promos(); track $index) {
      <app-promo-row [label]="promo.promoLabel + ' Applied'" [amount]="promo.discountAmount" />
    }
  `,
})
export class TripTotalDiscountSummary {
  readonly data = input.required<TripTotalData>();

  protected readonly promos = computed(() => {
    const { flightPromo, bundlePromo, genericPromo, addOnPromos } = this.data();
    return [flightPromo, bundlePromo, genericPromo, ...getActiveAddOnPromos(addOnPromos)].filter((promo) => !!promo);
  });
}
