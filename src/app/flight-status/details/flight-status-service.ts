import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { bareFlightNumber } from '../../core/model/flights/flight-number';

export interface Waypoint {
  latitude: number;
  longitude: number;
  /** In feet. */
  altitude?: number | null;
  /** In knots. */
  airSpeed?: number | null;
  timeOverWaypoint: string;
}

/** The planned route of a leg, and the part already flown. */
export interface FlightRoute {
  flightNumber: string;
  origin: string;
  destination: string;
  plannedWaypoints: Waypoint[];
  actualWaypoints: Waypoint[];
  /** Set when the flight was not found. */
  error?: string | null;
}

/** Requests the routes of flights from the gateway. */
@Injectable({ providedIn: 'root' })
export class FlightStatusService {
  private readonly api = inject(VexaApiService);

  /** `std` is the scheduled departure in UTC. */
  getFlightRoute(flightNumber: string, origin: string, destination: string, std: string): Observable<FlightRoute> {
    const params = { flightNumber: bareFlightNumber(flightNumber), origin, destination, std };
    return this.api.getRequest<FlightRoute>('public/flight-route', VexaServiceName.OperationsService, { params });
  }
}
