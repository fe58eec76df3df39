import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { journeyKeysOf } from '../../core/model/booking/booking-keys';
import type { TravelCommerceOrder, TravelCommerceParticipant } from '../../core/model/booking/purchase';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import type { CarPersonalizationOption } from '../api/tc-order-service';
import { ChosenExtras } from '../chosen-extras';
import type { GuestsAsDrivers } from './car-driver';
import { bookedCarPrice, carInCart } from './car-items';
import type { CarRentalLocationInfo } from './car-locations';
import type { Car } from './car-offers';

/** The flights that the traveller has changed the session's order for. */
interface ChosenFor {
  journeyKeys: string;
  /** Whether the order has changes that the booking hasn't taken over. */
  isAhead: boolean;
  /** What the order cost when it was last read. */
  price?: number;
}

/** The guests before they were changed, on the booking with these flights. */
interface FormerGuests {
  journeyKeys: string;
  guests: readonly GuestsAsDrivers[];
}

const FORMER_GUESTS = 'formerGuests';

/** The chosen rental car with everything that belongs to it. Pages use `TravelCommerceService` instead. */
@Injectable({ providedIn: 'root' })
export class CarState {
  private readonly store = inject(StoreService);
  private readonly chosen = inject(ChosenExtras);

  readonly selectedCar = new BehaviorSubject<Car | null>(null);
  readonly driver = new BehaviorSubject<TravelCommerceParticipant | null>(null);
  /** Whether the traveller has named the driver, who then also drives the next car that is chosen for this trip. */
  isDriverNamed = false;
  /** The extras available at the rental desk. */
  readonly personalization = new BehaviorSubject<CarPersonalizationOption[]>([]);
  readonly locations = new BehaviorSubject<CarRentalLocationInfo | null>(null);
  /** Whether a car is being added or removed. */
  readonly isBusy = new BehaviorSubject(false);

  constructor() {
    this.store.travelCommerceOrder$.subscribe(({ totalNow: price }) => {
      const record = this.chosenFor(this.store.snapshot().booking);
      if (record) writeSession(AppStorageKey.TcOrderTrip, { ...record, price });
    });
    this.store.bookingReset$.subscribe(() => {
      this.leaveOrder();
      this.formerGuests = [];
    });
  }

  get order() {
    return this.store.travelCommerceOrderSubject.value;
  }

  /** The traveller's car, either new or paid for with the booking. */
  get carInCart() {
    return carInCart(this.order, this.chosen.carToCancel());
  }

  /** Whether the order has changes that the booking in hand hasn't taken over. Its amounts are wrong until then. */
  get isOrderAhead() {
    return !!this.chosenFor(this.store.snapshot().booking)?.isAhead;
  }

  /** Remembers the flights too, also over a reload, because the session keeps its order when these flights are discarded. */
  set isOrderAhead(isAhead: boolean) {
    const { booking } = this.store.snapshot();
    const before = this.chosenFor(booking);
    const record: ChosenFor = { ...before, journeyKeys: journeyKeysOf(booking), isAhead };
    if (isAhead || before) writeSession(AppStorageKey.TcOrderTrip, record);
  }

  /**
   * The guests before each change that the rental company may not have heard of, the last change at the end. One of them may still be the
   * driver, also after a reload.
   */
  get formerGuests() {
    const record = readSession<FormerGuests>(FORMER_GUESTS);
    return record?.journeyKeys === journeyKeysOf(this.store.snapshot().booking) ? record.guests : [];
  }

  set formerGuests(guests: readonly GuestsAsDrivers[]) {
    const journeyKeys = journeyKeysOf(this.store.snapshot().booking);
    if (guests.length) writeSession(FORMER_GUESTS, { journeyKeys, guests } satisfies FormerGuests);
    else removeSession(FORMER_GUESTS);
  }

  /**
   * What the traveller's car costs, in dollars. If the rental company doesn't answer, its last answer counts, because the booking will take
   * over a new car all the same.
   */
  priceOf(order: TravelCommerceOrder | null, booking: Booking | null) {
    return order ? (order.totalNow ?? 0) : (this.chosenFor(booking)?.price ?? bookedCarPrice(booking));
  }

  /** Whether the unpaid car in the session's order was chosen for the flights of this booking. */
  isChosenFor(booking: Booking) {
    return !!this.chosenFor(booking);
  }

  /** From now on, an unpaid car in the session's order belongs to no trip. */
  leaveOrder() {
    removeSession(AppStorageKey.TcOrderTrip);
  }

  forgetDriver() {
    this.driver.next(null);
    this.isDriverNamed = false;
  }

  forgetCar() {
    this.selectedCar.next(null);
    this.forgetDriver();
    this.personalization.next([]);
    this.locations.next(null);
    this.isBusy.next(false);
  }

  private chosenFor(booking: Booking | null): ChosenFor | null {
    const record = readSession<ChosenFor>(AppStorageKey.TcOrderTrip);
    return record && record.journeyKeys === journeyKeysOf(booking) ? record : null;
  }
}
