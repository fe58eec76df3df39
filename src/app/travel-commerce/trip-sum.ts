import { computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, filter, merge, switchMap, take, takeUntil } from 'rxjs';
import type { Booking } from '../core/model/booking/booking';
import { countInfants } from '../core/model/booking/booking-predicates';
import { guestCountText } from '../core/model/booking/guest-count-text';
import { getChargedPrice } from '../core/model/booking/order-item-price';
import { addAmounts, subtractAmounts } from '../core/model/money/amounts';
import { amountsDue } from '../core/model/payment/uncharged-payments';
import { StoreService } from '../core/state/store-service';
import { bookedCarPrice } from './cars/car-items';
import { CarState } from './cars/car-state';
import { TripOrder } from './cars/trip-order';
import { ChosenExtras } from './chosen-extras';
import { ExpediaService } from './hotels/expedia-service';

/**
 * What the whole new trip costs so far: everything in the session's booking (flights, bundles, seats, bags, extras and the car), the hotel
 * room and trip protection; or what the change of a booked trip costs. A page adds what the traveller has chosen on it but not saved yet.
 */
@Injectable({ providedIn: 'root' })
export class TripSum {
  private readonly store = inject(StoreService);
  private readonly booking = toSignal(this.store.bookingNullable$, { requireSync: true });
  private readonly order = toSignal(this.store.travelCommerceOrderNullable$, { requireSync: true });
  private readonly extras = inject(ChosenExtras);
  private readonly car = inject(CarState);
  /** The session's booking has the car only once the extras are saved. Negative if it still has one that the traveller has removed. */
  readonly unsavedCar = computed(() => {
    // The order still contains a paid car that the traveller has removed.
    const removed = getChargedPrice(this.extras.carToCancel());
    const booking = this.booking();
    return subtractAmounts(this.car.priceOf(this.order(), booking), removed, bookedCarPrice(booking));
  });

  /** For the new trip alone. The payments of a refused commit are still owed. */
  private readonly due = computed(() => amountsDue(this.booking(), null));
  readonly dollars = computed(() =>
    addAmounts(
      this.due().dollars,
      this.unsavedCar(),
      this.extras.hotel()?.selectedRoom?.totalInclusivePrice ?? 0,
      this.extras.insurancePremium() ?? 0,
    ),
  );
  readonly points = computed(() => Math.max(this.due().points, 0));
  readonly guests = computed(() => {
    const { passengers = [] } = this.booking() ?? {};
    return guestCountText(passengers.length, countInfants(passengers));
  });

  /**
   * What the session's changes to the booked trip cost, in dollars and in points; negative if they lower the price. What was owed before
   * isn't part of it, but decides whether the traveller gets anything back.
   */
  ofChange(committed: Booking | null) {
    const due = amountsDue(this.booking(), committed);
    const { balanceDue = 0, pointsBalanceDue } = committed?.breakdown ?? {};
    return {
      dollars: addAmounts(subtractAmounts(due.dollars, balanceDue), this.unsavedCar()),
      points: due.points - (pointsBalanceDue ?? 0),
      isUnpaid: balanceDue > 0 || (pointsBalanceDue ?? 0) > 0,
    };
  }

  /** The sum in a page's bar, including the `unsaved` price of what is chosen there. `before` is the booked trip that is being changed. */
  soFar(unsaved: number, before?: Booking | null) {
    const sum = before ? this.ofChange(before) : { dollars: this.dollars(), points: this.points(), isUnpaid: false };
    return { ...sum, dollars: addAmounts(sum.dollars, unsaved) };
  }

  constructor() {
    const expedia = inject(ExpediaService);
    const order = inject(TripOrder);
    // After a reload, only the device knows the hotel room, and the session's order with the car has to be read again.
    this.store.booking$
      .pipe(
        filter(({ journeys }) => journeys.length > 0),
        take(1),
        switchMap((booking) => {
          const isCarMissing = !this.car.order && this.car.isChosenFor(booking);
          const order$ = order.read(booking).pipe(
            catchError(() => EMPTY),
            takeUntil(this.store.bookingReset$),
          );
          return merge(expedia.initSelectedHotel(), isCarMissing ? order$ : EMPTY);
        }),
        takeUntilDestroyed(),
      )
      .subscribe();
  }
}
