import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { UiPrice } from '../../widgets/price/ui-price';

/** One price with its label. Pressing it asks for a breakdown. */
@Component({
  selector: 'app-price-breakdown',
  imports: [NgTemplateOutlet, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-template #figure>
      <ui-price size="xl" formatWithComma color="" [amount]="price()" [bold]="true" [showDifference]="showPlusNegativeSign()" />
      <span class="block text-[0.6875rem] leading-4 font-semibold tracking-widest text-muted uppercase">{{ priceLabel() }}</span>
    </ng-template>
    @if (hasBreakdown()) {
      <button type="button" class="block text-right" (click)="breakdownClicked()"><ng-container [ngTemplateOutlet]="figure" /></button>
    } @else {
      <p class="text-right"><ng-container [ngTemplateOutlet]="figure" /></p>
    }
  `,
})
export class PriceBreakdown {
  readonly price = input<number>();
  readonly priceLabel = input<string>();
  readonly showPlusNegativeSign = input(false, { transform: booleanAttribute });

  /** False if there is no breakdown: then this isn't a button. */
  readonly hasBreakdown = input(true);

  /** These five are accepted for older callers, but have no effect. */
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
