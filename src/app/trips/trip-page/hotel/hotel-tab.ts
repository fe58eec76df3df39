/*
 * Turns the partner's record of a booked room into the texts of the hotel tab. The values derive
 * from one required input through computed signals: itinerary and property are split off first,
 * then the room, and the dates, refund deadline and policies build on those. Missing parts of the
 * record lead to undefined or empty values instead of errors. Two click handlers pass some of the
 * same data on to dialogs.
 */
import { TitleCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { hasStarted } from '../../../core/model/hotels/cancellation-penalties';
import type { HotelBookingDetails } from '../../../core/model/hotels/hotel-record';
import { formatDateTime } from '../../../core/model/time/station-time';
import { HotelPicture } from '../../../travel-commerce/hotels/hotel-picture';
import { formatHotelTime, mergePenaltyWindows } from '../../../travel-commerce/hotels/penalty-windows';
import { StayNote } from '../../../travel-commerce/hotels/stay/stay-note';
import { HOTEL_SUPPORT_PHONE } from '../../../travel-commerce/hotels/support-phones';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { PhoneNumberPipe } from '../../../ui/format/phone-number-pipe';
import { HotelBedIcon } from '../../../ui/icons/hotel-bed-icon';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ConfirmationCode } from '../confirmation-code';
import { HotelAdditionalPoliciesModal } from './hotel-additional-policies-modal';
import { HotelBookingAdjustmentModal } from './hotel-booking-adjustment-modal';

const DAY_FORMAT = 'ddd, MMM D';

/** The hotel room booked with a trip, with the data of the hotel partner. Only the partner can change it. */
@Component({
  selector: 'shared-manage-trip-hotel-tab',
  imports: [ButtonsSecondary, ButtonsTextLink, ConfirmationCode, HotelBedIcon, HotelPicture, PhoneNumberPipe, StayNote, TitleCasePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  templateUrl: './hotel-tab.html',
})
export class HotelTab {
  private readonly dialogs = inject(DialogService);

  readonly hotelData = input.required<HotelBookingDetails>();

  protected readonly hotelSupportPhone = HOTEL_SUPPORT_PHONE;
  protected readonly itinerary = computed(() => this.hotelData()?.itinerary);
  protected readonly property = computed(() => this.hotelData()?.propertyData);
  /**
   * Just the first room is shown. An empty list gives undefined, which the values derived from it
   * have to cope with.
   */
  protected readonly room = computed(() => this.itinerary()?.rooms?.[0]);
  /**
   * An image marked as hero but without details is passed over, so a later one that has both can
   * still be chosen.
   */
  protected readonly heroImage = computed(() => this.property()?.images?.find((image) => image.hero_image && image.details?.length));
  /**
   * Empty results are dropped before joining, so that a missing day leaves no dangling dash. With
   * both days the text reads Thu, May 20 - Sat, May 22.
   */
  protected readonly days = computed(() =>
    [this.room()?.checkin, this.room()?.checkout]
      .map((day) => formatDateTime(day, DAY_FORMAT))
      .filter(Boolean)
      .join(' - '),
  );

  /**
   * The days come from the room but the times from the property, because the hotel sets the same
   * hours for its rooms. May 20, 2027 becomes Thursday and May 20, 2027 in separate fields.
   */
  protected readonly ends = computed(() => {
    const [room, property] = [this.room(), this.property()];
    return [
      { name: 'Check-in', day: room?.checkin, time: property?.checkin?.begin_time },
      { name: 'Check-out', day: room?.checkout, time: property?.checkout?.time },
    ].map(({ name, day, time }) => ({
      name,
      time,
      weekday: formatDateTime(day, 'dddd'),
      date: formatDateTime(day, 'MMM D, YYYY'),
    }));
  });

  /** The day on which the first penalty starts, in the hotel's time zone. Empty if the room isn't refundable, or no longer. */
  protected readonly refundableUntil = computed(() => {
    const { checkin, rate } = this.room() ?? {};
    // Only the first merged window matters: once it has started, a later one must not be shown as
    // a deadline. For a first charge from 23:00 on May 17 at -04:00 the result is Mon, May 17.
    const [first] = mergePenaltyWindows(checkin ?? '', rate?.cancel_penalties);
    return first && !hasStarted(first.start) ? formatHotelTime(first.start, DAY_FORMAT) : '';
  });

  /**
   * The cancellation entry is left out entirely when there is no deadline. Mandatory and optional
   * fees share one entry with a line break between them, and if just one is given, no break is
   * added.
   */
  protected readonly policies = computed(() => {
    const { checkin, fees } = this.property() ?? {};
    const until = this.refundableUntil();
    return [
      { title: 'Special Check-in Instructions', html: checkin?.instructions },
      ...(until ? [{ title: 'Cancellation Policy', html: `Fully refundable before ${until}` }] : []),
      { title: 'Fees', html: fees && [fees.mandatory, fees.optional].filter(Boolean).join('<br />') },
      { title: 'Special Instructions', html: checkin?.special_instructions },
      { title: 'Instructions', html: checkin?.instructions },
    ];
  });

  protected onMakeAdjustmentsClick() {
    // The partner is given the itinerary id here, not the property's own confirmation number. The
    // empty string keeps to the dialog's type, which expects text.
    const data = { hotelSupportPhone: this.hotelSupportPhone, confirmationNumber: this.itinerary()?.itinerary_id ?? '' };
    this.dialogs.open(HotelBookingAdjustmentModal, { title: 'hotelBookingAdjustmentModal', data });
  }

  protected onAdditionalPoliciesClick() {
    const { attributes, amenities } = this.property() ?? {};
    this.dialogs.open(HotelAdditionalPoliciesModal, { title: 'hotelAdditionalPoliciesModal', data: { attributes, amenities } });
  }
}
