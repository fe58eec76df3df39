import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { Journey } from '../../core/model/booking/booking';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import { subtractAmounts } from '../../core/model/money/amounts';
import { inDollars } from '../../core/model/money/whole-prices';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { ReimburseService } from './reimburse-service';
import { worthOf } from './reimburse-words';

/** One flight of the trip with its price. */
@Component({
  selector: 'shared-reimburse-journey-charge',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card flex items-start justify-between gap-4', role: 'region', '[attr.aria-label]': 'name() + " Journey Details"' },
  template: `
    @let designator = journey().designator;
    <div class="min-w-0">
      <p class="text-xs font-semibold tracking-wide text-muted uppercase">{{ name() }} · {{ flightNumbers() }}</p>
      <h2 class="my-0.5 flex items-center gap-2 text-lg leading-6">
        {{ designator.origin }} <shared-plane class="w-4 text-primary" aria-label="to" /> {{ designator.destination }}
      </h2>
      @if (journey().segments.length > 1) {
        @for (segment of journey().segments; track segment.segmentKey) {
          <p class="text-sm text-muted">
            - Flight {{ $index + 1 }}: {{ segment.designator.origin }} to {{ segment.designator.destination }}
          </p>
        }
      }
      <p class="text-sm text-muted">Fare, bundle, bags and seats</p>
    </div>
    <p class="text-end font-heading font-semibold text-ink-navy">{{ worth() }}</p>
  `,
})
export class ReimburseJourneyCharge {
  private readonly totals = inject(ReimburseService).totals;

  readonly journey = input.required<Journey>();
  readonly journeyIndex = input.required<number>();
  readonly showDollarsOnly = input(false, { transform: booleanAttribute });

  protected readonly name = computed(() => (this.journeyIndex() ? 'Return' : 'Outbound'));
  protected readonly flightNumbers = computed(() =>
    this.journey()
      .segments.map(({ identifier }) => formatFlightDesignator(identifier))
      .join(',\u00a0'),
  );
  protected readonly worth = computed(() => {
    const totals = this.totals();
    if (!totals) return '';
    const dollars = totals.journeyTotals[this.journeyIndex()] ?? 0;
    const points = this.showDollarsOnly() ? 0 : (totals.journeyPointsTotals[this.journeyIndex()] ?? 0);
    if (!points) return inDollars(dollars);
    const allDollars = totals.journeyTotals.reduce((sum, each) => sum + each, 0) || 1;
    return worthOf(points, subtractAmounts(dollars, (totals.lyDollarsOnBooking * dollars) / allDollars));
  });
}
