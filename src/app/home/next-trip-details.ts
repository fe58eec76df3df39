import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FlightDetails } from '../flight-status/flight-details/flight-details';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';

/** A modal with the flights of the next trip. It follows every change, as the card behind it does. */
@Component({
  selector: 'app-next-trip-details',
  imports: [FlightDetails],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let trip = nextTrip();
    @if (trip?.statusResult; as result) {
      <booking-mobile-flight-details
        class="contents"
        [journey]="result.journey"
        [flightStatusResult]="result"
        [stationInformation]="trip?.stationInformation ?? {}"
      />
    }
  `,
})
export class NextTripDetails {
  protected readonly nextTrip = toSignal(inject(NextTripService).nextTripDisplayData$);
}
