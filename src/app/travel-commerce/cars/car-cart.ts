import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, shareReplay, switchMap, takeLast, takeUntil, tap, throwError } from 'rxjs';
import { isOutcomeUnknown } from '../../core/api/failure';
import type { Booking } from '../../core/model/booking/booking';
import { getOrderItemPrice } from '../../core/model/booking/order-item-price';
import type { TravelCommerceItem, TravelCommerceOrder, TravelCommerceParticipant } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import { inDollars } from '../../core/model/money/whole-prices';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import type { CarAvailabilityItem, CarQuote } from '../api/car-availability';
import { TcItemsService } from '../api/tc-items-service';
import type { ParameterValue } from '../api/tc-order-client';
import { TcOrderService } from '../api/tc-order-service';
import type { TcAnswer } from '../api/tc-request';
import { CarCancelService } from './car-cancel-service';
import {
  chooseDriver,
  customerOf,
  driverHasRequiredFields,
  driverOf,
  driversOf,
  followGuests,
  getTemporaryPrimaryParticipant,
  haveSameDrivers,
  isPrimaryParticipantBirhdateValid,
  isSameDriver,
} from './car-driver';
import { findPreCommitItems, isActiveOrderItem } from './car-items';
import { locationsOfItem, locationsOfQuote } from './car-locations';
import type { Car } from './car-offers';
import { getOrderItemFromAvailability, isCarSameAsPreviouslyCommitted } from './car-offers';
import { buildCarQuoteRequestBody } from './car-request';
import { CarState } from './car-state';

const { Error: Failure, Success } = NotificationType;

/** Identifies the driver's place in a car of the order. */
function participantKeyOf({ orderItemParticipantList }: TravelCommerceItem) {
  const participants = orderItemParticipantList ?? [];
  return (participants.find(({ isPrimary }) => isPrimary) ?? participants[0])?.key;
}

function refuseNoOrder({ data }: TcAnswer<TravelCommerceOrder>) {
  if (!data) throw new Error('Order not found');
}

/** Tells the rental company which flight its customer arrives on. */
function arrivalFlight({ journeys: [journey] }: Booking): ParameterValue[] {
  const flight = journey?.segments.at(-1)?.identifier?.identifier ?? 'Error parsing flight number';
  const parameter = (parameterCode: string, parameterDescription: string, value: string) => ({
    parameterCode,
    parameterDescription,
    value,
    parameterTypeCode: 'OIP',
  });
  return [parameter('FLTCR', 'Arrival Flight Carrier Code', 'Q3'), parameter('FLTNUM', 'Arrival Flight Number', flight)];
}

/** Adds rental cars to the session's order and removes them, one at a time because the airline adds the car that it quoted last. */
@Injectable({ providedIn: 'root' })
export class CarCart {
  private readonly store = inject(StoreService);
  private readonly state = inject(CarState);
  private readonly items = inject(TcItemsService);
  private readonly orders = inject(TcOrderService);
  private readonly cancel = inject(CarCancelService);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();

  private underWay?: { name: string; result$: Observable<unknown> };

  /** Requests the quote at once. Everything else follows in order on subscription. */
  addCarToCart(car: Car): Observable<unknown> {
    return this.alone(`add ${car.providerCode} ${car.itemId}`, () => {
      const { booking } = this.store.snapshot();
      if (isCarSameAsPreviouslyCommitted(car, this.state.order)) return this.takeBack();
      if (!booking || !isPrimaryParticipantBirhdateValid(booking)) {
        this.tell('Driver Birthdate is Invalid. Please check the birthdate and try again.', Failure);
        return throwError(() => new Error('Driver Birthdate is Invalid'));
      }
      this.state.isBusy.next(true);
      let key: string | undefined;
      return this.fetchCarQuote(car as CarAvailabilityItem, booking).pipe(
        tap((quoted) => (key = quoted)),
        switchMap((quoted) => this.addQuoted(quoted, booking)),
        tap(() => this.state.selectedCar.next(this.atCurrentPrice(car, key))),
        catchError((error: unknown) => this.takeOut(key).pipe(switchMap(() => throwError(() => error)))),
      );
    });
  }

  /** Deletes the car at once, or only marks it if it is paid for. */
  removeCarFromCart(car: Car): Observable<unknown> {
    return this.alone(`remove ${car.providerCode} ${car.itemId}`, () => {
      if (this.state.order) return this.remove(car);
      // After a failed read, the order's contents are unknown.
      this.state.isBusy.next(true);
      return this.orders.fetchOrder().pipe(
        tap(refuseNoOrder),
        this.toldAsFailure(),
        switchMap(() => this.remove(car)),
      );
    });
  }

  /** Removes the mark from a paid car. */
  takeBack(): Observable<null> {
    return this.cancel.unmarkToCancel().pipe(
      map((record) => {
        const car = record?.carToCancel ?? this.state.carInCart;
        this.state.selectedCar.next(car ?? null);
        // The traveller may have chosen and removed another car since, for other times and another driver.
        if (car) this.takeDetails(car);
        if (record?.personalizations) this.state.personalization.next(record.personalizations);
        return null;
      }),
    );
  }

  /** Chooses the default driver, unless the traveller has named one. */
  establishCarDriver() {
    if (this.state.isDriverNamed) return;
    const { booking, user } = this.store.snapshot();
    this.state.driver.next(chooseDriver(booking, user));
  }

  /** Takes the driver and the locations of a car in the order. */
  takeDetails(car: TravelCommerceItem) {
    const driver = driverOf(car);
    if (driver) this.takeDriver(driver);
    this.state.locations.next(locationsOfItem(car));
  }

  /** Takes the driver from the order. After a reload, only the order still knows whom the traveller has named. */
  private takeDriver(driver: TravelCommerceParticipant) {
    const { booking, user } = this.store.snapshot();
    const defaults = [chooseDriver(booking, user), ...this.state.formerGuests.map(([first]) => first ?? null)];
    if (!this.state.driver.value) this.state.isDriverNamed = !defaults.some((each) => isSameDriver(driver, each));
    this.state.driver.next(driver);
  }

  /** Call this before guests are entered, corrected or replaced, because some of the changes may arrive even if the save fails. */
  rememberGuests(before: Booking) {
    const { user } = this.store.snapshot();
    const others = this.state.formerGuests.filter((guests) => !haveSameDrivers(guests, before, user));
    this.state.formerGuests = [...others, driversOf(before, user)];
  }

  /**
   * Rents the new car to the right guest after guests have been entered, corrected or replaced. `before` is the booking with the former
   * guests, who tell whether one of them was the driver.
   */
  updateDriver(before: Booking): Observable<unknown> {
    this.rememberGuests(before);
    return this.catchUpDriver();
  }

  /**
   * Makes up for every change of the guests that the rental company may not have heard of. Nobody should pay for a car that the company won't
   * hand over.
   */
  catchUpDriver(): Observable<unknown> {
    const { booking, user } = this.store.snapshot();
    const { formerGuests } = this.state;
    if (!booking || !formerGuests.length) return of(null);
    const newCar = () => findPreCommitItems(this.state.order?.orderItemList, OrderItemType.CAR).find(isActiveOrderItem);
    const car$ = this.state.isChosenFor(booking) ? this.orders.fetchOrder().pipe(map(newCar)) : of(undefined);
    return car$.pipe(
      switchMap((car) => {
        const driver = car && driverOf(car);
        if (driver) this.takeDriver(driver);
        // Without a car, this is the driver named for the next one.
        const former = car ? driver : this.state.driver.value;
        const next = former ? followGuests(former, formerGuests, booking, user) : chooseDriver(booking, user);
        this.state.driver.next(next);
        const participantKey = car && participantKeyOf(car);
        const isSame = !!driver && !!next && isSameDriver(driver, next) && driver.emailAddress === next.emailAddress;
        // If an earlier try has failed halfway, the company knows the driver, but not yet who pays.
        if (!participantKey || (isSame && this.state.order?.orderCustomer)) return of(null);
        // Before the traveller pays, the payment page checks whether this driver is old enough.
        this.state.isOrderAhead = true;
        return this.sendPeople(car.key ?? '', participantKey);
      }),
      // If the rental company doesn't answer, the driver is still right unless a guest has changed.
      catchError((error: unknown) =>
        formerGuests.every((guests) => haveSameDrivers(guests, booking, user)) ? of(null) : throwError(() => error),
      ),
      tap(() => (this.state.formerGuests = [])),
    );
  }

  /** Requests the car's price, and emits its key in the order. */
  fetchCarQuote(car: CarAvailabilityItem, booking: Booking): Observable<string> {
    return this.items.fetchQuote(buildCarQuoteRequestBody(car, booking)).pipe(map((answer) => this.keepQuote(answer)));
  }

  /** Sends the customer of the order, if known. */
  addUserAsOrderCustomer(): Observable<unknown> {
    const { booking, user } = this.store.snapshot();
    const customer = customerOf(booking, user, this.state.driver.value);
    return customer ? this.orders.setOrderCustomer(customer) : of(null);
  }

  /** Sends the driver as the participant that the car in the order expects. */
  addParticipantsToCarOrderItem(orderItemKey: string, participantKey: string): Observable<unknown> {
    const { booking, user } = this.store.snapshot();
    const { value: driver } = this.state.driver;
    const drivers = driver && driverHasRequiredFields(driver) ? [driver] : getTemporaryPrimaryParticipant(booking, user);
    return this.orders.updateOrderParticipants(
      orderItemKey,
      drivers.map((each) => ({ ...each, key: participantKey })),
    );
  }

  /** Sends the driver, and the customer too unless the order has one. */
  private sendPeople(orderItemKey: string, participantKey: string): Observable<unknown> {
    return this.addParticipantsToCarOrderItem(orderItemKey, participantKey).pipe(
      switchMap(() => (this.state.order?.orderCustomer ? of(null) : this.addUserAsOrderCustomer())),
    );
  }

  private keepQuote({ data }: TcAnswer<CarQuote>): string {
    const [quoted] = data?.itemQuoteList ?? [];
    if (!data || !quoted) throw new Error('No quote data returned');
    this.state.locations.next(locationsOfQuote(data));
    return quoted.key;
  }

  private addQuoted(key: string, booking: Booking): Observable<unknown> {
    const itemKeys = () => {
      const item = this.state.order?.orderItemList?.find((each) => each.key === key);
      const participantKey = item && participantKeyOf(item);
      if (!participantKey) throw new Error('The order does not hold the car that was added');
      return participantKey;
    };
    this.state.isOrderAhead = true;
    return this.orders.addItemToCart().pipe(
      // If the answer was lost, the order shows whether the car was added.
      catchError((error: unknown) => (isOutcomeUnknown(error) ? of(null) : throwError(() => error))),
      switchMap(() => this.orders.fetchOrder()),
      switchMap(() => this.sendPeople(key, itemKeys())),
      switchMap(() => this.orders.fetchCarPersonalizationAndMap(key)),
      tap((extras) => this.state.personalization.next(extras)),
      switchMap(() => this.orders.addOrderParameters(key, itemKeys(), arrivalFlight(booking))),
      switchMap(() => this.orders.fetchOrder()),
    );
  }

  /** The company may have changed the price since the search. */
  private atCurrentPrice(car: Car, key: string | undefined): Car {
    const price = getOrderItemPrice(this.state.order?.orderItemList?.find((item) => item.key === key));
    const { maxPrice } = car as CarAvailabilityItem;
    if (!price || !maxPrice || price === maxPrice) return car;
    const text = `Your rental car now costs ${inDollars(price)} instead of ${inDollars(maxPrice)}.`;
    void this.notifications.showNotification(text, { type: NotificationType.Warning, timeout: 8000 });
    return { ...car, maxPrice: price };
  }

  /** Removes a half-added car. A car that was in the order before stays, because it may be paid for. */
  private takeOut(key: string | undefined): Observable<unknown> {
    const deleted$ = defer(() => (key ? this.orders.deleteItemFromCart(key).pipe(switchMap(() => this.orders.fetchOrder())) : of(null)));
    const isThere = () => !this.state.order || !!this.state.order.orderItemList?.some((item) => item.key === key);
    return defer(() => (isThere() ? deleted$ : of(null))).pipe(
      catchError(() => of(null)),
      tap(() => this.state.selectedCar.next(this.state.carInCart ?? null)),
    );
  }

  private mark(car: Car): Observable<null> {
    if (this.cancel.isTooLate) {
      this.tell('Your rental car can no longer be canceled, because your flight leaves soon.', Failure);
      return throwError(() => new Error('It is too late to cancel the rental car'));
    }
    return this.cancel.markToCancel(car, this.state.personalization.value).pipe(
      tap(() => {
        this.state.selectedCar.next(null);
        const wayOn = this.store.snapshot().authenticated ? 'Check out to cancel it.' : 'To cancel it, you need to log in at checkout.';
        this.tell(`Your rental car was removed. ${wayOn}`, Success);
      }),
    );
  }

  private remove(car: Car): Observable<unknown> {
    if (isCarSameAsPreviouslyCommitted(car, this.state.order)) return this.mark(car);
    const key = getOrderItemFromAvailability(car, this.state.order)?.key;
    const isGone$ = defer(() => of(this.state.selectedCar.next(this.state.carInCart ?? null)));
    if (!key) return isGone$;
    this.state.isBusy.next(true);
    this.state.isOrderAhead = true;
    return this.orders.deleteItemFromCart(key).pipe(
      // The order shows whether the car is gone, even if the request has failed.
      catchError(() => of(null)),
      switchMap(() => this.orders.fetchOrder()),
      tap(refuseNoOrder),
      tap(({ data }) => {
        if (data?.orderItemList?.some((item) => item.key === key)) throw new Error('The car is still in the order');
      }),
      this.toldAsFailure(),
      switchMap(() => isGone$),
      tap(() => {
        this.establishCarDriver();
        this.tell('Your rental car was removed.', Success);
      }),
    );
  }

  private toldAsFailure = <T>() =>
    catchError<T, Observable<never>>(() => {
      this.tell('An error occurred while deleting the item from the cart. Please try again later.', Failure);
      return throwError(() => new Error('Error deleting item from cart'));
    });

  /** Runs one change at a time: a repeated one joins the first, and any other fails. A change continues even without subscribers. */
  private alone(name: string, begin: () => Observable<unknown>): Observable<unknown> {
    if (this.underWay) {
      return this.underWay.name === name ? this.underWay.result$ : throwError(() => new Error('The rental car is being changed'));
    }
    this.message.close();
    const work$ = begin();
    const end = () => {
      this.underWay = undefined;
      this.state.isBusy.next(false);
    };
    const result$ = defer(() => {
      this.underWay = { name, result$ };
      return work$;
    }).pipe(
      takeUntil(this.store.bookingReset$),
      // Ends before it emits, because a removal's value starts the next addition.
      tap({ complete: end, error: end }),
      takeLast(1),
      shareReplay(1),
    );
    return result$;
  }

  private tell(text: string, type: NotificationType) {
    if (type === Failure) this.message.tell(text, { timeout: 5000 });
    else void this.notifications.showNotification(text, { type });
  }
}
