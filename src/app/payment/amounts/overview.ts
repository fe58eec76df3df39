import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { subtractAmounts } from '../../core/model/money/amounts';
import { AppPrice } from '../../widgets/price/app-price';
import { PRICE_COLORS } from '../../widgets/price/price-text';
import { PaymentService } from '../purchase/payment-service';
import { PointsPipe } from '../trip-total/points-pipe';
import { PriceRow } from '../trip-total/price-row';
import type { GivenBackRow } from './given-back';
import { amountsGivenBack, GivenBack } from './given-back';

/**
 * The end of a summary: the amount due, or the refunds and credits. For a cancelled fare without flexibility, it shows how the credit is
 * calculated.
 */
@Component({
  selector: 'app-overview',
  imports: [AppPrice, CurrencyPipe, GivenBack, PointsPipe, PriceRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './overview.html',
})
export class Overview {
  protected readonly payment = inject(PaymentService);

  readonly headerText = input<string>();
  readonly amount = input(0);
  /** Replaces the number of guests. */
  readonly overviewSubtext = input<string | null>();
  readonly color = input<string | null>();
  /** Says first of all what the traveller gets back. */
  readonly isCancellation = input(false, { transform: booleanAttribute });
  readonly isCancelNoFlexFlow = input(false, { transform: booleanAttribute });
  /** What comes back for a cancelled rental car that isn't among the add-ons. */
  readonly carCredit = input(0);

  protected readonly subtext = computed(() => {
    const guests = this.payment.booking()?.passengers.length ?? 0;
    return this.overviewSubtext() ?? `${guests} GUEST${guests === 1 ? '' : 'S'}`;
  });
  protected readonly refundColor = computed(() => PRICE_COLORS[this.color() ?? '']);
  protected readonly negated = (amount: number) => subtractAmounts(0, amount);
  protected readonly refundLines = computed(() => {
    const { receivingCredit, creditAmount, receivingRefund, refundAmount, pointsRefundAmount } = this.payment;
    return [
      { isThere: receivingCredit(), amount: creditAmount(), unit: 'credit', isInPoints: false },
      { isThere: receivingRefund(), amount: refundAmount(), unit: 'refund', isInPoints: false },
      { isThere: !!pointsRefundAmount(), amount: pointsRefundAmount(), unit: 'TavroPoints', isInPoints: true },
    ].filter(({ isThere }) => isThere);
  });
  protected readonly givenBack = computed(() => {
    if (!this.isCancellation()) return [];
    return amountsGivenBack(this.payment).map((row): GivenBackRow => {
      const texts = { credit: this.payment.creditHelp() || row.account, refund: 'Original form of payment', points: row.account };
      return { ...row, text: texts[row.kind] ?? '' };
    });
  });
}
