import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, first, of, shareReplay, Subject, switchMap, throwIfEmpty, timeout } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { OrderItemType } from '../../core/model/booking/purchase';
import { addAmounts } from '../../core/model/money/amounts';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { driverHasRequiredFields } from '../../travel-commerce/cars/car-driver';
import { findPreCancelItems, findPreCommitItems } from '../../travel-commerce/cars/car-items';
import type { CarRentalDatesValue } from '../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { TripSum } from '../../travel-commerce/trip-sum';

/** How long, in milliseconds, saving waits for the car search. Until the search ends, the contents of the car order are unknown. */
const PATIENCE = 10_000;

/** The rental car among the extras. Choosing one updates its order at once; saving the extras adds it to the booking. */
@Injectable()
export class ExtrasCars {
  private readonly cars = inject(TravelCommerceService);
  private readonly cancel = inject(CarCancelService);
  private readonly message = failureMessage();

  private readonly items = toSignal(inject(StoreService).travelCommerceOrderNullable$.pipe(switchMap((order) => [order?.orderItemList])));
  // The service emits these only once, possibly before the page renders them.
  readonly offers = toSignal(this.cars.tcAvailability$, { initialValue: [] });
  readonly selectedIndex = toSignal(this.cars.selectedCarIndex$, { initialValue: -1 });
  readonly isSupported = toSignal(this.cars.isTcCarsSupported$, { initialValue: false });
  private readonly driver = toSignal(this.cars.carDriver$);
  private readonly difference = toSignal(this.cars.carPriceDifference$, { requireSync: true });
  private readonly added = computed(() => findPreCommitItems(this.items(), OrderItemType.CAR));
  readonly inOrder = computed(() => this.items()?.find(({ itemTypeCode }) => itemTypeCode === OrderItemType.CAR));
  /** In dollars, on top of what is already paid. */
  readonly total = computed(() => addAmounts(this.difference(), this.cancel.carPrice));
  private readonly unsaved = inject(TripSum).unsavedCar;
  readonly hasChanges = computed(() => this.added().length > 0 || !!this.cancel.carToCancel || this.total() !== 0 || this.unsaved() !== 0);

  private readonly missingDriver = new Subject<void>();
  /** Emits when a car can't be saved because the driver's details are missing. */
  readonly missingDriverInfo$ = this.missingDriver.asObservable();
  private known$: Observable<unknown> = of(null);

  /** Whether the last search failed, or was for other dates. Those can only be searched where cars are available. */
  private readonly expectsCars = signal(false);
  /** Whether the cars can't be shown because a search failed, and not because none are available at the destination. */
  readonly hasFailed = computed(() => this.expectsCars() && !this.isSupported());
  private lastSearch?: Parameters<ExtrasCars['search']>;

  /** Searches for cars in the background, so that a slow partner doesn't delay travellers who want none. */
  search(flow: Flows, committed: Booking | null) {
    this.lastSearch = [flow, committed];
    this.cars.setPreviousCarPrice(committed);
    this.known$ = this.cancel.initializeService(committed).pipe(
      catchError(() => of(null)),
      switchMap(() => {
        this.cars.initialize(flow !== Flows.AdjustJourney);
        return this.cars.serviceInitialized$;
      }),
      first(null, false),
      shareReplay(1),
    );
    this.known$.subscribe((isDone) => {
      this.expectsCars.set(!isDone);
      const lacksCar = findPreCancelItems(this.items(), OrderItemType.CAR).length && !this.added().length;
      if (flow !== Flows.ModifyBooking && lacksCar)
        this.message.tell('Your rental car was removed. Select a new option.', { timeout: 8000 });
      // Travellers who left with a car but no driver have to add the driver here before they pay.
      if (this.cars.isOrderAhead) this.hasDriver();
    });
  }

  /** Repeats the search for the days of the trip. */
  searchAgain() {
    if (this.lastSearch) this.search(...this.lastSearch);
  }

  searchOtherDates({ pickupDateTime, dropOffDateTime }: CarRentalDatesValue) {
    this.expectsCars.set(true);
    this.cars.updateCarAvailabilityDates(pickupDateTime, dropOffDateTime);
  }

  /** Requests the driver's details if a car needs them. */
  hasDriver(): boolean {
    const driver = this.driver();
    if (!this.added().length || (driver?.isPrimary && driverHasRequiredFields(driver))) return true;
    this.missingDriver.next();
    return false;
  }

  /** Completes when the contents of the car order are known, or after a few seconds. */
  settle(): Observable<unknown> {
    return defer(() => this.known$).pipe(
      timeout(PATIENCE),
      catchError(() => of(null)),
    );
  }

  /** Cancels the paid car that the traveller removed. */
  cancelMarked(committed: Booking | null): Observable<unknown> {
    if (!committed || !this.cancel.carToCancel) return of(null);
    // Without a login this completes silently, and the car would stay booked.
    return this.cancel.cancelExistingCarRental(committed).pipe(throwIfEmpty());
  }

  sync(): Observable<unknown> {
    return this.cars.syncTravelCommerceOrder();
  }
}
