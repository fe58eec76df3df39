import { computed, inject, Injectable } from '@angular/core';
import { catchError, of } from 'rxjs';
import type { FlightStatusDetails } from '../../flight-status/details/flight-status-details-service';
import { FlightStatusDetailsService } from '../../flight-status/details/flight-status-details-service';
import { flightTrack } from '../../flight-status/details/flight-track';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { loadEachVisit } from '../../ui/page/load-each-visit';

const FAILED = 'Unable to load flight information. Please try again.';
const NO_FLIGHT: FlightStatusDetails = { stationInformation: {}, standbyLists: {}, flightPositions: {}, plannedRoutes: {} };

/** What the map draws of the flight that the page's address names. It belongs to a page, and is read anew at each visit: the next flight is another one. */
@Injectable()
export class FlightMapService {
  private readonly details = inject(FlightStatusDetailsService);
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);

  private readonly load = loadEachVisit(() => this.details.getDetails().pipe(catchError((failure: unknown) => this.tellOf(failure))));
  /** Without a flight where none was found; undefined until that is known. */
  readonly flightStatusDetails = this.load.value;
  private readonly track = computed(() => flightTrack(this.flightStatusDetails() ?? NO_FLIGHT));
  readonly flightStations = computed(() => this.track().stations);
  readonly plannedRoute = computed(() => this.track().plannedRoute);
  readonly flightPositions = computed(() => this.track().flightPositions);

  /** The world without the flight is still a map, and the figures beside it don't need it. */
  private tellOf(failure: unknown) {
    this.errors.processError(failure);
    void this.notifications.showNotification(FAILED, { type: NotificationType.Error });
    return of(NO_FLIGHT);
  }
}
