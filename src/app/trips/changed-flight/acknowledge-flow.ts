import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, map, of, switchMap, tap, throwIfEmpty } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { BookingVisits } from '../../core/booking/booking-visits';
import { newsOf } from '../../core/booking/news-of';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { MobileAcknowledgeChangesRoutes } from '../../core/navigation/routes';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { TripOrder } from '../../travel-commerce/cars/trip-order';

/**
 * Starts the acceptance of new times that the trip's rental car doesn't fit. The car is cancelled, the traveller can choose another one,
 * and paying accepts the new times.
 */
@Injectable({ providedIn: 'root' })
export class AcknowledgeFlow {
  private readonly visits = inject(BookingVisits);
  private readonly cars = inject(CarCancelService);
  private readonly orders = inject(TripOrder);
  private readonly storage = inject(StorageService);
  private readonly navigation = inject(NavController);

  /**
   * Emits once the flow's first page is open. Nothing is final before the payment. Fails if the flights have changed since the dialog was
   * opened.
   */
  startAcknowledgeFlow(info: ChangedFlightInfo): Observable<true> {
    const { retrieveBookingRequest, relevantFlightStatusResults } = info;
    return this.visits.during(retrieveBookingRequest, (booking, keep) => {
      const news = newsOf(info, booking);
      if (news) throw failureOf({ code: ApiErrorCode.BookingChanged, message: news });
      return this.giveUpCar(booking).pipe(
        switchMap(() =>
          this.storage.setItem(
            AppStorageKey.ScAcknowledgeData,
            relevantFlightStatusResults.map(({ journey }) => journey.journeyKey),
          ),
        ),
        switchMap(() => {
          // The query contains the last name, with which the trip can be found after a reload and through the back button.
          const queryParams = { flow: Flows.AcknowledgeChange, ...retrieveBookingRequest };
          return this.navigation.navigateForward(MobileAcknowledgeChangesRoutes.Extras, { queryParams });
        }),
        map((hasOpened): true => {
          if (!hasOpened) throw new Error('The page for a new rental car did not open.');
          keep();
          return true;
        }),
      );
    });
  }

  /**
   * Cancels the car. Reads the flight's status first, because a late flight may not have left yet although its scheduled time has passed,
   * and the order, from which the following pages know which car it was.
   */
  private giveUpCar(booking: Booking): Observable<unknown> {
    return this.cars.getFlightStatus(booking).pipe(
      tap((status) => this.cars.decide(booking, status)),
      switchMap(() => this.orders.read(booking).pipe(catchError(() => of(null)))),
      switchMap(() => this.cars.cancelExistingCarRental(booking).pipe(throwIfEmpty())),
    );
  }
}
