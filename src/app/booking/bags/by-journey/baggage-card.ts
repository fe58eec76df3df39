import { NgOptimizedImage } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { wholeDollars } from '../../../core/model/money/whole-prices';

const CARRY_ON = {
  name: 'Carry-on Bags',
  heading: 'Carry-on Bag',
  allowance: '1 bag per Guest',
  picture: { src: 'assets/images/carry-on-with-dimensions.svg', width: 114, height: 120, alt: 'Carry-on Bag Dimensions' },
  rules: ['Max: 22”H x 14”W x 9”D', 'Must fit in the overhead bin.'],
};
const CHECKED: typeof CARRY_ON = {
  name: 'Checked Bags',
  heading: 'Checked Bags',
  allowance: 'Up to 3 bags per Guest',
  picture: { src: 'assets/images/checked-bags-with-annotations.svg', width: 307, height: 180, alt: 'Checked Bags Dimensions' },
  rules: ['Length + Width + Depth ≤ 62”', '50 lbs Max'],
};

/** One kind of bag on one journey: its size limit, the number chosen and the price. */
@Component({
  selector: 'shared-baggage-card',
  imports: [NgOptimizedImage],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card flex flex-col p-0! overflow-hidden' },
  template: `
    <div class="p-4 pb-0">
      <div class="flex items-baseline justify-between gap-3 large-letters:flex-wrap">
        <h3 class="text-lg leading-6">{{ kind().heading }}</h3>
        <p class="text-sm text-muted">{{ kind().allowance }}</p>
      </div>
      <div class="mt-3 flex items-center gap-4 large-letters:flex-col large-letters:items-start">
        <img
          class="h-24 w-auto max-w-3/5 shrink-0 object-contain"
          [ngSrc]="kind().picture.src"
          [width]="kind().picture.width"
          [height]="kind().picture.height"
          [alt]="kind().picture.alt"
        />
        <p class="min-w-0 text-sm leading-5 wrap-anywhere">
          <b class="font-semibold">{{ kind().rules[0] }}</b>
          <br />
          {{ kind().rules[1] }}
        </p>
      </div>
    </div>
    <div class="grow px-4 py-1"><ng-content select="[slot=bags-selector]" /></div>
    <div class="flex justify-between gap-3 bg-tint px-4 py-3 font-semibold text-ink-navy">
      <p>{{ kind().name }}:&nbsp;{{ selectedCount() }}</p>
      <p>Total:&nbsp;{{ price() }}</p>
    </div>
  `,
})
export class BaggageCardComponent {
  readonly isCarryOn = input(false, { transform: booleanAttribute });
  readonly selectedCount = input(0);
  readonly totalPrice = input(0);

  protected readonly kind = computed(() => (this.isCarryOn() ? CARRY_ON : CHECKED));
  protected readonly price = computed(() => wholeDollars(this.totalPrice()));
}
