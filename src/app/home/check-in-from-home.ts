import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, filter, firstValueFrom, of, switchMap, tap } from 'rxjs';
import { CheckInService } from '../check-in/flow/check-in-service';
import { BookingVisits } from '../core/booking/booking-visits';
import { StationDataAccessService } from '../core/stations/station-data-access-service';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';

/** Opens the check-in from the next trip. */
@Injectable({ providedIn: 'root' })
export class CheckInFromHome {
  private readonly checkIn = inject(CheckInService);
  private readonly visits = inject(BookingVisits);
  private readonly stations = inject(StationDataAccessService);
  private readonly router = inject(Router);

  /** Takes the trip into the session and opens the first page, unless the traveller has moved on in the meantime. */
  begin({ retrieveBookingRequest, statusResult }: NextTripDisplayData): Promise<boolean> {
    const { url } = this.router;
    const start$ = this.visits.during(retrieveBookingRequest, (booking, keep) =>
      this.stations.getBookingStationInformation(booking, true).pipe(
        catchError(() => of(null)),
        filter(() => this.router.url === url),
        switchMap(() => this.checkIn.begin(booking, statusResult.journey.journeyKey, 'next-trip')),
        tap((hasOpened) => hasOpened && keep()),
      ),
    );
    return firstValueFrom(start$, { defaultValue: false });
  }

  /** Resolves with true once the guests have acknowledged the airline's rules of conduct, or if they don't have to. */
  acknowledge({ recordLocator, statusResult }: NextTripDisplayData): Promise<boolean> {
    return firstValueFrom(this.checkIn.acknowledgeRules(recordLocator, statusResult.journey), { defaultValue: false }).then(Boolean);
  }
}
