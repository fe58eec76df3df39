import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { of, switchMap } from 'rxjs';
import { BookingDataService } from '../api/booking-data-service';
import type { StationInformationMap } from '../model/resources';
import { StationDataAccessService } from '../state/station-data-access-service';

/** Reads the booking of a session that is taken up again. Nobody else waits for what that needs. */
@Injectable({ providedIn: 'root' })
export class StoredBooking {
  private readonly bookings = inject(BookingDataService);
  private readonly stations = inject(StationDataAccessService);

  read(): Observable<StationInformationMap | null> {
    return this.bookings
      .getBookingFromState()
      .pipe(switchMap(({ data }) => (data?.booking ? this.stations.getBookingStationInformation(data.booking, true) : of(null))));
  }
}
