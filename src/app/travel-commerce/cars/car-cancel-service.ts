import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of, switchMap, takeUntil, tap } from 'rxjs';
import { StatusService } from '../../core/flight-status/status-service';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import { getChargedPrice } from '../../core/model/booking/order-item-price';
import type { TravelCommerceItem, TravelCommerceOrder } from '../../core/model/booking/purchase';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { subtractAmounts } from '../../core/model/money/amounts';
import { AddOnType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { TravelCommerceAction } from '../api/order-codes';
import type { CarPersonalizationOption } from '../api/tc-order-service';
import { TcOrderService } from '../api/tc-order-service';
import { ChosenExtras } from '../chosen-extras';
import { CancelCarService } from './cancel-car-service';
import { findCancelEligibleCar, isTooLateToCancelCar } from './cancel-eligible-car';
import { findActiveBookingAddOn, isActiveOrderItem } from './car-items';
import type { Car } from './car-offers';

/** The paid car that the traveller removed, with its extras. */
export interface CarCancelRecord {
  recordLocator: string | null | undefined;
  carToCancel: TravelCommerceItem | null;
  personalizations: CarPersonalizationOption[] | null;
}

/** Whether a change of flights also cancels the trip's car. */
interface CarOfChange {
  recordLocator: string | null | undefined;
  isCancelled: boolean;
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
    return subtractAmounts(0, getChargedPrice(this.carToCancel));
  }

  /** The session's order, or else the order that the booking was bought with. */
  get order(): TravelCommerceOrder | null {
    return this.store.travelCommerceOrderSubject.value ?? this.bookedOrder;
  }

  /** Prepares for a committed booking. Does nothing for the same booking again, so that a marked car stays marked. */
  initializeService(booking: Booking | null | undefined): Observable<null> {
    return defer(() => {
      if (!booking || booking.recordLocator === this.booking?.recordLocator) return of(null);
      this.forget();
      const car = findActiveBookingAddOn(booking.addOns, AddOnType.Car);
      const known$: Observable<unknown> = car ? forkJoin([this.getOrder(booking, car), this.getFlightStatus(booking)]) : of(null);
      // Sets the booking only now, so that a failed read is repeated next time.
      return known$.pipe(
        tap(() => (this.booking = booking)),
        map(() => null),
        // A late answer belongs to a trip that the traveller has left.
        takeUntil(this.store.bookingReset$),
      );
    });
  }

  /** Whether the car of the booking that the service was initialised for can't be cancelled any more. */
  get isTooLate() {
    const [first] = this.booking?.journeys ?? [];
    return !!this.booking && !!first && isTooLateToCancelCar(this.booking, this.statusOf(first.journeyKey));
  }

  /**
   * Decides whether a change or cancellation of flights also cancels the trip's car, and returns that car. The answer counts until the next
   * decision, also after a reload, so that the car is cancelled exactly when the traveller was warned, however long the choice takes.
   */
  decide(booking: Booking, status: KnownStatus, isForced = false): AddOn | undefined {
    const car = findCancelEligibleCar(booking, status, isForced);
    const decision: CarOfChange = { recordLocator: booking.recordLocator, isCancelled: !!car };
    writeSession(AppStorageKey.TcCarOfChange, decision);
    return car;
  }

  /** Whether the booking's car is cancelled with its flights. */
  goesWithFlights(booking: Booking): boolean {
    const decision = readSession<CarOfChange>(AppStorageKey.TcCarOfChange);
    if (decision && decision.recordLocator === booking.recordLocator) return decision.isCancelled;
    return !!findCancelEligibleCar(booking, this.statusOf(booking.journeys[0]?.journeyKey));
  }

  /**
   * Cancels the booking's car if the traveller has removed it or it goes with the flights. After a failure the car stays marked, so that
   * the traveller can try again.
   */
  cancelExistingCarRental(booking: Booking): Observable<unknown> {
    const hasCar = !!findActiveBookingAddOn(booking.addOns, AddOnType.Car);
    if (!hasCar || !(this.carToCancel || this.isRemoved(booking) || this.goesWithFlights(booking))) return of(null);
    return this.cancellation.cancelTravelCommerceCar(booking.recordLocator ?? '').pipe(
      // Reads the order again, so that it shows the cancellation too. Otherwise the car would seem to be kept once the mark is gone.
      switchMap((answer) => this.readOrderAnew().pipe(map(() => answer))),
      tap(() => this.clearCancelData()),
    );
  }

  /** Whether the traveller has removed the booking's car, perhaps before a reload, and the cancellation hasn't been sent yet. */
  isRemoved({ recordLocator }: Booking): boolean {
    const record = readSession<CarCancelRecord>(AppStorageKey.TcCancelData);
    return !!record?.carToCancel && record.recordLocator === recordLocator;
  }

  markToCancel(car: Car, personalizations: CarPersonalizationOption[]): Observable<null> {
    return defer(() => {
      const isMeant = (item: TravelCommerceItem) =>
        item.orderItemCommitAction === TravelCommerceAction.None && isActiveOrderItem(item) && item.itemId === car.itemId;
      this.chosen.carToCancel.set(this.order?.orderItemList?.find(isMeant));
      const { recordLocator } = this.store.snapshot().booking ?? {};
      const record: CarCancelRecord = { recordLocator, carToCancel: this.carToCancel, personalizations };
      // Kept no longer than the tab, because it contains the driver's name and birthday.
      writeSession(AppStorageKey.TcCancelData, record);
      return of(null);
    });
  }

  /** The mark that this car had before a reload, or before the login that its cancellation needs. */
  markBeforeReload({ recordLocator }: Booking, { itemId }: TravelCommerceItem): CarCancelRecord | null {
    const record = readSession<CarCancelRecord>(AppStorageKey.TcCancelData);
    return record?.recordLocator === recordLocator && record?.carToCancel?.itemId === itemId ? record : null;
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
    this.forget();
  }

  private forget() {
    this.chosen.carToCancel.set(undefined);
    this.booking = null;
    this.bookedOrder = null;
    this.flightStatus = null;
  }

  private readOrderAnew(): Observable<unknown> {
    return this.store.travelCommerceOrderSubject.value ? this.orders.fetchOrder().pipe(catchError(() => of(null))) : of(null);
  }

  private statusOf(journeyKey: string | undefined) {
    return (this.flightStatus?.journeyKey === journeyKey && this.flightStatus?.result) || null;
  }
}
