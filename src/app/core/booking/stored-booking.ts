import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { of, switchMap } from 'rxjs';
import type { StationInformationMap } from '../model/resources';
import type { StoredBooking } from '../session/load-stored-booking';
import { StationDataAccessService } from '../stations/station-data-access-service';
import { BookingDataService } from './booking-data-service';

/** Loads the booking that the session has at the reservation system. */
@Injectable({ providedIn: 'root' })
export class SessionsBooking implements StoredBooking {
  private readonly bookings = inject(BookingDataService);
  private readonly stations = inject(StationDataAccessService);

  read(): Observable<StationInformationMap | null> {
    return this.bookings
      .getBookingFromState()
      .pipe(switchMap(({ data }) => (data?.booking ? this.stations.getBookingStationInformation(data.booking, true) : of(null))));
  }
}
