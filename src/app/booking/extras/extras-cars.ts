import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, first, of, shareReplay, Subject, switchMap, throwIfEmpty, timeout } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { OrderItemType } from '../../core/model/booking/purchase';
import { addAmounts } from '../../core/model/money/amounts';
import { StoreService } from '../../core/state/store-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { driverHasRequiredFields } from '../../travel-commerce/cars/car-driver';
import { findPreCancelItems, findPreCommitItems } from '../../travel-commerce/cars/car-items';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';

/** So long, in milliseconds, a save waits for the search for cars: before its end nobody knows what stands in their order. */
const PATIENCE = 10_000;

/** The rental car among the extras: it is written to its order at once, and comes to the booking when the extras are saved. */
@Injectable()
export class ExtrasCars {
  private readonly cars = inject(TravelCommerceService);
  private readonly cancel = inject(CarCancelService);
  private readonly notifications = inject(NotificationService);

  private readonly items = toSignal(inject(StoreService).travelCommerceOrderNullable$.pipe(switchMap((order) => [order?.orderItemList])));
  // The service tells these once, and may have done so before the page draws them.
  readonly offers = toSignal(this.cars.tcAvailability$, { initialValue: [] });
  readonly selectedIndex = toSignal(this.cars.selectedCarIndex$, { initialValue: -1 });
  readonly isSupported = toSignal(this.cars.isTcCarsSupported$, { initialValue: false });
  private readonly driver = toSignal(this.cars.carDriver$);
  private readonly difference = toSignal(this.cars.carPriceDifference$, { requireSync: true });
  private readonly added = computed(() => findPreCommitItems(this.items(), OrderItemType.CAR));
  readonly inOrder = computed(() => this.items()?.find(({ itemTypeCode }) => itemTypeCode === OrderItemType.CAR));
  /** In dollars, beyond what is paid. */
  readonly total = computed(() => addAmounts(this.difference(), this.cancel.carPrice));
  readonly hasChanges = computed(() => this.added().length > 0 || !!this.cancel.carToCancel || this.total() !== 0);

  private readonly missingDriver = new Subject<void>();
  /** A car can't be had before it is known who drives. */
  readonly missingDriverInfo$ = this.missingDriver.asObservable();
  private known$: Observable<unknown> = of(null);

  /** Looks for cars beside everything else: a slow partner holds up nobody who wants none. */
  search(flow: Flows, committed: Booking | null) {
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
    this.known$.subscribe(() => {
      const lacksCar = findPreCancelItems(this.items(), OrderItemType.CAR).length && !this.added().length;
      const text = 'Your rental car was removed. Select a new option.';
      if (flow !== Flows.ModifyBooking && lacksCar)
        void this.notifications.showNotification(text, { type: NotificationType.Error, timeout: 8000 });
      // Who left with a car and no driver comes back here before paying.
      if (this.cars.isOrderAhead) this.hasDriver();
    });
  }

  /** Asks for the driver where one is missing. */
  hasDriver(): boolean {
    const driver = this.driver();
    if (!this.added().length || (driver?.isPrimary && driverHasRequiredFields(driver))) return true;
    this.missingDriver.next();
    return false;
  }

  /** Ends when it is known what stands in the order, after a few seconds at most. */
  settle(): Observable<unknown> {
    return defer(() => this.known$).pipe(
      timeout(PATIENCE),
      catchError(() => of(null)),
    );
  }

  /** Gives back the paid car that was taken out. */
  cancelMarked(committed: Booking | null): Observable<unknown> {
    if (!committed || !this.cancel.carToCancel) return of(null);
    // Without a login it ends in silence, and the car would stay.
    return this.cancel.cancelExistingCarRental(committed).pipe(throwIfEmpty());
  }

  sync(): Observable<unknown> {
    return this.cars.syncTravelCommerceOrder();
  }
}
