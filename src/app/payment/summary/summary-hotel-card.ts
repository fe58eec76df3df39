import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { HotelProperty } from '../../travel-commerce/hotels/hotel-property';
import { formatHotelTime } from '../../travel-commerce/hotels/penalty-windows';
import { BasicLink } from '../../travel-commerce/hotels/stay/basic-link';
import { HotelRoomRefundTag } from '../../travel-commerce/hotels/stay/hotel-room-refund-tag';
import { HotelBedIcon } from '../../ui/icons/hotel-bed-icon';
import { UiPrice } from '../../widgets/price/ui-price';
import { FoldLine } from './fold-line';
import { openLine } from './open-lines';

const momentOf = (day: string, time: string | null | undefined) =>
  `${day ? formatHotelTime(day, 'MMM D, YYYY') : ''}${time ? ` @ ${time}` : ''}`;

/** The hotel that is bought with the flight. */
@Component({
  selector: 'booking-mobile-summary-hotel-card',
  imports: [BasicLink, CurrencyPipe, FoldLine, HotelBedIcon, HotelRoomRefundTag, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-fold-line
      heading="Hotel"
      [note]="hotel().propertyName + ', ' + hotel().numberOfNights + (hotel().numberOfNights > 1 ? ' nights' : ' night')"
      [(expanded)]="isOpen"
    >
      <shared-hotel-bed-icon class="size-6 flex-none text-primary" icon />
      <p class="text-right text-ink-navy" amount>
        <ui-price size="md" bold="semibold" formatWithComma color="" [amount]="hotel().selectedRoom?.totalInclusivePrice ?? 0" />
      </p>
      <div class="pb-1 pl-9 text-sm leading-6 text-muted">
        <p>{{ hotel().selectedRoom?.data?.room_name }}</p>
        <p>Check In: {{ checkIn() }}</p>
        <p>Check Out: {{ checkOut() }}</p>
        <p><shared-basic-link [linkText]="bookerName()" (clickAction)="viewBookerDetails.emit()" /></p>
        <p>Guests: {{ guests() }}</p>
      </div>
    </app-fold-line>
    @if (hotel().selectedRoom; as room) {
      <shared-hotel-room-refund-tag class="block pl-9" fontSize="xs" [room]="room" />
    }
    <div class="flex items-center gap-5 pl-9 text-sm font-semibold text-primary-dark">
      <button type="button" class="min-h-11 rounded-sm" (click)="editHotel.emit()">Modify</button>
      <button type="button" class="min-h-11 rounded-sm" (click)="removeHotel.emit()">Remove</button>
      @if (hotel().selectedRoom?.propertyFees; as fee) {
        <p class="ml-auto text-xs leading-4 font-normal text-muted">+&nbsp;{{ fee | currency }}&nbsp;Due at Property</p>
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

  protected readonly isOpen = openLine('hotel');
  protected readonly checkIn = computed(() => momentOf(this.hotel().checkInDate, this.hotel().data.checkin?.begin_time));
  protected readonly checkOut = computed(() => momentOf(this.hotel().checkOutDate, this.hotel().data.checkout?.time));
  protected readonly guests = computed(() => {
    const { adultCount, childrenAges } = this.hotel().occupancy;
    return [`${adultCount} ${adultCount > 1 ? 'Adults' : 'Adult'}`, ...childrenAges.map((age) => `Child Age ${age}`)].join(', ');
  });
}
