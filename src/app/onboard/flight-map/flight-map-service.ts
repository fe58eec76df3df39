import { computed, inject, Injectable } from '@angular/core';
import { catchError, of } from 'rxjs';
import type { FlightStatusDetails } from '../../flight-status/details/flight-status-details-service';
import { FlightStatusDetailsService } from '../../flight-status/details/flight-status-details-service';
import { flightTrack } from '../../flight-status/details/flight-track';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { loadEachVisit } from '../../ui/page/load-each-visit';

const FAILED = 'Unable to load flight information. Please try again.';
const NO_FLIGHT: FlightStatusDetails = { stationInformation: {}, standbyLists: {}, flightPositions: {}, plannedRoutes: {} };

/**
 * What the map shows of the flight in the page's address. Each page has its own instance, which reads the flight again at each visit,
 * because the next flight is a different one.
 */
@Injectable()
export class FlightMapService {
  private readonly details = inject(FlightStatusDetailsService);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);

  private readonly load = loadEachVisit(() => this.details.getDetails().pipe(catchError((failure: unknown) => this.tellOf(failure))));
  /** Contains no flight if none was found; undefined until that is known. */
  readonly flightStatusDetails = this.load.value;
  private readonly track = computed(() => flightTrack(this.flightStatusDetails() ?? NO_FLIGHT));
  readonly flightStations = computed(() => this.track().stations);
  readonly plannedRoute = computed(() => this.track().plannedRoute);
  readonly flightPositions = computed(() => this.track().flightPositions);

  /** Even without the flight, the world is still a map, and the figures beside it don't depend on it. */
  private tellOf(failure: unknown) {
    this.errors.processError(failure);
    this.message.tell(FAILED);
    return of(NO_FLIGHT);
  }
}
