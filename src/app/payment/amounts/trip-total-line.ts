import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroReceiptPercent } from '@ng-icons/heroicons/outline';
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
      <app-price class="text-ink-navy" semibold formatWithComma size="md" [amount]="payment.wholePrice()" amount />
      <ng-content />
    </app-fold-line>
  `,
})
export class TripTotalLine {
  protected readonly payment = inject(PaymentService);
  protected readonly isOpen = openLine('total');
  protected readonly receipt = heroReceiptPercent;
}
