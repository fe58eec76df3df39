import { CdkObserveContent } from '@angular/cdk/observers';
import { afterNextRender, ChangeDetectionStrategy, Component, effect, inject, Injector, input, signal } from '@angular/core';
import { InformationCircle } from '../../ui/icons/information-circle';
import { UpliftOfferState } from './uplift-provider';
import { UpliftService } from './uplift-service';

/** The monthly price of the trip. The provider's script fills in the amount, and finds its places by their attributes. */
@Component({
  selector: 'shared-uplift-from-pricing',
  imports: [CdkObserveContent, InformationCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[hidden]': '!uplift.showFromPricing()' },
  template: `
    <span
      class="up-pay-monthly-selector-from-pricing"
      [class.invisible]="!hasAmount()"
      data-up-price-type="total"
      data-up-price-model="total"
      data-up-taxes-included="true"
      [attr.data-up-price-value]="uplift.orderAmount()"
    >
      {{ leadingText() }} $<span #amount data-up-from-currency-unit-major (cdkObserveContent)="hasAmount.set(!!amount.textContent)"></span
      >/mo
      <span data-up-tooltip class="inline-block size-4 align-[-3px] text-primary"><shared-information-circle /></span>
      <span data-up-promo="zero-percent" class="block" style="display: none">Interest-free payments also available</span>
    </span>
  `,
})
export class UpliftFromPricing {
  readonly leadingText = input('');

  protected readonly uplift = inject(UpliftService);
  /** False until the provider has filled in the amount. */
  protected readonly hasAmount = signal(false);

  constructor() {
    const injector = inject(Injector);
    // The provider fills in the tags that are on the page when it makes its offer. A tag that only appears because of the offer has to ask
    // again.
    const fill = () => this.uplift.currentStatus() === UpliftOfferState.OFFER_AVAILABLE && this.uplift.refresh();
    effect(() => this.uplift.showFromPricing() && afterNextRender(fill, { injector }));
  }
}
