/*
 * Shows one of two cards: the chosen room with its stay, or an offer to look at hotels. The choice
 * depends on a signal of the hotel service, which the constructor asks to initialise, and the card
 * keeps no copy to maintain. Removing the hotel therefore just calls the service, and the view
 * follows the signal. Details open in a dialog, while going to the list of hotels is left to the
 * parent through an output.
 */
import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ExpediaService } from '../expedia-service';
import { HotelPicture } from '../hotel-picture';
import { formatHotelTime } from '../penalty-windows';
import { RoomPrice } from '../room-price';
import { HotelRoomRefundTag } from './hotel-room-refund-tag';
import { ReservationDetailsModal } from './reservation-details-modal';
import { RoomBreakdownTooltip } from './room-breakdown-tooltip';
import { RoomFacts } from './room-facts';

/** "March 5 at 3 PM" */
const momentOf = (day: string, time: string) => [formatHotelTime(day, 'MMMM D'), time].filter(Boolean).join(' at ');

/** Offers a hotel with the flight, or shows the room once the traveller has chosen one. */
@Component({
  selector: 'shared-hotel-card',
  imports: [ButtonsSecondary, HotelPicture, HotelRoomRefundTag, RoomBreakdownTooltip, RoomFacts, RoomPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (stay(); as stay) {
      <section class="card border-2 border-primary" aria-label="Selected Hotel Reservation">
        <div class="flex gap-4 max-sm:flex-col">
          <app-hotel-picture
            class="h-36 rounded-xl sm:w-54 sm:shrink-0"
            alt="Hotel cover image"
            [size]="1"
            [image]="stay.hotel.primaryImage"
          />
          <div class="min-w-0 flex-1">
            <h2 class="text-[1.0625rem] leading-6">{{ stay.hotel.propertyName }}</h2>
            <p class="mt-1 flex flex-wrap items-center gap-x-2 gap-y-1">
              {{ stay.room.data.room_name }} <shared-hotel-room-refund-tag fontSize="xs" [room]="stay.room" />
            </p>
            <app-room-facts class="mt-2" [room]="stay.room" />
            <p class="mt-2 text-sm">
              Check-in: <time [attr.datetime]="stay.hotel.checkInDate">{{ stay.checkIn }}</time><br />
              Check-out: <time [attr.datetime]="stay.hotel.checkOutDate">{{ stay.checkOut }}</time>
            </p>
            <app-room-price class="mt-3" [pricing]="stay.room.pricing">
              <shared-hotel-room-breakdown-tooltip [selectedHotel]="stay.hotel" [selectedRoom]="stay.room" [iconSize]="16" />
            </app-room-price>
          </div>
        </div>
        <div class="mt-4 grid grid-cols-2 gap-2">
          <button
            type="button"
            sharedButtonsSecondary
            size="lg"
            aria-label="View Details: View hotel reservation details"
            (click)="viewReservationDetails()"
          >
            View Details
          </button>
          <button type="button" sharedButtonsSecondary size="lg" aria-label="Remove: Remove hotel from booking" (click)="removeHotel()">
            Remove
          </button>
        </div>
      </section>
    } @else {
      <section class="card border-2 border-transparent" aria-label="Hotel Booking Option">
        <div class="flex items-start justify-between gap-3">
          <div class="min-w-0">
            <h2 class="text-[1.0625rem] leading-5.5">Get a Great Deal on a Hotel</h2>
            <p class="mt-1 text-[0.8125rem] leading-4.5 text-muted">Save up to 30% when you bundle your flight and hotel</p>
          </div>
          <img class="size-16 shrink-0" width="64" height="64" src="/assets/icons/Hotel-building.svg" alt="Hotel icon" />
        </div>
        <button
          type="button"
          sharedButtonsSecondary
          size="lg"
          class="ms-auto mt-3 flex"
          aria-label="View Hotels: Browse available hotels to add to booking"
          (click)="redirectToHotels.emit()"
        >
          View Hotels
        </button>
      </section>
    }
  `,
})
export class HotelCard {
  private readonly expedia = inject(ExpediaService);
  private readonly dialogs = inject(DialogService);

  /** The traveller wants to see hotels. */
  readonly redirectToHotels = output();

  /**
   * The template tests this value once and then uses its hotel and room without further checks.
   * The texts for both days are made here as well: a day and "3 PM" are joined to "March 5 at 3
   * PM", and an empty time leaves the day alone, without "at".
   */
  protected readonly stay = computed(() => {
    const hotel = this.expedia.selectedHotel();
    // A hotel without a chosen room counts as no stay, so the offer is shown for it just as it is
    // when there is no hotel.
    if (!hotel?.selectedRoom) return undefined;
    return {
      hotel,
      room: hotel.selectedRoom,
      checkIn: momentOf(hotel.checkInDate, hotel.checkInTimes.begin),
      checkOut: momentOf(hotel.checkOutDate, hotel.checkOutTime),
    };
  });

  constructor() {
    // The emitted value is ignored, because the card reads the outcome from selectedHotel. Without
    // an argument, takeUntilDestroyed needs an injection context, so this call has to stay in the
    // constructor unless it is given a DestroyRef.
    this.expedia.initSelectedHotel().pipe(takeUntilDestroyed()).subscribe();
  }

  /**
   * Nothing is reset in the card: once the service's signal has no hotel with a room, stay turns
   * undefined and the offer takes the place of the reservation.
   */
  protected removeHotel() {
    this.expedia.clearSelectedHotel();
  }

  protected viewReservationDetails() {
    // The selection is read again at the click, and the dialog opens just if it still has a room.
    // The dialog receives the hotel as it is at this moment, not the signal.
    const hotel = this.expedia.selectedHotel();
    if (hotel?.selectedRoom) this.dialogs.open(ReservationDetailsModal, { title: 'viewReservationDetailsModal', data: { hotel } });
  }
}
