import { ChangeDetectionStrategy, Component, effect, inject, input } from '@angular/core';
import { PaymentType } from '../../core/model/payment/payment-type';
import { followWithOffer } from './monthly-offer';
import { UpliftService } from './uplift-service';

/** The place where the pay-monthly provider draws its steps. While this is on the page, the offer follows the amount due. */
@Component({
  selector: 'app-pay-monthly',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `<div id="up-pay-monthly-container"></div>`,
})
export class PayMonthly {
  /** The current payment method. */
  readonly method = input.required<PaymentType>();

  private readonly uplift = inject(UpliftService);
  private isSelected = false;

  constructor() {
    followWithOffer();
    effect(() => this.select(this.method()));
  }

  private select(method: PaymentType) {
    const isSelected = method === PaymentType.Uplift;
    if (isSelected === this.isSelected) return;
    this.isSelected = isSelected;
    if (isSelected) this.uplift.select();
    else this.uplift.deselect(method);
  }
}
