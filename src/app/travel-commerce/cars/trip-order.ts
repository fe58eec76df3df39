import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, of, switchMap } from 'rxjs';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import type { TravelCommerceItem, TravelCommerceOrder } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import { AddOnType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { TcOrderService } from '../api/tc-order-service';
import { CarCancelService } from './car-cancel-service';
import { findActiveBookingAddOn, findPreCancelItems, isActiveOrderItem, orderItemIsFinalized } from './car-items';
import { CarState } from './car-state';

/** Whether the booking has this car, identified by its company's confirmation number. Until the company confirms it, both have none. */
const isBookedCar = (addOn: AddOn | undefined, { providerConfirmationNumber: number }: TravelCommerceItem) =>
  !!addOn && (addOn.summary?.externalReference || '') === (number || '');

const activeCarsIn = (order: TravelCommerceOrder | null) =>
  (order?.orderItemList ?? []).filter((item) => item.itemTypeCode === OrderItemType.CAR && isActiveOrderItem(item));

/**
 * Reads the session's order for the trip in hand. The session keeps its order when a trip is bought or discarded, so its cars may belong to
 * other flights.
 */
@Injectable({ providedIn: 'root' })
export class TripOrder {
  private readonly orders = inject(TcOrderService);
  private readonly cancel = inject(CarCancelService);
  private readonly state = inject(CarState);
  private readonly store = inject(StoreService);

  read(booking: Booking): Observable<TravelCommerceOrder | null> {
    const booked = booking.recordLocator ? findActiveBookingAddOn(booking.addOns, AddOnType.Car) : undefined;
    return this.fetch().pipe(
      switchMap((order) => this.withoutOtherCars(booking, booked, order)),
      switchMap((order) => this.withBookedCar(booking, booked, order)),
      switchMap((order) => this.markRemoved(booking, order)),
    );
  }

  /** Gives the session a new, empty order. If that fails, the next read does it. */
  reset() {
    this.state.leaveOrder();
    return this.orders.resetOrder();
  }

  private fetch(): Observable<TravelCommerceOrder | null> {
    return this.orders.fetchOrder().pipe(map(({ data }) => data ?? null));
  }

  /** An unpaid car belongs to the flights that it was chosen for, and a paid one to its booking. */
  private withoutOtherCars(booking: Booking, booked: AddOn | undefined, order: TravelCommerceOrder | null) {
    const isOther = (car: TravelCommerceItem) => (orderItemIsFinalized(car) ? !isBookedCar(booked, car) : !this.state.isChosenFor(booking));
    return activeCarsIn(order).some(isOther) ? this.reset().pipe(switchMap(() => this.fetch())) : of(order);
  }

  private withBookedCar(booking: Booking, booked: AddOn | undefined, order: TravelCommerceOrder | null) {
    if (!booked || activeCarsIn(order).some((car) => isBookedCar(booked, car))) return of(order);
    // The next commit cancels the paid car. Read anew, it would look as if it were kept.
    if (findPreCancelItems(order?.orderItemList, OrderItemType.CAR).length) return of(order);
    // Without its car, the order would count as a credit for it. If the company doesn't answer, the order stays unknown.
    this.state.leaveOrder();
    this.store.travelCommerceOrderSubject.next(null);
    return this.cancel.getOrder(booking, booked, true).pipe(switchMap(() => this.fetch()));
  }

  /**
   * Marks the paid car again if the traveller has removed it, because a reload forgets that. If there is also a new car, it replaces the
   * paid one.
   */
  private markRemoved(booking: Booking, order: TravelCommerceOrder | null): Observable<TravelCommerceOrder | null> {
    const cars = activeCarsIn(order);
    const paid = cars.find(orderItemIsFinalized);
    if (!paid || this.cancel.carToCancel) return of(order);
    const before = this.cancel.markBeforeReload(booking, paid);
    const isRemoved = !!before || cars.some((car) => !orderItemIsFinalized(car));
    return isRemoved ? this.cancel.markToCancel(paid, before?.personalizations ?? []).pipe(map(() => order)) : of(order);
  }
}
