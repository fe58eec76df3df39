import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { PaymentService } from '../purchase/payment-service';
import { PriceRow } from '../trip-total/price-row';

/** The final amount that the traveller pays. If a change leads to a refund, shows how much the traveller gets back, and how. */
@Component({
  selector: 'booking-mobile-payment-total-due-card',
  imports: [CurrencyPipe, PriceRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <div class="flex items-baseline justify-between gap-3 font-heading font-semibold text-ink-navy">
      <h2 class="text-base leading-6">{{ label() }}</h2>
      <p class="text-2xl leading-7 tabular-nums">{{ amount() | currency }}</p>
    </div>
    @for (each of payment.refundsAndCredits(); track $index) {
      <app-price-row [class.mt-1]="$first">
        {{ each.description }} <ng-container ngProjectAs="[amount]">{{ each.amount }}</ng-container>
      </app-price-row>
    }
  `,
})
export class PaymentTotalDueCard {
  protected readonly payment = inject(PaymentService);

  protected readonly label = computed(() => {
    if (this.payment.totalAmount() >= 0) return 'Total Due';
    if (!this.payment.receivingCredit()) return 'Refund Total';
    return this.payment.receivingRefund() ? 'Credit and Refund Total' : 'Credit Total';
  });
  /** The total due never falls below 0, but the price of a change does when the traveller gets money back. */
  protected readonly amount = computed(() => (this.payment.totalAmount() < 0 ? -this.payment.totalAmount() : this.payment.totalDue()));
}
