import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, EMPTY, map } from 'rxjs';
import type { AddOn, Booking } from '../../../core/model/booking/booking';
import { AddOnType } from '../../../core/model/wire-enums';
import { StationClock } from '../../../core/stations/station-clock';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { CarCancelService } from '../../../travel-commerce/cars/car-cancel-service';
import { carPriceOf, findActiveBookingAddOn } from '../../../travel-commerce/cars/car-items';
import { FlightCancellationModalService } from '../../warnings/flight-cancellation-modal-service';
import { AdjustJourneyService } from '../adjust-journey-service';
import { isDisturbed } from '../disturbed-flight';
import { getCarCancelModalText, getCarStaysWords } from './car-warning';

/** Starts the change of the selected flights, after warning about a car or a hotel. */
@Injectable({ providedIn: 'root' })
export class AdjustJourneyModalService {
  private readonly adjust = inject(AdjustJourneyService);
  private readonly warnings = inject(FlightCancellationModalService);
  private readonly cars = inject(CarCancelService);
  private readonly clock = inject(StationClock);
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
      const rented = car ?? this.findCarInUse(trip.booking);
      const words = !car && rented ? getCarStaysWords(rented) : { text: getCarCancelModalText(changedOrCanceled, carPriceOf(car)) };
      return this.warnings.confirm(trip.booking, !!rented, words).pipe(map(() => this.startAdjustJourney(flags)));
    });
  }

  /** The booking's car, unless it has already been returned. */
  private findCarInUse({ addOns }: Booking): AddOn | undefined {
    const car = findActiveBookingAddOn(addOns, AddOnType.Car);
    const { endDate, endLocation } = car?.summary ?? {};
    return endDate && endDate > this.clock.now(endLocation) ? car : undefined;
  }

  private startAdjustJourney(flags: readonly boolean[]) {
    this.adjust.setAdjustingJourneys(flags);
    return this.adjust.initialAdjustJourneyRoute();
  }
}
