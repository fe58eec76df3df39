/*
 * Renders a points price struck through, with hidden words that explain it to screen readers, or
 * nothing if there is no amount.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { wholePoints } from '../../../core/model/money/whole-prices';

/** Shows the regular points price, without the airline's credit card, struck through. */
@Component({
  selector: 'shared-strikethrough-points-price',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (points(); as points) {
      <s class="font-heading text-muted" [class]="cssClass()" [style.font-size]="size()"
        ><span class="sr-only">Instead of </span>{{ points }}</s
      >
    }
  `,
})
export class StrikethroughPointsPrice {
  readonly amount = input<number | null>();
  readonly size = input('14px');
  readonly cssClass = input('');

  protected readonly points = computed(() => {
    const amount = this.amount();
    // The empty string hides the whole element. Zero is an amount like any other and is passed on
    // for formatting.
    return amount === null || amount === undefined ? '' : wholePoints(amount);
  });
}
