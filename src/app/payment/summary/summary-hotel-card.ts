import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { formatHotelTime } from '../../travel-commerce/hotels/penalty-windows';
import type { HotelProperty } from '../../travel-commerce/hotels/hotel-property';
import { BasicLink } from '../../travel-commerce/hotels/stay/basic-link';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { HotelBedIcon } from '../../ui/icons/hotel-bed-icon';
import { PriceBreakdown } from '../amounts/price-breakdown';

const momentOf = (day: string, time: string | null | undefined) =>
  `${day ? formatHotelTime(day, 'MMM D, YYYY') : ''}${time ? ` @ ${time}` : ''}`;

/** The hotel that is bought with the flight. */
@Component({
  selector: 'booking-mobile-summary-hotel-card',
  imports: [BasicLink, ButtonsSecondary, CurrencyPipe, HotelBedIcon, PriceBreakdown],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <div class="flex items-center gap-2">
      <shared-hotel-bed-icon class="size-8 text-primary" />
      <h2 class="flex-1 text-base leading-6">Hotel</h2>
      <button sharedButtonsSecondary type="button" size="sm" (click)="editHotel.emit()">Modify</button>
      <button sharedButtonsSecondary type="button" size="sm" (click)="removeHotel.emit()">Remove</button>
    </div>
    <p class="mt-3 font-heading text-[17px] leading-6 font-semibold text-ink-navy">
      {{ hotel().propertyName }}, {{ hotel().numberOfNights }} {{ hotel().numberOfNights > 1 ? 'nights' : 'night' }}
    </p>
    <div class="mt-1 text-sm leading-6 text-muted">
      <p>{{ hotel().selectedRoom?.data?.room_name }}</p>
      <p>Check In: {{ checkIn() }}</p>
      <p>Check Out: {{ checkOut() }}</p>
      <p><shared-basic-link [linkText]="bookerName()" (clickAction)="viewBookerDetails.emit()" /></p>
      <p>Guests: {{ guests() }}</p>
    </div>
    <div class="mt-2 flex flex-col items-end border-t border-line pt-3">
      <app-price-breakdown [hasBreakdown]="false" [price]="hotel().selectedRoom?.totalInclusivePrice ?? 0" />
      @if (hotel().selectedRoom?.propertyFees; as fee) {
        <p class="text-xs leading-4 text-muted">+&nbsp;{{ fee | currency }}&nbsp;Due at Property</p>
      }
    </div>
  `,
})
export class SummaryHotelCard {
  readonly hotel = input.required<HotelProperty>();
  readonly bookerName = input('');

  readonly editHotel = output();
  readonly removeHotel = output();
  readonly viewBookerDetails = output();

  protected readonly checkIn = computed(() => momentOf(this.hotel().checkInDate, this.hotel().checkInTimes.begin));
  protected readonly checkOut = computed(() => momentOf(this.hotel().checkOutDate, this.hotel().checkOutTime));
  protected readonly guests = computed(() => {
    const { adultCount, childrenAges } = this.hotel().occupancy;
    return [`${adultCount} ${adultCount > 1 ? 'Adults' : 'Adult'}`, ...childrenAges.map((age) => `Child Age ${age}`)].join(', ');
  });
}
