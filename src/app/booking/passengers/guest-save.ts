import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import {
  catchError,
  concat,
  defaultIfEmpty,
  defer,
  EMPTY,
  ignoreElements,
  map,
  shareReplay,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import { PassengerService } from '../../core/guests/passenger-service';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { BenefitsService } from '../../loyalty/benefits-service';
import { SelectBenefitsService } from '../../loyalty/select-benefits/select-benefits-service';
import { ErrorService } from '../../platform/errors/error-service';
import { CarCart } from '../../travel-commerce/cars/car-cart';
import { SpecialAssistanceService } from '../assistance/special-assistance-service';
import type { BookingContact } from './add-pax-entries';
import { getAddPaxEntries, getInfantEntries } from './add-pax-entries';
import { markGuestsAsSaved, markGuestsAsSent } from './guest-drafts';
import type { GuestFormValue } from './guest-form';

/** Loading benefits may take a while, but must not block the booking. */
const endAfterAWhile = <T>(): MonoTypeOperatorFunction<T> => takeUntil(timer(10_000));

/** The guests are saved, but a guest who drives the rental car has changed, and the company doesn't know. */
export const FORMER_DRIVER = new Error('The rental car still has its former driver.');

/** Saves the guests and everything that belongs to them, one request after the other. */
@Injectable({ providedIn: 'root' })
export class GuestSave {
  private readonly passengers = inject(PassengerService);
  private readonly assistance = inject(SpecialAssistanceService);
  private readonly benefits = inject(BenefitsService);
  private readonly selectBenefits = inject(SelectBenefitsService);
  private readonly bookings = inject(BookingDataService);
  private readonly errors = inject(ErrorService);
  private readonly cars = inject(CarCart);
  private readonly store = inject(StoreService);
  /** True from the beginning of a save until the guests are written. After a failure, only the airline knows which changes arrived. */
  private isUnsettled = false;

  constructor() {
    this.store.bookingReset$.subscribe(() => (this.isUnsettled = false));
  }

  /**
   * Emits the booking once everything is saved, and stops at the first failure. Completes without a value if nothing was sent because the
   * traveller must sign in again. Once begun, it finishes even if the traveller goes back: assistance is written after the names.
   */
  save(forms: readonly GuestFormValue[], contact: BookingContact): Observable<Booking> {
    return this.currentBooking().pipe(
      switchMap((booking) => {
        this.isUnsettled = true;
        markGuestsAsSent();
        this.cars.rememberGuests(booking);
        return this.writeGuests(booking, forms, contact).pipe(
          tap(() => {
            this.isUnsettled = false;
            markGuestsAsSaved();
          }),
          switchMap((saved) => this.updateDriver(booking).pipe(map(() => saved))),
        );
      }),
      takeUntil(this.store.bookingReset$),
      shareReplay(1),
    );
  }

  private updateDriver(before: Booking) {
    return this.cars.updateDriver(before).pipe(catchError(() => throwError(() => FORMER_DRIVER)));
  }

  private currentBooking(): Observable<Booking> {
    return defer(() => (this.isUnsettled ? this.readBooking() : this.store.booking$.pipe(take(1))));
  }

  private writeGuests(booking: Booking, forms: readonly GuestFormValue[], contact: BookingContact): Observable<Booking> {
    const entries = getAddPaxEntries(booking, forms, contact);
    const hasAccountHolder = entries.some((entry) => entry.isPassenger && 'loyaltyNumber' in entry);
    const rest = concat(
      this.writeInfants(booking, forms),
      this.assistance.saveAssistanceSsrs(booking),
      this.addBuddyDiscount(hasAccountHolder, forms.length > 1),
      this.benefits.addBenefitsSsrs(hasAccountHolder).pipe(endAfterAWhile()),
    ).pipe(ignoreElements());
    return this.passengers.vexaPassengersSetBatchGraph(entries).pipe(switchMap(() => concat(rest, this.readBooking())));
  }

  private writeInfants(booking: Booking, forms: readonly GuestFormValue[]): Observable<unknown> {
    const entries = getInfantEntries(booking, forms);
    if (!entries.length) return EMPTY;
    return this.passengers.passengerInfantsSetBatchGraph(entries).pipe(
      tap(({ data }) => {
        const written = data.addInfant.infant.filter(Boolean).length;
        if (data.bookingFromState?.booking && written === entries.length) return;
        // Otherwise the traveller would pay for the flight without the infant on it.
        const message = 'Error updating infant Guest info';
        this.errors.processError(new Error(message));
        throw failureOf({ message });
      }),
    );
  }

  private addBuddyDiscount(hasAccountHolder: boolean, hasMultipleGuests: boolean): Observable<unknown> {
    return this.selectBenefits.hasBuddyDiscountSelected().pipe(
      endAfterAWhile(),
      defaultIfEmpty(true),
      take(1),
      switchMap((isChosen) =>
        isChosen ? this.benefits.updateBuddyDiscounts(hasAccountHolder, hasMultipleGuests).pipe(endAfterAWhile()) : EMPTY,
      ),
    );
  }

  private readBooking(): Observable<Booking> {
    return this.bookings.getBookingFromState().pipe(map(wholeBookingOf));
  }
}
