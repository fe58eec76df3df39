/*
 * Asks the gateway to describe stations and turns its list into a map keyed by IATA code. For a
 * booking, the codes are first gathered from the legs of its journeys, plus the hotel's station,
 * and the result can also be put into the store. Nothing is requested until the caller subscribes,
 * and each subscription asks again.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, tap } from 'rxjs';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { Booking } from '../model/booking/booking';
import type { StationInformation, StationInformationMap } from '../model/resources';
import { StoreService } from '../state/store-service';
import { STATION_INFORMATION } from './resource-documents';
import { getStationCodesOfJourneys } from './station-codes';

interface Answer {
  stationInformation?: { stations?: StationInformation[] | null } | null;
}

/** Loads the descriptions of stations. */
@Injectable({ providedIn: 'root' })
export class StationDataAccessService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  /**
   * Emits a map that may lack some of the requested codes: a station without an IATA code is
   * dropped, and one the gateway doesn't return has no entry.
   */
  getStationInformation(stationCodes: string[]): Observable<StationInformationMap> {
    // Spreading makes a new request object, so the shared document never carries the codes of an
    // earlier call.
    const request = { ...STATION_INFORMATION, variables: { stationCodes } };
    const options = { withAuth: false, isPublic: true, graphPath: true };
    return this.api.graphQuery<Answer>(request, VexaServiceName.BookingService, options).pipe(
      map(({ data }) => {
        // An answer without `data` becomes an error, whereas `data` without stations gives an
        // empty map.
        if (!data) throw new Error('No station information');
        const stations = data.stationInformation?.stations ?? [];
        return Object.fromEntries(stations.filter((each) => each.iataStationCode).map((each) => [each.iataStationCode, each]));
      }),
    );
  }

  /** Describes every station in the booking, and the hotel's if there is one. */
  getBookingStationInformation(
    booking: Booking,
    intoStore: boolean,
    hotelBooking?: { itinerary?: { destination_station?: string | null } | null } | null,
  ): Observable<StationInformationMap> {
    const hotelStation = hotelBooking?.itinerary?.destination_station;
    // A missing or empty hotel station adds nothing. One that the journeys already contain isn't
    // requested twice.
    const codes = getStationCodesOfJourneys(booking.journeys, hotelStation ? [hotelStation] : []);
    return this.getStationInformation(codes).pipe(
      tap((stations) => {
        // The new map is passed on whole, not merged with the one before. The caller receives it
        // either way.
        if (intoStore) this.store.stationInformationSubject.next(stations);
      }),
    );
  }
}
