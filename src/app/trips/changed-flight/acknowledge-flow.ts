import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, switchMap, throwIfEmpty } from 'rxjs';
import { BookingVisits } from '../../core/booking/booking-visits';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { MobileAcknowledgeChangesRoutes } from '../../core/navigation/routes';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { TripOrder } from '../../travel-commerce/cars/trip-order';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';

/** Accepts new times that a rental car doesn't fit: the car is given up, another one can be had, and the payment closes the case. */
@Injectable({ providedIn: 'root' })
export class AcknowledgeFlow {
  private readonly visits = inject(BookingVisits);
  private readonly cars = inject(CarCancelService);
  private readonly orders = inject(TripOrder);
  private readonly storage = inject(StorageService);
  private readonly navigation = inject(NavController);

  /** Delivers once the flow's first page is open. Nothing lasts before its payment. */
  startAcknowledgeFlow({ retrieveBookingRequest, relevantFlightStatusResults }: ChangedFlightInfo): Observable<true> {
    return this.visits.during(retrieveBookingRequest, (booking, keep) =>
      this.giveUpCar(booking).pipe(
        switchMap(() =>
          this.storage.setItem(
            AppStorageKey.ScAcknowledgeData,
            relevantFlightStatusResults.map(({ journey }) => journey.journeyKey),
          ),
        ),
        switchMap(() => {
          // With the name a reload finds the trip again, and back leads to it.
          const queryParams = { flow: Flows.AcknowledgeChange, ...retrieveBookingRequest };
          return this.navigation.navigateForward(MobileAcknowledgeChangesRoutes.Extras, { queryParams });
        }),
        map((hasOpened): true => {
          if (!hasOpened) throw new Error('The page for a new rental car did not open.');
          keep();
          return true;
        }),
      ),
    );
  }

  /**
   * A flight that is late has not left yet, whatever the timetable says: only its status tells that the car can still go. The following
   * pages know from the session's order which car went.
   */
  private giveUpCar(booking: Booking): Observable<unknown> {
    const known$ = forkJoin([this.cars.getFlightStatus(booking), this.orders.read(booking)]);
    return known$.pipe(
      catchError(() => of(null)),
      switchMap(() => this.cars.cancelExistingCarRental(booking).pipe(throwIfEmpty())),
    );
  }
}
