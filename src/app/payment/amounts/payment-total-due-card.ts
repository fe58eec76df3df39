import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { PaymentService } from '../purchase/payment-service';
import { PriceRow } from '../trip-total/price-row';

/** What the traveller pays in the end; of a change that gives money back, what comes back and how. */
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

  private readonly balanceDue = computed(() => this.payment.booking()?.breakdown?.balanceDue ?? 0);
  protected readonly label = computed(() => {
    if (this.balanceDue() >= 0) return 'Total Due';
    if (!this.payment.receivingCredit()) return 'Refund Total';
    return this.payment.receivingRefund() ? 'Credit and Refund Total' : 'Credit Total';
  });
  /** What is due never falls below 0, so what comes back is read from the balance. */
  protected readonly amount = computed(() => (this.balanceDue() < 0 ? -this.balanceDue() : this.payment.totalDue()));
}
