import { inject, Injectable } from '@angular/core';
import { retry } from 'rxjs';
import { VexaApiService } from '../../../core/api/vexa-api-service';
import { VexaServiceName } from '../../../core/api/vexa-service-name';

/** The days ("YYYY-MM-DD") with flights, by direction, such as "BOS-SAN". A direction without flights may be missing. */
export interface RouteSchedule {
  routes: Partial<Record<string, string[]>>;
}

/** Loads the days on which the airline flies a route, regardless of fares. */
@Injectable({ providedIn: 'root' })
export class ScheduleDateService {
  private readonly api = inject(VexaApiService);

  getRouteDates(origin: string, destination: string) {
    return this.api
      .getRequest<RouteSchedule>(`v1/schedule/dates/${origin}/${destination}`, VexaServiceName.Homebase)
      .pipe(retry({ count: 2, delay: 1000 }));
  }
}
