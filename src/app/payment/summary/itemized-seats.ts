import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Booking, Journey, Passenger } from '../../core/model/booking/booking';
import { buildSeatsByJourney } from '../../core/seats/seats-by-journey';
import { SeatOutlineIcon } from '../../ui/icons/seat-outline-icon';
import { PriceRow } from '../trip-total/price-row';
import { GuestHeading } from './guest-heading';

/** The seat of every guest on each flight of one journey. */
@Component({
  selector: 'shared-ui-itemized-seats',
  imports: [CurrencyPipe, GuestHeading, PriceRow, SeatOutlineIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    @for (guest of guests(); track guest.passenger.passengerKey) {
      <div class="border-line py-3 first:pt-0 last:pb-0" [class.border-t]="!$first">
        <app-guest-heading [passenger]="guest.passenger" [index]="$index" />
        @for (seat of guest.seats; track $index) {
          <app-price-row>
            <shared-seat-outline-icon fill="var(--color-primary)" [height]="20" />
            <b class="self-baseline! font-semibold text-ink">{{ seat?.unitDesignator || 'N/A' }}</b>
            @if (guest.seats.length > 1) {
              Flight {{ $index + 1 }} of {{ guest.seats.length }}
            }
            <ng-container ngProjectAs="[amount]">{{ seat?.unitDesignator ? (seat!.price | currency) : '$--.--' }}</ng-container>
          </app-price-row>
        }
      </div>
    }
  `,
})
export class ItemizedSeats {
  readonly booking = input.required<Booking>();
  readonly journey = input.required<Journey>();
  readonly passengers = input.required<readonly Passenger[]>();

  protected readonly guests = computed(() => {
    const { journeyKey, segments } = this.journey();
    const seats = buildSeatsByJourney(this.booking())[journeyKey];
    return this.passengers().map((passenger) => ({
      passenger,
      seats: segments.map(({ flightReference }) => seats?.[passenger.passengerKey]?.[flightReference ?? '']),
    }));
  });
}
