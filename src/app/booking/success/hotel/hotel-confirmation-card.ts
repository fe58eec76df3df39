import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { HotelBooker } from '../../../core/model/hotels/hotel-booker';
import { HotelPicture } from '../../../travel-commerce/hotels/hotel-picture';
import type { HotelProperty } from '../../../travel-commerce/hotels/hotel-property';
import { formatHotelTime } from '../../../travel-commerce/hotels/penalty-windows';
import { RoomFacts } from '../../../travel-commerce/hotels/stay/room-facts';
import { HOTEL_SUPPORT_PHONE } from '../../../travel-commerce/hotels/support-phones';
import { PhoneNumberPipe } from '../../../ui/format/phone-number-pipe';
import { ExclamationTriangle } from '../../../ui/icons/exclamation-triangle';
import { HotelBedIcon } from '../../../ui/icons/hotel-bed-icon';
import { ConfirmationNumber } from './confirmation-number';

/** The room bought with the trip, or a notice that it isn't confirmed yet. */
@Component({
  selector: 'shared-hotel-confirmation-card',
  imports: [ConfirmationNumber, ExclamationTriangle, HotelBedIcon, HotelPicture, PhoneNumberPipe, RoomFacts],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  templateUrl: './hotel-confirmation-card.html',
})
export class HotelConfirmationCard {
  readonly hotel = input.required<HotelProperty>();
  readonly booker = input<HotelBooker | null>();
  readonly itineraryId = input<string>();
  readonly propertyConfirmationNumber = input<string>();
  /** Whether the room couldn't be booked or isn't confirmed yet. */
  readonly error = input(false);
  /** Whether the room couldn't be booked. */
  readonly isRefused = input(false);

  protected readonly supportPhone = HOTEL_SUPPORT_PHONE;
  protected readonly stay = computed(() => {
    const { checkInDate, checkOutDate } = this.hotel();
    return [checkInDate, checkOutDate].map((day) => formatHotelTime(day, 'MMM DD')).join(' - ');
  });
  protected readonly ends = computed(() => {
    const { checkInDate, checkOutDate, data } = this.hotel();
    return [
      { name: 'Check-in', day: checkInDate, time: data.checkin?.begin_time },
      { name: 'Check-out', day: checkOutDate, time: data.checkout?.time },
    ].map(({ name, day, time }) => ({
      name,
      time,
      weekday: formatHotelTime(day, 'dddd'),
      date: formatHotelTime(day, 'MMMM D, YYYY'),
    }));
  });
}
