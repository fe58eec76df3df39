import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

const looks = {
  /** One part of a sum. */
  part: 'py-0.5 text-sm leading-5 text-muted',
  /** The heading of several parts. */
  group: 'pt-1.5 pb-0.5 text-sm leading-5 font-semibold text-ink',
  /** A row in a separate list, with a line below it. */
  line: 'border-b border-dashed border-line py-2.5 text-sm leading-5 text-ink',
  section: 'py-1 text-[0.9375rem] leading-[1.375rem] font-semibold text-ink',
  total: 'py-1 font-heading text-[0.9375rem] leading-7 font-semibold text-ink-navy',
};

/** One line of a price: what it is for, with the amount on the right, which is passed in marked `amount`. */
@Component({
  selector: 'app-price-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-baseline justify-between gap-3 tabular-nums', '[class]': 'look()' },
  template: `
    <!-- Icons are centred in the line; texts share a baseline with the amount. -->
    <span class="flex min-w-0 items-baseline gap-x-1 *:self-center"><ng-content /></span>
    <span class="flex-none text-right"><ng-content select="[amount]" /></span>
  `,
})
export class PriceRow {
  readonly kind = input<keyof typeof looks>('part');

  protected readonly look = computed(() => looks[this.kind()]);
}
