import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { errorCodeOf } from '../../core/api/failure';
import type { CarAvailability } from '../api/car-availability';
import { CarCancelService } from './car-cancel-service';
import type { CarRentalDiscount, CarRentalOffer } from './car-offers';
import { getSelectedCarIndexFromTcAvailability, isServed, offerOfOrderItem, parseCarAvailability, savingsIn } from './car-offers';
import { CarState } from './car-state';

type Answer = CarAvailability | null | undefined;

/** What a search for rental cars leaves on the page. Only the service of the cars knows this class. */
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

  /** The traveller's car, or the one whose mark can be taken back. */
  private get carToShow() {
    return this.state.carInCart ?? this.cancel.carToCancel;
  }

  /** A search for other dates has an answer only where there are cars. */
  show(answer: Answer, isForOtherDates = false) {
    const isKnown = isForOtherDates || isServed(answer);
    if (isKnown) this.savings.next(savingsIn(answer));
    this.found = parseCarAvailability(answer);
    this.publish(isKnown, !this.found.length);
  }

  /** Dates that were refused can be changed, and so can those for which the car was given up. */
  showFailure(error: unknown, wasCarRemoved = false) {
    const canSearchAgain = errorCodeOf(error) === 'InvalidDates' || (wasCarRemoved && !this.carToShow);
    this.found = [];
    this.publish(canSearchAgain, canSearchAgain);
  }

  /** A car that nobody offers any more gets an offer of its own: else it could not be taken out. */
  refresh() {
    const car = this.carToShow;
    const isOffered = !car || getSelectedCarIndexFromTcAvailability(car, this.found) >= 0;
    const offers = isOffered ? this.found : [offerOfOrderItem(car), ...this.found];
    this.offers.next(offers);
    // Who has taken such a car out can look for another one.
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
    // It would stand in the place of a car that is paid for, or can be had back.
    this.isFinderShown.next(isFinderShown && !this.carToShow);
  }
}
