import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { wholeDollars } from '../../core/model/money/whole-prices';
import type { HotelRoomPricing } from './hotel-rates';

/** What a stay costs. What will be paid is the largest; an explanation may stand beside it. */
@Component({
  selector: 'app-room-price',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm leading-5 text-muted empty:hidden' },
  template: `
    @if (price(); as price) {
      <p>{{ isFrom() ? 'Rooms from' : '' }} {{ price.nightly }} nightly</p>
      <p class="flex flex-wrap items-baseline gap-x-1.5">
        @if (price.before) {
          <s><span class="sr-only">Was </span>{{ price.before }}</s>
        }
        <span class="whitespace-nowrap">
          <b class="font-heading text-xl leading-7 font-semibold text-ink-navy">{{ price.total }}</b> total <ng-content />
        </span>
      </p>
      @if (!isFrom()) {
        <p class="text-xs leading-4">includes taxes & fees</p>
      }
    }
  `,
})
export class RoomPrice {
  readonly pricing = input<HotelRoomPricing | null>();
  /** The price is that of the cheapest of several rooms. */
  readonly isFrom = input(false, { transform: booleanAttribute });

  /** Nothing is shown of a room whose price isn't known. */
  protected readonly price = computed(() => {
    const { baseRate = 0, total = 0, discountedTotal = 0 } = this.pricing() ?? {};
    if (baseRate <= 0 || total <= 0) return undefined;
    return {
      nightly: wholeDollars(Math.ceil(baseRate)),
      total: wholeDollars(total),
      before: discountedTotal > 0 ? wholeDollars(discountedTotal) : '',
    };
  });
}
