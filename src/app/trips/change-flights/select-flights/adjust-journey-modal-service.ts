import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, EMPTY, map } from 'rxjs';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { CarCancelService } from '../../../travel-commerce/cars/car-cancel-service';
import { FlightCancellationModalService } from '../../warnings/flight-cancellation-modal-service';
import { AdjustJourneyService } from '../adjust-journey-service';
import { isDisturbed } from '../disturbed-flight';
import { getCarCancelModalText } from './car-warning';

/** Starts the change of the selected flights, after warning about a car or a hotel. */
@Injectable({ providedIn: 'root' })
export class AdjustJourneyModalService {
  private readonly adjust = inject(AdjustJourneyService);
  private readonly warnings = inject(FlightCancellationModalService);
  private readonly cars = inject(CarCancelService);
  private readonly message = failureMessage();

  /** Emits the page on which the first new flight is chosen, or nothing if the traveller cancels. */
  setAdjustJourneys(flags: readonly boolean[]): Observable<string> {
    return defer(() => {
      const trip = this.adjust.trip();
      if (!trip) return EMPTY;
      this.message.close();
      if (!flags.includes(true)) {
        this.message.tell('You must select a trip to change', { timeout: 5000 });
        return EMPTY;
      }
      const changedOrCanceled = flags.some((_, i) => isDisturbed(trip, i));
      const car = this.cars.decide(trip.booking, trip.flightStatusResults[0], flags[0]);
      const text = getCarCancelModalText(changedOrCanceled, car?.summary?.total ?? 0);
      return this.warnings.confirm(trip.booking, !!car, { text }).pipe(map(() => this.startAdjustJourney(flags)));
    });
  }

  private startAdjustJourney(flags: readonly boolean[]) {
    this.adjust.setAdjustingJourneys(flags);
    return this.adjust.initialAdjustJourneyRoute();
  }
}
