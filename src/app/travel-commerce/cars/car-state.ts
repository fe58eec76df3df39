import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { TravelCommerceParticipant } from '../../core/model/booking/purchase';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import type { CarPersonalizationOption } from '../api/tc-order-service';
import { ChosenExtras } from '../chosen-extras';
import { carInCart } from './car-items';
import type { CarRentalLocationInfo } from './car-locations';
import type { Car } from './car-offers';

/** The chosen rental car with everything that belongs to it. Only the rental car services use this class. */
@Injectable({ providedIn: 'root' })
export class CarState {
  private readonly store = inject(StoreService);
  private readonly chosen = inject(ChosenExtras);

  readonly selectedCar = new BehaviorSubject<Car | null>(null);
  readonly driver = new BehaviorSubject<TravelCommerceParticipant | null>(null);
  /** The extras available at the rental desk. */
  readonly personalization = new BehaviorSubject<CarPersonalizationOption[]>([]);
  readonly locations = new BehaviorSubject<CarRentalLocationInfo | null>(null);
  /** Whether a car is being added or removed. */
  readonly isBusy = new BehaviorSubject(false);

  get order() {
    return this.store.travelCommerceOrderSubject.value;
  }

  /** The traveller's car, either new or paid for with the booking. */
  get carInCart() {
    return carInCart(this.order, this.chosen.carToCancel());
  }

  /** Whether the order has changes that the booking hasn't taken over. Its amounts are wrong until then, so this survives a reload. */
  get isOrderAhead() {
    return readSession<boolean>(AppStorageKey.TcOrderAhead) ?? false;
  }

  set isOrderAhead(isAhead: boolean) {
    if (isAhead) writeSession(AppStorageKey.TcOrderAhead, true);
    else removeSession(AppStorageKey.TcOrderAhead);
  }

  forgetCar() {
    this.selectedCar.next(null);
    this.driver.next(null);
    this.personalization.next([]);
    this.locations.next(null);
    this.isBusy.next(false);
  }
}
