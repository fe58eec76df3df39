import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, of, switchMap, tap } from 'rxjs';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import type { TravelCommerceItem, TravelCommerceOrder } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import { AddOnType } from '../../core/model/wire-enums';
import { TcOrderService } from '../api/tc-order-service';
import { CarCancelService } from './car-cancel-service';
import { findActiveBookingAddOn, findPreCommitItems, isActiveOrderItem, orderItemIsFinalized } from './car-items';

/** Whether the booking has this car, identified by its company's confirmation number. */
const isBookedCar = (addOn: AddOn | undefined, { providerConfirmationNumber: number }: TravelCommerceItem) =>
  !!addOn && (!addOn.summary?.externalReference || addOn.summary.externalReference === number);

/** Reads the session's order for the trip in hand. After a purchase, the session still contains the previous trip's order. */
@Injectable({ providedIn: 'root' })
export class TripOrder {
  private readonly orders = inject(TcOrderService);
  private readonly cancel = inject(CarCancelService);
  /** The session's order belongs to no trip any more, and the airline hasn't created a new one. */
  private isStale = false;

  read(booking: Booking): Observable<TravelCommerceOrder | null> {
    const order$ = this.isStale ? this.renew() : this.fetch();
    return order$.pipe(
      switchMap((order) => this.asOf(booking, order)),
      switchMap((order) => this.markReplaced(order)),
    );
  }

  /** Abandons the order, so that the next read starts with a new one. */
  giveUp() {
    this.isStale = true;
  }

  /** Gives the session a new, empty order. After a failure, the next read tries again. */
  reset() {
    this.giveUp();
    return this.orders.resetOrder().pipe(tap(() => (this.isStale = false)));
  }

  private fetch(): Observable<TravelCommerceOrder | null> {
    return this.orders.fetchOrder().pipe(map(({ data }) => data ?? null));
  }

  private renew() {
    return this.reset().pipe(switchMap(() => this.fetch()));
  }

  private asOf(booking: Booking, order: TravelCommerceOrder | null): Observable<TravelCommerceOrder | null> {
    const cars = (order?.orderItemList ?? []).filter(({ itemTypeCode }) => itemTypeCode === OrderItemType.CAR);
    const booked = booking.recordLocator ? findActiveBookingAddOn(booking.addOns, AddOnType.Car) : undefined;
    const hasBooked = cars.some((car) => !!car.providerConfirmationNumber && isBookedCar(booked, car));
    if (booked?.summary?.externalReference && !hasBooked)
      return this.cancel.getOrder(booking, booked, true).pipe(switchMap(() => this.fetch()));
    const isAnotherTrips = (car: TravelCommerceItem) => orderItemIsFinalized(car) && isActiveOrderItem(car) && !isBookedCar(booked, car);
    return cars.some(isAnotherTrips) ? this.renew() : of(order);
  }

  /** If there is both a paid car and a new one, the traveller removed the paid one. A reload forgets that, so it is marked again. */
  private markReplaced(order: TravelCommerceOrder | null): Observable<TravelCommerceOrder | null> {
    const isNew = findPreCommitItems(order?.orderItemList, OrderItemType.CAR).some(isActiveOrderItem);
    const paid = order?.orderItemList?.find(
      (item) => item.itemTypeCode === OrderItemType.CAR && orderItemIsFinalized(item) && isActiveOrderItem(item),
    );
    return isNew && paid && !this.cancel.carToCancel ? this.cancel.markToCancel(paid, []).pipe(map(() => order)) : of(order);
  }
}
