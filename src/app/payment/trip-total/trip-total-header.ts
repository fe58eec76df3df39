import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { addAmounts } from '../../core/model/money/amounts';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { PointsPipe } from './points-pipe';
import type { TripTotalData } from './trip-total-data';

/** The total, with the parts that aren't due anymore. Pressing it opens and closes the card below, if the card can be closed. */
@Component({
  selector: 'shared-trip-total-header',
  imports: [ChevronIcon, CurrencyPipe, PointsPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative flex items-baseline justify-between gap-3 pb-1.5' },
  template: `
    <h2 class="text-base leading-6">
      @if (mobileApp()) {
        Trip Total
      } @else {
        <button
          type="button"
          class="flex items-center gap-1 rounded-sm after:absolute after:-inset-3"
          [attr.aria-expanded]="expanded()"
          (click)="toggled.emit()"
        >
          Trip Total
          <shared-chevron-icon variant="mini" class="transition-transform" [class]="expanded() ? '-rotate-90' : 'rotate-90'" />
        </button>
      }
    </h2>
    <p class="text-right font-heading text-2xl leading-7 font-semibold text-ink-navy tabular-nums">
      @if (data().useTavroPointsCurrency && data().tavroPointsApplied; as applied) {
        <span class="text-base">{{ applied.pointsAmount | points }} pts + </span>
      }
      {{ total() | currency }}
    </p>
  `,
})
export class TripTotalHeader {
  readonly data = input.required<TripTotalData>();
  readonly expanded = input.required<boolean>();
  readonly mobileApp = input(false, { transform: booleanAttribute });

  readonly toggled = output();

  protected readonly total = computed(() =>
    addAmounts(this.data().totalDueNow, ...(this.data().settled ?? []).map(({ amount }) => amount)),
  );
}
