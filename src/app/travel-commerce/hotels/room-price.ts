import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { wholeDollars } from '../../core/model/money/whole-prices';
import type { HotelRoomPricing } from './hotel-rates';

/** The price of a stay. The total is the largest, and an explanation may be placed beside it. */
@Component({
  selector: 'app-room-price',
  imports: [CurrencyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm leading-5 text-muted empty:hidden' },
  template: `
    @if (price(); as price) {
      <p>{{ isFrom() ? 'Rooms from' : '' }} {{ price.nightly }} nightly</p>
      <p>
        @if (price.before) {
          <s class="me-1.5"><span class="sr-only">Was </span>{{ price.before }}</s>
        }
        <span class="whitespace-nowrap">
          <b class="font-heading text-xl leading-7 font-semibold text-ink-navy">{{ price.total }}</b> total <ng-content />
        </span>
      </p>
      @if (!isFrom()) {
        <p class="text-xs leading-4">includes taxes & fees</p>
      }
      @if (price.dueAtProperty; as fee) {
        <p class="text-xs leading-4">+&nbsp;{{ fee | currency }} due at property</p>
      }
    }
  `,
})
export class RoomPrice {
  readonly pricing = input<HotelRoomPricing | null>();
  /** Whether the price is that of the cheapest of several rooms. */
  readonly isFrom = input(false, { transform: booleanAttribute });

  /** Undefined when the room's price is unknown, so that nothing is shown. */
  protected readonly price = computed(() => {
    const { baseRate = 0, total = 0, discountedTotal = 0, propertyFees = 0 } = this.pricing() ?? {};
    if (baseRate <= 0 || total <= 0) return undefined;
    return {
      nightly: wholeDollars(Math.ceil(baseRate)),
      total: wholeDollars(total),
      before: discountedTotal > 0 ? wholeDollars(discountedTotal) : '',
      dueAtProperty: propertyFees,
    };
  });
}
