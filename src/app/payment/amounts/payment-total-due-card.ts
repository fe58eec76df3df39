import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { guestCountText } from '../../core/model/booking/guest-count-text';
import { addAmounts } from '../../core/model/money/amounts';
import { inDollars, wholePoints } from '../../core/model/money/whole-prices';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { PaymentService } from '../purchase/payment-service';
import { FigureBefore } from '../trip-total/figure-before';
import { PriceRow } from '../trip-total/price-row';

/**
 * The final amount that the traveller pays, for the page's bar, with the pay button inside. If a change gives money or points back, it
 * shows how much, and how.
 */
@Component({
  selector: 'booking-mobile-payment-total-due-card',
  imports: [CurrencyPipe, FigureBefore, PriceRow, TotalBar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-total-bar
      [label]="isAllBack() ? backLabel() : 'Total Due'"
      [guests]="guests()"
      [dollars]="shown().dollars"
      [points]="shown().points"
      [note]="note()"
    >
      <ng-content select="[notice]" ngProjectAs="[totalBarTop]" />
      @if (before(); as before) {
        <app-figure-before totalBarHint>{{ before | currency }}</app-figure-before>
      }
      @for (each of ways(); track $index) {
        <app-price-row ngProjectAs="[totalBarTop]">
          {{ each.description }} <ng-container ngProjectAs="[amount]">{{ each.amount }}</ng-container>
        </app-price-row>
      }
      @if (payment.creditHelp(); as text) {
        <p totalBarTop class="mb-1 text-[0.8125rem] leading-4.5 text-muted">{{ text }}</p>
      }
      <ng-content />
    </app-total-bar>
  `,
})
export class PaymentTotalDueCard {
  protected readonly payment = inject(PaymentService);
  private readonly promo = inject(PromoCodeService);
  private readonly appliedCode = toSignal(this.promo.userAppliedPromoCode$, { requireSync: true });

  /** Dollars and points can't make up for each other, so one may be due while the other comes back. */
  private readonly balance = computed(() => ({
    dollars: this.payment.totalAmount(),
    // Fares that are priced in points are paid with them, whatever the traveller chooses for the rest.
    points: amountsDue(this.payment.booking(), this.payment.committedBooking()).points,
  }));
  private readonly back = computed(() => ({
    dollars: Math.max(-this.balance().dollars, 0),
    points: Math.max(-this.balance().points, 0),
  }));
  private readonly isAnythingBack = computed(() => this.back().dollars > 0 || this.back().points > 0);
  protected readonly isAllBack = computed(() => this.isAnythingBack() && this.balance().dollars <= 0 && this.balance().points <= 0);
  protected readonly backLabel = computed(() => {
    const isRefund = this.payment.receivingRefund() || !!this.payment.pointsRefundAmount() || !!this.back().points;
    if (this.payment.receivingCredit()) return isRefund ? 'Credit and Refund Total' : 'Credit Total';
    // The airline didn't say how the money comes back.
    return isRefund ? 'Refund Total' : 'You Get Back';
  });
  protected readonly shown = computed(() =>
    this.isAllBack() ? this.back() : { dollars: this.payment.totalDue(), points: Math.max(this.balance().points, 0) },
  );
  /** A promotion that doesn't lower the fare is shown beside the total. */
  protected readonly before = computed(() => {
    const discount = this.promo.totalDiscountAmount();
    const isOnTotal = this.payment.isNewBooking() && discount > 0 && !this.promo.baseFareDiscountAmount() && !!this.appliedCode();
    return isOnTotal ? addAmounts(this.payment.totalDue(), discount, this.payment.buddyDiscount()?.discounts.fare ?? 0) : 0;
  });
  /** If everything comes back in one way, its line would only repeat the total, so its name stands below that instead. */
  private readonly onlyWay = computed(() => {
    const [way, ...others] = this.payment.refundsAndCredits();
    return this.isAllBack() && !others.length ? way : undefined;
  });
  protected readonly ways = computed(() => (this.onlyWay() ? [] : this.payment.refundsAndCredits()));
  protected readonly note = computed(() => {
    const { dollars, points } = this.back();
    if (this.onlyWay()) return this.onlyWay()!.description;
    if (!this.isAnythingBack() || this.isAllBack()) return '';
    return `${this.backLabel()}: ${points ? `${wholePoints(points)} pts` : inDollars(dollars)}`;
  });
  protected readonly guests = computed(() => guestCountText(this.payment.passengerCount(), this.payment.infantCount()));
}
