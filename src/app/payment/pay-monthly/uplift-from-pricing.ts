import { afterNextRender, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { InformationCircle } from '../../ui/icons/information-circle';
import { UpliftOfferState } from './uplift-provider';
import { UpliftService } from './uplift-service';

/** What the trip costs by the month. The provider's script writes the amount in, and knows the places by their marks. */
@Component({
  selector: 'shared-uplift-from-pricing',
  imports: [InformationCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[hidden]': '!uplift.showFromPricing()' },
  template: `
    <span
      class="up-pay-monthly-selector-from-pricing"
      data-up-price-type="total"
      data-up-price-model="total"
      data-up-taxes-included="true"
      [attr.data-up-price-value]="uplift.orderAmount()"
    >
      {{ leadingText() }} $<span data-up-from-currency-unit-major></span>/mo
      <span data-up-tooltip class="inline-block size-4 align-[-3px] text-primary"><shared-information-circle /></span>
      <span data-up-promo="zero-percent" class="block" style="display: none">Interest-free payments also available</span>
    </span>
  `,
})
export class UpliftFromPricing {
  readonly leadingText = input('');

  protected readonly uplift = inject(UpliftService);

  constructor() {
    // A tag that comes after the offer is filled with the next one.
    afterNextRender(() => {
      if (this.uplift.currentStatus() === UpliftOfferState.OFFER_AVAILABLE) this.uplift.refresh();
    });
  }
}
