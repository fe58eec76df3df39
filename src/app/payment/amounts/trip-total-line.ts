import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroReceiptPercent } from '@ng-icons/heroicons/outline';
import { wholePoints } from '../../core/model/money/whole-prices';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { AppPrice } from '../../widgets/price/app-price';
import { PaymentService } from '../purchase/payment-service';
import { FoldLine } from '../summary/fold-line';
import { openLine } from '../summary/open-lines';

/** What the whole trip costs. Opened, it shows the parts, which are passed in. */
@Component({
  selector: 'app-trip-total-line',
  imports: [AppPrice, FoldLine, NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-fold-line heading="Trip Total" [(expanded)]="isOpen">
      <span class="flex text-primary" icon><ng-icon size="24px" [svg]="receipt" /></span>
      <span class="font-heading text-sm font-semibold whitespace-nowrap text-ink-navy" amount>
        @if (points()) {
          {{ wholePoints(points()) }} pts +
        }
        <app-price semibold formatWithComma size="md" [amount]="payment.wholePrice()" />
      </span>
      <ng-content />
    </app-fold-line>
  `,
})
export class TripTotalLine {
  protected readonly payment = inject(PaymentService);
  protected readonly wholePoints = wholePoints;
  /** Fares that are priced in points. */
  protected readonly points = computed(() => amountsDue(this.payment.booking(), null).points);
  protected readonly isOpen = openLine('total');
  protected readonly receipt = heroReceiptPercent;
}
