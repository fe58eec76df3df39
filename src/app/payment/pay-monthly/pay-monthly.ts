import { ChangeDetectionStrategy, Component, effect, inject, input, linkedSignal, untracked } from '@angular/core';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { PaymentType } from '../../core/model/payment/payment-type';
import { PaymentService } from '../purchase/payment-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { UpliftService } from './uplift-service';

/** Where the pay-monthly provider draws its steps. Its offer follows what is due as long as this is on the page. */
@Component({
  selector: 'app-pay-monthly',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (method()) {
      <div id="up-pay-monthly-container"></div>
    }
  `,
})
export class PayMonthly {
  /** How the traveller pays at the moment. Absent where the steps are drawn in a modal: then only the offer follows. */
  readonly method = input<PaymentType>();

  private readonly uplift = inject(UpliftService);
  private readonly payment = inject(PaymentService);
  private readonly phase = inject(PaymentSubmission).phase;

  /** It stands still while the traveller pays: the card is good for one order. */
  private readonly amounts = linkedSignal<{ isFree: boolean; amounts: Amounts }, Amounts>({
    source: () => ({ isFree: this.phase() === 'idle', amounts: this.readAmounts() }),
    computation: ({ isFree, amounts }, before) => (isFree || !before ? amounts : before.value),
    equal: (a, b) => AMOUNTS.every((name) => a[name] === b[name]),
  });
  private isSelected = false;

  constructor() {
    this.uplift.initialize(true, 'mobile');
    effect(() => this.updateUplift(this.amounts()));
    effect(() => this.select(this.method()));
  }

  private updateUplift({ totalDue, totalAmount, appliedPoints, pointBalance }: Amounts) {
    const points = {
      pointsName: LOYALTY_REWARD_NAME,
      pointsUsed: appliedPoints,
      pointsRemaining: pointBalance - appliedPoints,
      originalOrderAmount: Math.round(totalAmount * 100),
    };
    untracked(() => this.uplift.load(true, Math.round(totalDue * 100), points));
  }

  private select(method: PaymentType | undefined) {
    if (!method) return;
    const isSelected = method === PaymentType.Uplift;
    if (isSelected === this.isSelected) return;
    this.isSelected = isSelected;
    if (isSelected) this.uplift.select();
    else this.uplift.deselect(method);
  }

  private readAmounts() {
    const { totalDue, totalAmount, appliedPoints, pointBalance } = this.payment;
    return { totalDue: totalDue(), totalAmount: totalAmount(), appliedPoints: appliedPoints(), pointBalance: pointBalance() };
  }
}

const AMOUNTS = ['totalDue', 'totalAmount', 'appliedPoints', 'pointBalance'] as const;
type Amounts = Record<(typeof AMOUNTS)[number], number>;
