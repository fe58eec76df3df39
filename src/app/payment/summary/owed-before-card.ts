import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { AppPrice } from '../../widgets/price/app-price';

/** For travellers who change a trip that isn't fully paid: the payment is higher than the price of the changes. */
@Component({
  selector: 'app-owed-before-card',
  imports: [AppPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card flex items-start justify-between gap-3' },
  template: `
    <div class="min-w-0">
      <h2 class="text-base leading-6">Not Paid Yet</h2>
      <p class="text-sm leading-5 text-muted">You still owe this for your trip, and pay it together with your changes.</p>
    </div>
    <app-price class="text-ink-navy" semibold formatWithComma size="md" [amount]="amount()" />
  `,
})
export class OwedBeforeCard {
  /** In dollars. */
  readonly amount = input.required<number>();
}
