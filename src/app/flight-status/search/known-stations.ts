import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of } from 'rxjs';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import { getStationCodesOfJourneys } from '../../core/stations/station-codes';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';

/** The stations that a page has read, so that each is requested only once. */
@Injectable()
export class KnownStations {
  private readonly access = inject(StationDataAccessService);
  private readonly known = signal<StationInformationMap>({});
  readonly all = this.known.asReadonly();

  /** Completes once the stations of all journeys are known. If their names can't be read, the flights are shown with codes. */
  getStationInformation(results: readonly FlightStatusResult[]): Observable<void> {
    const missing = getStationCodesOfJourneys(results.map(({ journey }) => journey)).filter((code) => !this.known()[code]);
    if (!missing.length) return of(undefined);
    return this.access.getStationInformation(missing).pipe(
      map((found) => this.known.update((known) => ({ ...known, ...found }))),
      catchError(() => of(undefined)),
    );
  }

  nameOf(code: string) {
    return this.known()[code]?.locationName || code;
  }
}
