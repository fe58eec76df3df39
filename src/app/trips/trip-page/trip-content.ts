import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { CarRentalTab } from './car/car-rental-tab';
import { FlightTab } from './flight/flight-tab';
import { HotelTab } from './hotel/hotel-tab';
import { MANAGE_TRIP_PROVIDERS } from './manage-trip-providers';
import { ManageTripService } from './manage-trip-service';
import { TripSkeleton } from './trip-skeleton';

/** The selected tab of a trip's page. It loads after the page, which already reads the trip in the meantime. */
@Component({
  selector: 'app-trip-content',
  imports: [ButtonsPrimary, CarRentalTab, FlightTab, HotelTab, Skeleton, TripSkeleton],
  providers: MANAGE_TRIP_PROVIDERS,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './trip-content.html',
})
export class TripContent {
  readonly tab = input<string>();
  readonly leave = output();

  protected readonly trip = inject(ManageTripService).trip;
}
