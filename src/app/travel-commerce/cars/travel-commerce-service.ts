import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  forkJoin,
  map,
  of,
  ReplaySubject,
  Subject,
  Subscription,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { errorCodeOf } from '../../core/api/failure';
import { BookingService } from '../../core/booking/booking-service';
import type { Booking } from '../../core/model/booking/booking';
import { hasFirstJourneyFlown } from '../../core/model/booking/booking-predicates';
import type { TravelCommerceItem, TravelCommerceOrder, TravelCommerceParticipant } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { subtractAmounts } from '../../core/model/money/amounts';
import { AddOnType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import type { CarAvailability, CarAvailabilityRequest } from '../api/car-availability';
import { TravelCommerceAction } from '../api/order-codes';
import { TcItemsService } from '../api/tc-items-service';
import { TcOrderService } from '../api/tc-order-service';
import { CarCancelService } from './car-cancel-service';
import { CarCart } from './car-cart';
import { driverOf } from './car-driver';
import { bookedCarPrice, findActiveBookingAddOn, findPreCommitItems, isActiveOrderItem } from './car-items';
import type { Car } from './car-offers';
import { parseCarAvailability } from './car-offers';
import { buildCarAvailabilityRequestFromBooking, buildCarAvailabilityRequestFromOrder, canRent, withTimes } from './car-request';
import { CarState } from './car-state';
import { OfferedCars } from './offered-cars';
import { TripOrder } from './trip-order';

const NO_CARS = new Error('There are no cars for these dates');

/** The rental cars of a booking: the offers, the chosen car, and its price. */
@Injectable({ providedIn: 'root' })
export class TravelCommerceService {
  private readonly store = inject(StoreService);
  private readonly bookings = inject(BookingService);
  private readonly items = inject(TcItemsService);
  private readonly orders = inject(TcOrderService);
  private readonly tripOrder = inject(TripOrder);
  private readonly cancel = inject(CarCancelService);
  private readonly cart = inject(CarCart);
  private readonly state = inject(CarState);
  private readonly offered = inject(OfferedCars);
  private readonly message = failureMessage();

  // The chosen car
  readonly selectedCar$ = this.state.selectedCar.asObservable();
  readonly carDriver$ = this.state.driver.asObservable();
  readonly carPersonalization$ = this.state.personalization.asObservable();
  readonly carRentalLocationInfo$ = this.state.locations.asObservable();
  readonly rentalCarLoading$ = this.state.isBusy.asObservable();

  // The offers
  readonly tcAvailability$ = this.offered.offers.asObservable();
  /** The position of the order's car among the offers; -1 for none. */
  readonly selectedCarIndex$ = this.offered.selectedIndex.asObservable();
  readonly isTcCarsSupported$ = this.offered.isSupported.asObservable();
  /** Whether to offer a search for other dates, because there are no cars for these. */
  readonly showCarAvailabilityFinder$ = this.offered.isFinderShown.asObservable();
  readonly carSavingsPrices$ = this.offered.savings.asObservable();
  private readonly request = new BehaviorSubject<CarAvailabilityRequest | null>(null);
  /** The last search, with its times. */
  readonly carAvailabilityRequestSubject$ = this.request.asObservable();
  private readonly isSearching = new BehaviorSubject(true);
  readonly carAvailabilityLoading$ = this.isSearching.asObservable();
  private readonly updated = new Subject<void>();
  /** Emits when a search for other dates has ended, successfully or not. */
  readonly carRentalsUpdated$ = this.updated.asObservable();

  /** The price of the booking's paid car, in dollars. */
  private readonly previousPrice = new BehaviorSubject(0);
  readonly carPriceDifference$ = combineLatest([
    this.store.travelCommerceOrderNullable$,
    this.store.bookingNullable$,
    this.previousPrice,
  ]).pipe(
    map(() => this.carPriceDifference),
    distinctUntilChanged(),
  );

  /** Whether the last initialisation found a car in the order. */
  orderFound = false;
  private initialized = new ReplaySubject<boolean>(1);
  private initialization = Subscription.EMPTY;
  private search = Subscription.EMPTY;
  private extras = Subscription.EMPTY;

  constructor() {
    this.store.bookingReset$.subscribe(() => this.forget());
    // After a refused login, the traveller may continue with the same trip.
    this.store.onLogOut$.subscribe((why) => why !== 'refused' && this.state.forgetDriver());
  }

  /** Whether the last `initialize` succeeded. Each call has a stream of its own. */
  get serviceInitialized$(): Observable<boolean> {
    return this.initialized.asObservable();
  }

  get orderInState(): TravelCommerceOrder | null {
    return this.state.order;
  }

  /** The traveller's car, either new or paid for; undefined while the paid one is marked for cancellation. */
  get carInCart() {
    return this.state.carInCart;
  }

  get carRentalLocationInfo() {
    return this.state.locations.value;
  }

  get previousCarPrice() {
    return this.previousPrice.value;
  }

  /** What changing the car of a paid booking costs; negative for a refund. */
  get carPriceDifference() {
    return subtractAmounts(this.state.priceOf(this.state.order, this.store.snapshot().booking), this.previousCarPrice);
  }

  /** Whether the order has changes that the booking hasn't taken over. Its amounts are wrong until `syncTravelCommerceOrder`. */
  get isOrderAhead() {
    return this.state.isOrderAhead;
  }

  /** Finds the cars available for the booking in hand. A committed booking must have been read before. */
  initialize(useOrderCar = true, skipSearch = false) {
    this.initialization.unsubscribe();
    this.search.unsubscribe();
    this.resetServiceInitialized();
    this.orderFound = false;
    this.isSearching.next(true);
    // The finder was shown for the previous trip, or for its dates.
    this.offered.isFinderShown.next(false);
    const { booking } = this.store.snapshot();
    const search$ =
      booking && !hasFirstJourneyFlown(booking) && canRent(booking) ? this.searchFor(booking, useOrderCar, skipSearch) : this.noCars();
    this.initialization = search$.subscribe({
      next: (availability) => {
        if (!skipSearch) this.offered.show(availability);
        this.endInitialization(true);
      },
      error: (error: unknown) => {
        this.offered.showFailure(error);
        // The page can't show the traveller's car then, although the total contains it.
        const hasCar = this.state.isOrderAhead || !!findActiveBookingAddOn(booking?.addOns, AddOnType.Car);
        // If the traveller has removed it, the checkout still cancels it.
        if (!this.state.order && hasCar && !this.cancel.carToCancel)
          this.message.tell("We couldn't load your rental car, so it stays as it is. Please try again later.", { timeout: 8000 });
        this.endInitialization(false);
      },
    });
  }

  resetServiceInitialized() {
    this.initialized.complete();
    this.initialized = new ReplaySubject<boolean>(1);
  }

  /** Adds a car, or takes back a paid one that was marked. Never run two at once; after a removal, subscribe with `defer`. */
  addCarToCart(car: Car) {
    return this.cart.addCarToCart(car);
  }

  /** Removes a car. A paid one is cancelled when the change is saved. */
  removeCarFromCart(car: Car) {
    return this.cart.removeCarFromCart(car).pipe(tap(() => this.offered.refresh()));
  }

  /**
   * Searches for other times, given as "YYYY-MM-DDTHH:mm:ss" in local time. Removes the car for the old times first. A paid car stays
   * unless there are others to replace it.
   */
  updateCarAvailabilityDates(pickUp: string, dropOff: string) {
    const { value: before } = this.request;
    if (!before) return;
    this.search.unsubscribe();
    this.message.close();
    this.isSearching.next(true);
    const request = withTimes(before, pickUp, dropOff);
    const car = this.state.carInCart;
    const isPaid = car?.orderItemCommitAction === TravelCommerceAction.None;
    const found$ = isPaid ? this.searchInPlaceOf(car, request) : this.searchWithout(car, request);
    this.search = found$.subscribe({
      next: ({ data }) => {
        this.offered.show(data, true);
        // The page still shows the car that can be taken back, so the traveller must be told that there are no others.
        if (this.cancel.carToCancel && !parseCarAvailability(data).length) this.tellFailure(NO_CARS);
        this.endSearch();
      },
      error: (error: unknown) => {
        // The offers next to a paid car stay as they were.
        if (!isPaid) this.offered.showFailure(error, !!car);
        if (isPaid || this.cancel.carToCancel) this.tellFailure(error, isPaid ? ' Your rental car stays as it is.' : '');
        this.endSearch();
      },
    });
  }

  /** The order of the booking in hand, from the store or else from the airline. */
  fetchOrderRace(): Observable<TravelCommerceOrder | null> {
    return defer(() => {
      const { order } = this.state;
      const { booking } = this.store.snapshot();
      return order || !booking ? of(order) : this.tripOrder.read(booking);
    });
  }

  /** Brings the order's cars into the booking, which is what the traveller pays for. Read the booking again afterwards. */
  syncTravelCommerceOrder(): Observable<unknown> {
    return defer(() => {
      const { order, isOrderAhead } = this.state;
      if (!order && !isOrderAhead) return of(null);
      const matters = isOrderAhead || !!order?.orderItemList?.length || !!this.store.snapshot().booking?.addOns?.length;
      this.state.isOrderAhead = false;
      return this.bookings.syncNskBooking().pipe(
        switchMap((answer) => (order?.orderItemList?.length ? this.orders.validateOrder() : of(answer))),
        catchError((error: unknown) => {
          this.state.isOrderAhead = isOrderAhead;
          // A traveller without a car needs none of this for the flight.
          return matters ? throwError(() => error) : of(null);
        }),
      );
    });
  }

  /** Clears the cart, and with `resetOrder` also at the airline. Emits one value, whatever the airline answers. */
  clearOrderData(resetOrder = false): Observable<unknown> {
    this.store.travelCommerceOrderSubject.next(null);
    this.state.selectedCar.next(null);
    this.state.forgetDriver();
    this.offered.selectedIndex.next(-1);
    this.previousPrice.next(0);
    this.state.leaveOrder();
    this.cancel.resetService();
    if (!resetOrder) return of(null);
    return this.tripOrder.reset().pipe(
      catchError(() => {
        console.error('Failed to reset TC Order');
        return of(null);
      }),
    );
  }

  setPreviousCarPrice(committed: Booking | null | undefined) {
    if (committed) this.previousPrice.next(bookedCarPrice(committed));
  }

  totalDue(isChange = false) {
    return isChange ? this.carPriceDifference : (this.state.order?.totalNow ?? 0);
  }

  getTermsAndConditions() {
    const first = this.state.order?.orderItemList?.find(({ itemTypeCode }) => itemTypeCode === OrderItemType.CAR);
    return (this.state.carInCart ?? first)?.orderItemTermsConditionsList ?? [];
  }

  /**
   * Whether a new car still needs its driver. Until the traveller names one, the placeholder may be too young to get the car. Reads the
   * order again, or uses the known one if that fails.
   */
  lacksDriver(): Observable<boolean> {
    return defer(() => {
      const { order } = this.state;
      return this.orders.fetchOrder().pipe(
        map(({ data }) => data),
        catchError(() => of(order)),
        map((current) =>
          findPreCommitItems(current?.orderItemList, OrderItemType.CAR).some((car) => isActiveOrderItem(car) && !driverOf(car)),
        ),
      );
    });
  }

  /** Tells the rental company who drives, if it hasn't heard of the last change of the guests. Fails if it still doesn't answer. */
  catchUpDriver(): Observable<unknown> {
    return this.cart.catchUpDriver();
  }

  /** Stores the driver that the traveller entered. */
  setCarDriver(driver: TravelCommerceParticipant) {
    this.state.driver.next(driver);
    this.state.isDriverNamed = true;
  }

  private searchWithout(car: TravelCommerceItem | undefined, request: CarAvailabilityRequest) {
    return (car ? this.cart.removeCarFromCart(car) : of(null)).pipe(
      tap(() => this.request.next(request)),
      switchMap(() => this.items.fetchAvailability(request)),
    );
  }

  private searchInPlaceOf(paid: TravelCommerceItem, request: CarAvailabilityRequest) {
    return this.items.fetchAvailability(request).pipe(
      switchMap((answer) => {
        if (!parseCarAvailability(answer.data).length) throw NO_CARS;
        return this.cart.removeCarFromCart(paid).pipe(map(() => answer));
      }),
      tap(() => this.request.next(request)),
    );
  }

  private tellFailure(error: unknown, outcome = '') {
    const hasNone = error === NO_CARS || errorCodeOf(error) === 'InvalidDates';
    const text = hasNone ? 'No cars available for these dates.' : "We couldn't search for cars.";
    this.message.tell(text + outcome, { timeout: 8000 });
  }

  private noCars(): Observable<null> {
    this.state.selectedCar.next(null);
    return of(null);
  }

  private searchFor(booking: Booking, useOrderCar: boolean, skipSearch: boolean): Observable<CarAvailability | null | undefined> {
    return forkJoin([this.tripOrder.read(booking), this.cancel.getFlightStatus(booking)]).pipe(
      switchMap(([order, status]) => {
        this.orderFound = !!order?.orderItemList?.some(({ itemTypeCode }) => itemTypeCode === OrderItemType.CAR);
        const car = this.state.carInCart;
        this.state.selectedCar.next(car ?? null);
        if (car) this.initializeCarInformation(car);
        const request = (useOrderCar && buildCarAvailabilityRequestFromOrder(car)) || this.requestFor(booking, status);
        this.request.next(request);
        return this.orders.syncBooking().pipe(
          switchMap(() => (skipSearch ? of(null) : this.items.fetchAvailability(request))),
          map((answer) => answer?.data),
        );
      }),
    );
  }

  private requestFor(booking: Booking, status: KnownStatus) {
    this.cart.establishCarDriver();
    return buildCarAvailabilityRequestFromBooking(booking, status, this.store.snapshot().user);
  }

  private initializeCarInformation(item: TravelCommerceItem) {
    this.cart.takeDetails(item);
    // The card also works without the extras.
    const extras$ = this.orders.fetchCarPersonalizationAndMap(item.key ?? '').pipe(catchError(() => of([])));
    this.extras.unsubscribe();
    this.extras = extras$.subscribe((extras) => this.state.personalization.next(extras));
  }

  private endInitialization(isDone: boolean) {
    this.isSearching.next(false);
    this.initialized.next(isDone);
  }

  private endSearch() {
    this.isSearching.next(false);
    this.updated.next();
  }

  /** Resets everything for another trip. */
  private forget() {
    this.initialization.unsubscribe();
    this.search.unsubscribe();
    this.extras.unsubscribe();
    this.resetServiceInitialized();
    this.store.travelCommerceOrderSubject.next(null);
    this.state.forgetCar();
    this.previousPrice.next(0);
    this.request.next(null);
    this.isSearching.next(true);
    this.offered.clear();
  }
}
