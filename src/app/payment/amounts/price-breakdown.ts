import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { UiPrice } from '../../widgets/price/ui-price';

/** One price with what it is under it. A press asks for what it is made of. */
@Component({
  selector: 'app-price-breakdown',
  imports: [UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" class="block text-right" (click)="breakdownClicked()">
      <ui-price size="xl" formatWithComma color="" [amount]="price()" [bold]="true" [showDifference]="showPlusNegativeSign()" />
      <span class="block text-[11px] leading-4 font-semibold tracking-widest text-muted uppercase">{{ priceLabel() }}</span>
    </button>
  `,
})
export class PriceBreakdown {
  readonly price = input<number>();
  readonly priceLabel = input<string>();
  readonly showPlusNegativeSign = input(false, { transform: booleanAttribute });

  /** Pages that knew an older price give these five; they change nothing. */
  readonly tavroDollars = input<number>();
  readonly multiplierType = input<string>();
  readonly showPercentage = input(true);
  readonly showReward = input<boolean>();
  readonly DOT24hourRefundable = input<boolean>();

  readonly showBreakdown = output<string>();

  protected breakdownClicked() {
    this.showBreakdown.emit('showBreakdown');
  }
}
