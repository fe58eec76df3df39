import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, switchMap, take, tap } from 'rxjs';
import { MobileModifyRoutes } from '../../../core/navigation/routes';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import type { CarAvailabilityItem } from '../../../travel-commerce/api/car-availability';
import type { RentalTermsData } from '../../../travel-commerce/cars/booked/terms-and-conditions';
import { TermsAndConditions } from '../../../travel-commerce/cars/booked/terms-and-conditions';
import { TravelCommerceService } from '../../../travel-commerce/cars/travel-commerce-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { EditTrip } from '../edit-trip';
import { ManageTripService } from '../manage-trip-service';

/** Adds a rental car to the trip, and shows the terms of the one it has. */
@Injectable()
export class TripCar {
  private readonly manage = inject(ManageTripService);
  private readonly edit = inject(EditTrip);
  private readonly cars = inject(TravelCommerceService);
  private readonly dialogs = inject(DialogService);
  private readonly notifications = inject(NotificationService);

  /** Adds the car to the trip in the session, and opens the extras, where the traveller can see and pay for it. */
  addCarRental(car: CarAvailabilityItem) {
    const tellSuccess = () =>
      void this.notifications.showNotification('Qira. Your car rental has been added.', { type: NotificationType.Success });
    const add = () => this.add(car).pipe(tap(tellSuccess));
    this.edit.editBooking(
      undefined,
      MobileModifyRoutes.Extras,
      {},
      add,
      'An error occurred while adding your car. Please try again later.',
    );
  }

  showCarTC() {
    const data: RentalTermsData = { termsAndConditions: this.manage.trip()?.activeCarOnBooking?.order?.terms };
    this.dialogs.open(TermsAndConditions, { title: 'carTermsAndConditionsModal', data });
  }

  /** The cart has to be initialised with the trip first. It doesn't need to search for cars, because this one has its own dates. */
  private add(car: CarAvailabilityItem): Observable<unknown> {
    return defer(() => {
      this.cars.initialize(true, true);
      return this.cars.serviceInitialized$.pipe(
        take(1),
        switchMap(() => this.cars.addCarToCart(car)),
      );
    });
  }
}
