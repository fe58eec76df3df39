/*
 * Renders an info button whose tooltip splits a stay's price into nights, taxes and total, plus a
 * fee due at the property if there is one. The number of nights comes from the hotel and the
 * amounts come from the room. A total of zero is turned into null, which the currency pipe shows
 * as blank instead of $0.00. The property fee stands below the total as a separate line.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Info } from '../../../ui/icons/info';
import { TooltipV2 } from '../../../ui/tooltip/tooltip-v2';
import type { HotelProperty } from '../hotel-property';
import type { HotelRoom } from '../hotel-room';

/** Shows how the price of a stay is made up. */
@Component({
  selector: 'shared-hotel-room-breakdown-tooltip',
  imports: [CurrencyPipe, DecimalPipe, Info, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-block align-middle' },
  template: `
    <button type="button" class="-m-2 p-2" aria-label="hotel cost breakdown" position="top" [sharedTooltipV2]="breakdown">
      <shared-info color="#030712" [width]="iconSize()" [height]="iconSize()" />
    </button>
    <ng-template #breakdown>
      <div class="w-72 max-w-full text-sm text-ink">
        <p class="font-heading font-semibold text-ink-navy">Price Details</p>
        <dl class="mt-2 grid grid-cols-[1fr_auto] gap-x-4 gap-y-1 [&>dd]:text-end">
          <dt>
            {{ nights() }} {{ nights() > 1 ? 'Nights' : 'Night' }}
            <span class="block text-muted">({{ nightly() | number: '1.2-2' }}/night)</span>
          </dt>
          <dd>{{ selectedRoom().totalExclusivePrice | currency }}</dd>
          <dt>Taxes</dt>
          <dd>{{ selectedRoom().totalTaxesAndFees | currency }}</dd>
        </dl>
        <p class="mt-2 flex justify-between border-t border-line pt-2 font-semibold">
          Total <span>{{ selectedRoom().pricing.total || null | currency }}</span>
        </p>
        @if (paysAtProperty()) {
          <p class="mt-1 flex justify-between">
            Property Fee (Due at Property) <span>{{ selectedRoom().propertyFees ?? 0 | currency }}</span>
          </p>
        }
        <p class="mt-2 text-xs leading-4 text-muted">
          The taxes are tax recovery charges paid to vendors (e.g., hotels); for details, please see our Terms of Use. Service fees are
          retained as compensation in servicing your booking and may include fees charged by vendors.
        </p>
      </div>
    </ng-template>
  `,
})
export class RoomBreakdownTooltip {
  /**
   * Used only for its number of nights.
   */
  readonly selectedHotel = input.required<HotelProperty>();
  /**
   * Has to be a room priced for the same stay as selectedHotel, since the nightly rate divides
   * this room's price by that hotel's nights.
   */
  readonly selectedRoom = input.required<HotelRoom>();
  /** In pixels. */
  readonly iconSize = input(18);

  protected readonly nights = computed(() => this.selectedHotel().numberOfNights);
  /**
   * The average per night before taxes: 1200 over 2 nights gives 600.00. With zero nights it
   * divides by 1 and shows the whole price, where a plain division would give Infinity.
   */
  protected readonly nightly = computed(() => this.selectedRoom().totalExclusivePrice / (this.nights() || 1));
  /** A fee of $0.00 is shown too. */
  protected readonly paysAtProperty = computed(
    () => !!this.selectedRoom().occupancyPricing?.totals?.property_fees?.request_currency?.value,
  );
}
