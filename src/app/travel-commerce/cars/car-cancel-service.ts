import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of, switchMap, tap } from 'rxjs';
import { StatusService } from '../../core/flight-status/status-service';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import { hasFirstJourneyFlown } from '../../core/model/booking/booking-predicates';
import { getOrderItemPrice } from '../../core/model/booking/order-item-price';
import type { TravelCommerceItem, TravelCommerceOrder } from '../../core/model/booking/purchase';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { getEditJourneyInfo } from '../../core/model/flights/journey-restrictions';
import { AddOnType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { TravelCommerceAction } from '../api/order-codes';
import type { CarPersonalizationOption } from '../api/tc-order-service';
import { TcOrderService } from '../api/tc-order-service';
import { ChosenExtras } from '../chosen-extras';
import { CancelCarService } from './cancel-car-service';
import { findActiveBookingAddOn, isActiveOrderItem } from './car-items';
import type { Car } from './car-offers';

/** The paid car that the traveller removed, with its extras. */
export interface CarCancelRecord {
  carToCancel: TravelCommerceItem | null;
  personalizations: CarPersonalizationOption[] | null;
}

/**
 * Knows whether a booking's paid car can be cancelled, and remembers that the traveller removed it. The car is cancelled only when the
 * change is saved.
 */
@Injectable({ providedIn: 'root' })
export class CarCancelService {
  private readonly store = inject(StoreService);
  private readonly orders = inject(TcOrderService);
  private readonly flights = inject(StatusService);
  private readonly cancellation = inject(CancelCarService);
  private readonly chosen = inject(ChosenExtras);

  private booking: Booking | null = null;
  private bookedOrder: TravelCommerceOrder | null = null;
  private flightStatus: { journeyKey: string; result: FlightStatusResult } | null = null;

  constructor() {
    // A mark left over for another trip or traveller would cancel a car that nobody removed.
    this.store.bookingReset$.subscribe(() => this.resetService());
    this.store.onLogOut$.subscribe(() => this.clearCancelData());
  }

  get carToCancel(): TravelCommerceItem | null {
    return this.chosen.carToCancel() ?? null;
  }

  /** What the cancellation saves, as a negative amount. */
  get carPrice() {
    return getOrderItemPrice(this.carToCancel, true) ?? 0;
  }

  /** The session's order, or else the order that the booking was bought with. */
  get order(): TravelCommerceOrder | null {
    return this.store.travelCommerceOrderSubject.value ?? this.bookedOrder;
  }

  /** Prepares for a committed booking. Does nothing for the same booking again, so that a marked car stays marked. */
  initializeService(booking: Booking | null | undefined): Observable<null> {
    return defer(() => {
      if (!booking || booking.recordLocator === this.booking?.recordLocator) return of(null);
      this.resetService();
      const car = findActiveBookingAddOn(booking.addOns, AddOnType.Car);
      const known$: Observable<unknown> = car ? forkJoin([this.getOrder(booking, car), this.getFlightStatus(booking)]) : of(null);
      // Sets the booking only now, so that a failed read is repeated next time.
      return known$.pipe(
        tap(() => (this.booking = booking)),
        map(() => null),
      );
    });
  }

  /** The booking's car, if it can still be cancelled. `forced` skips the checks of the flight, which is being cancelled too. */
  findCancelEligibleCar(booking: Booking | null | undefined, forced = false): AddOn | undefined {
    const [first] = booking?.journeys ?? [];
    const isTooLate = () =>
      hasFirstJourneyFlown(booking) || (!!first && !getEditJourneyInfo(first, this.statusOf(first.journeyKey)).canEdit);
    return !booking || (!forced && isTooLate()) ? undefined : findActiveBookingAddOn(booking.addOns, AddOnType.Car);
  }

  /** Cancels the booking's car, whichever one was marked. After a failure the car stays marked, so that the traveller can try again. */
  cancelExistingCarRental(booking: Booking): Observable<unknown> {
    if (!this.findCancelEligibleCar(booking)) return of(null);
    return this.cancellation.cancelTravelCommerceCar(booking.recordLocator ?? '').pipe(
      // Reads the order again, so that it shows the cancellation too. Otherwise the car would seem to be kept once the mark is gone.
      switchMap((answer) => this.readOrderAnew().pipe(map(() => answer))),
      tap(() => this.clearCancelData()),
    );
  }

  markToCancel(car: Car, personalizations: CarPersonalizationOption[]): Observable<null> {
    return defer(() => {
      const isMeant = (item: TravelCommerceItem) =>
        item.orderItemCommitAction === TravelCommerceAction.None && isActiveOrderItem(item) && item.itemId === car.itemId;
      this.chosen.carToCancel.set(this.order?.orderItemList?.find(isMeant));
      const record: CarCancelRecord = { carToCancel: this.carToCancel, personalizations };
      // Kept no longer than the page, because it contains the driver's name and birthday.
      writeSession(AppStorageKey.TcCancelData, record);
      return of(null);
    });
  }

  /** Removes the mark, and emits what was marked. */
  unmarkToCancel(): Observable<CarCancelRecord | null> {
    return defer(() => {
      const record = readSession<CarCancelRecord>(AppStorageKey.TcCancelData);
      this.clearCancelData();
      return of(record);
    });
  }

  getFlightStatus(booking: Booking): Observable<FlightStatusResult | null> {
    const [journey] = booking.journeys;
    const known = journey && this.statusOf(journey.journeyKey);
    if (!journey || known) return of(known ?? null);
    return this.flights
      .getTripInformationByJourney(journey)
      .pipe(tap((result) => (this.flightStatus = { journeyKey: journey.journeyKey, result })));
  }

  /** Finds the order that the car was bought with. */
  getOrder({ recordLocator }: Booking, { order }: AddOn, storeToSession = false) {
    const { first: firstName, last: lastName } = order?.customer?.name ?? {};
    return this.orders
      .getOrder({ recordLocator, firstName, lastName }, storeToSession)
      .pipe(tap((answer) => (this.bookedOrder = answer.data ?? null)));
  }

  clearCancelData() {
    this.chosen.carToCancel.set(undefined);
    removeSession(AppStorageKey.TcCancelData);
  }

  /** Forgets the mark and the booking that it was for. */
  resetService() {
    this.clearCancelData();
    this.booking = null;
    this.bookedOrder = null;
    this.flightStatus = null;
  }

  private readOrderAnew(): Observable<unknown> {
    return this.store.travelCommerceOrderSubject.value ? this.orders.fetchOrder().pipe(catchError(() => of(null))) : of(null);
  }

  private statusOf(journeyKey: string) {
    return this.flightStatus?.journeyKey === journeyKey ? this.flightStatus.result : null;
  }
}
