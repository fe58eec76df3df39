import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { requestOf } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { HOTEL_SUPPORT_PHONE } from '../../travel-commerce/hotels/support-phones';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { FlightCancellationModalService } from './flight-cancellation-modal-service';

/** Says that the hotel is still booked after all of the trip's flights were canceled, and leads to it. Empty if there is no hotel. */
@Component({
  selector: 'app-hotel-stays',
  imports: [ButtonsSecondary],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    @if (hasHotel()) {
      <section class="card">
        <h2 class="text-base">Your hotel is still booked</h2>
        <p class="mt-1 text-sm">
          To change or cancel it, call the hotel support team at
          <a class="whitespace-nowrap text-primary-dark underline underline-offset-2" [href]="'tel:' + phone">{{ phone }}</a> (available
          24/7).
        </p>
        <button type="button" sharedButtonsSecondary class="mt-4 w-full" (click)="viewHotel()">View Your Hotel</button>
      </section>
    }
  `,
})
export class HotelStays {
  private readonly warnings = inject(FlightCancellationModalService);
  private readonly openTrip = inject(OPEN_TRIP);

  readonly booking = input.required<Booking>();

  protected readonly phone = HOTEL_SUPPORT_PHONE;
  private readonly bookingKey = computed(() => this.booking().bookingKey);
  protected readonly hasHotel = toSignal(
    toObservable(this.bookingKey).pipe(switchMap((bookingKey) => this.warnings.hasHotelReservation({ bookingKey }))),
  );

  /** Without flights, the trip's page opens with the hotel. */
  protected viewHotel() {
    void this.openTrip(requestOf(this.booking()));
  }
}
