import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { errorCodeOf } from '../../core/api/failure';
import type { CarAvailability } from '../api/car-availability';
import { CarCancelService } from './car-cancel-service';
import type { CarRentalDiscount, CarRentalOffer } from './car-offers';
import { getSelectedCarIndexFromTcAvailability, isServed, offerOfOrderItem, parseCarAvailability, savingsIn } from './car-offers';
import { CarState } from './car-state';

type Answer = CarAvailability | null | undefined;

/** The results of a search for rental cars, as shown on the page. Only the rental car service uses this class. */
@Injectable({ providedIn: 'root' })
export class OfferedCars {
  private readonly state = inject(CarState);
  private readonly cancel = inject(CarCancelService);

  readonly offers = new Subject<CarRentalOffer[]>();
  readonly selectedIndex = new Subject<number>();
  readonly isSupported = new Subject<boolean>();
  readonly isFinderShown = new BehaviorSubject(false);
  readonly savings = new BehaviorSubject<CarRentalDiscount[] | null>(null);

  private found: CarRentalOffer[] = [];

  /** The traveller's car, or a removed one that they can take back. */
  private get carToShow() {
    return this.state.carInCart ?? this.cancel.carToCancel;
  }

  /** A search for other dates succeeds only where cars are available at all, so the place needs no check then. */
  show(answer: Answer, isForOtherDates = false) {
    const isKnown = isForOtherDates || isServed(answer);
    if (isKnown) this.savings.next(savingsIn(answer));
    this.found = parseCarAvailability(answer);
    this.publish(isKnown, !this.found.length);
  }

  /** Lets the traveller search again after refused dates, and after giving up the car for the new dates. */
  showFailure(error: unknown, wasCarRemoved = false) {
    const canSearchAgain = errorCodeOf(error) === 'InvalidDates' || (wasCarRemoved && !this.carToShow);
    this.found = [];
    this.publish(canSearchAgain, canSearchAgain);
  }

  /** A car that is no longer on offer gets an offer of its own, so that the traveller can remove it. */
  refresh() {
    const car = this.carToShow;
    const isOffered = !car || getSelectedCarIndexFromTcAvailability(car, this.found) >= 0;
    const offers = isOffered ? this.found : [offerOfOrderItem(car), ...this.found];
    this.offers.next(offers);
    // After removing such a car, the traveller can look for another one.
    if (!offers.length) this.isFinderShown.next(true);
    this.selectedIndex.next(getSelectedCarIndexFromTcAvailability(this.state.carInCart, offers));
  }

  clear() {
    this.found = [];
    this.offers.next([]);
    this.selectedIndex.next(-1);
    this.isFinderShown.next(false);
  }

  private publish(isSupported: boolean, isFinderShown: boolean) {
    this.isSupported.next(isSupported || !!this.carToShow);
    this.refresh();
    // The finder would replace a car that is paid for, or that the traveller can take back.
    this.isFinderShown.next(isFinderShown && !this.carToShow);
  }
}
