import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { guestCountText } from '../../core/model/booking/guest-count-text';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { PaymentService } from '../purchase/payment-service';
import { PriceRow } from '../trip-total/price-row';

/**
 * The final amount that the traveller pays, for the page's bar, with the pay button inside. If a change leads to a refund, it shows how much
 * the traveller gets back, and how.
 */
@Component({
  selector: 'booking-mobile-payment-total-due-card',
  imports: [CurrencyPipe, PriceRow, TotalBar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-total-bar
      [label]="label()"
      [guests]="guests()"
      [dollars]="givesBackMoneyForPoints() ? 0 : amount()"
      [points]="points()"
      [note]="givesBackMoneyForPoints() ? moneyBackLabel() + ': ' + (amount() | currency) : ''"
      [isDifference]="!payment.isNewBooking()"
    >
      <ng-content select="[notice]" ngProjectAs="[totalBarTop]" />
      @for (each of payment.refundsAndCredits(); track $index) {
        <app-price-row ngProjectAs="[totalBarTop]">
          {{ each.description }} <ng-container ngProjectAs="[amount]">{{ each.amount }}</ng-container>
        </app-price-row>
      }
      <ng-content />
    </app-total-bar>
  `,
})
export class PaymentTotalDueCard {
  protected readonly payment = inject(PaymentService);

  protected readonly label = computed(() => {
    if (this.payment.totalAmount() >= 0 || this.givesBackMoneyForPoints()) return 'Total Due';
    return this.moneyBackLabel();
  });
  protected readonly moneyBackLabel = computed(() => {
    if (!this.payment.receivingCredit()) return 'Refund Total';
    return this.payment.receivingRefund() ? 'Credit and Refund Total' : 'Credit Total';
  });
  /** The total due never falls below 0, but the price of a change does when the traveller gets money back. */
  protected readonly amount = computed(() => (this.payment.totalAmount() < 0 ? -this.payment.totalAmount() : this.payment.totalDue()));
  /** Fares that are priced in points are paid with them, whatever the traveller chooses for the rest. */
  protected readonly points = computed(() => Math.max(amountsDue(this.payment.booking(), this.payment.committedBooking()).points, 0));
  /** The change costs points, but the traveller gets money back. */
  protected readonly givesBackMoneyForPoints = computed(() => this.points() > 0 && this.payment.totalAmount() < 0);
  protected readonly guests = computed(() =>
    this.payment.isNewBooking() ? guestCountText(this.payment.passengerCount(), this.payment.infantCount()) : '',
  );
}
