/*
 * Draws a booking card for each row of a small table, followed by the card for an empty list and
 * the search form. The rows give just what differs; the map in `trips` fills in the last date and
 * the picture, and the template adds what the cards share, such as the first date. The city is the
 * tracking key, so no two rows may have the same one.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { StatusAlertType } from '../../core/booking/my-trips-documents';
import { BookingCard } from '../../trips/list/booking-card';
import { NoTripsCard } from '../../trips/list/no-trips-card';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { FindBooking } from '../../widgets/find-booking/find-booking';

const { alert, early, info, warn } = StatusAlertType;

/** Cards of trips with their possible alerts, and the form for finding a first trip. */
@Component({
  selector: 'app-trips-section',
  imports: [BookingCard, ButtonsPrimary, FindBooking, NoTripsCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-4 sm:grid-cols-2' },
  template: `
    @for (trip of trips; track trip.city) {
      <shared-booking-card
        [postcardImage]="trip.postcardImage"
        [destination]="trip.city"
        firstDate="2027-06-11"
        [lastDate]="trip.lastDate"
        [isPastTrip]="trip.isPast"
        [statusAlert]="trip.alert"
        [statusType]="trip.type"
        [showFlightChip]="true"
        [showHotelChip]="trip.isPast"
        [showCarChip]="trip.isPast"
        address="/kit"
      />
    }
    <shared-no-trips-card />
    <shared-find-booking class="card">
      <button type="submit" sharedButtonsPrimary>Find My Booking</button>
    </shared-find-booking>
  `,
})
export class TripsSection {
  /**
   * `code` is taken out, as it only serves for the picture's path, and `isPast` becomes false
   * where a row leaves it off. Seattle is the one past trip, and so the one card with hotel and
   * car chips.
   */
  protected readonly trips = [
    { code: 'las', city: 'Las Vegas', type: alert, alert: 'Flight Canceled' },
    { code: 'den', city: 'Denver', type: warn, alert: '45 minutes' },
    { code: 'ord', city: 'Chicago', type: early, alert: '10 minutes' },
    { code: 'bos', city: 'Boston', type: info, alert: 'Check-in is open' },
    { code: 'default', city: 'Nassau', type: null, alert: null },
    { code: 'sea', city: 'Seattle', type: null, alert: null, isPast: true },
  ].map(({ code, isPast = false, ...trip }) => {
    const picture = `assets/images/${code}_postcard.svg`;
    // An upcoming trip ends on the day that the template sets as `firstDate`, the past one six
    // days later; keep the two places in step.
    return { ...trip, isPast, lastDate: isPast ? '2027-06-17' : '2027-06-11', postcardImage: { url: picture, mobileUrl: picture } };
  });
}
