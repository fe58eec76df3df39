import { inject, Injectable, Injector, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable, ObservableInput } from 'rxjs';
import { catchError, defer, EMPTY, finalize, firstValueFrom, map, of, switchMap, tap, throwIfEmpty } from 'rxjs';
import { wholeBookingOf } from '../../../core/booking/booking-data-service';
import { BookingService } from '../../../core/booking/booking-service';
import type { Booking } from '../../../core/model/booking/booking';
import { PaidStatus } from '../../../core/model/wire-enums';
import { MobileCancelRoutes } from '../../../core/navigation/routes';
import { ErrorService } from '../../../platform/errors/error-service';
import { CarCancelService } from '../../../travel-commerce/cars/car-cancel-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { CancelService } from '../../cancel/cancel-service';
import { CancellationCommit, NOT_CANCELED } from '../../cancel/cancellation-commit';
import type { UnderpaidCancelationData } from '../../cancel/underpaid-booking-cancelation-modal';
import { UnderpaidBookingCancelationModal } from '../../cancel/underpaid-booking-cancelation-modal';
import type { LoadedTrip } from '../../trip/trip-service';
import { FlightCancellationModalService } from '../../warnings/flight-cancellation-modal-service';
import { shouldRefundPartially } from '../../warnings/refunds-partially';
import { ManageTripService } from '../manage-trip-service';
import { newsOfTrip } from '../news-of-trip';
import { TripNotice } from '../trip-notice';
import { CANCELLATION, CANCELLATION_WITH_CAR, LoginFirst } from './login-first';
import { isSoldByAgency, showTravelAgencyModal } from './travel-agency';

/** Starts the cancellation of flights from the trip's page. */
@Injectable()
export class CancelTrip {
  private readonly manage = inject(ManageTripService);
  private readonly login = inject(LoginFirst);
  private readonly warnings = inject(FlightCancellationModalService);
  private readonly selection = inject(CancelService);
  private readonly commits = inject(CancellationCommit);
  private readonly journeys = inject(BookingService);
  private readonly cars = inject(CarCancelService);
  private readonly dialogs = inject(DialogService);
  private readonly notice = inject(TripNotice);
  private readonly errors = inject(ErrorService);
  private readonly navigation = inject(NavController);
  private readonly injector = inject(Injector);

  /** True while the app checks whether the flights have a hotel or a car. */
  readonly checkingForHotel = signal(false);

  /** `indexes` are the flights' positions in the trip. */
  cancelJourney(indexes: readonly number[]) {
    const trip = this.manage.trip();
    if (!trip || !indexes.length || this.checkingForHotel()) return;
    if (isSoldByAgency(trip)) return showTravelAgencyModal(this.dialogs);
    const car = this.cars.decide(trip.booking, trip.flightStatusResults[0], indexes.includes(0));
    const isPaid = !!trip.booking.payments?.length;
    const mayGoOn$ = car || isPaid ? this.login.ask(car ? CANCELLATION_WITH_CAR : CANCELLATION, trip.selfServableInfo.unknown) : of(true);
    mayGoOn$.subscribe(() => this.warn(trip, indexes, !!car));
  }

  /** Warns about the trip's hotel and its car before the cancellation continues. */
  private warn(trip: LoadedTrip, indexes: readonly number[], cancelsCar: boolean) {
    this.checkingForHotel.set(true);
    this.warnings
      .getCancellationModalType(trip.booking, cancelsCar)
      .pipe(
        finalize(() => this.checkingForHotel.set(false)),
        switchMap((extras) => {
          this.checkingForHotel.set(false);
          if (extras === 'NONE') return of(true);
          const words = {
            title: 'Canceling this flight will cancel your car rental.',
            shouldRefundPartially: shouldRefundPartially(trip.booking),
          };
          return this.warnings.warn(extras, words);
        }),
      )
      .subscribe(() => {
        // The page may have read the trip again while the traveller was reading the warning.
        const news = newsOfTrip(trip.booking, this.manage.trip()?.booking ?? trip.booking);
        if (news) this.notice.tell(news);
        else this.continueWithCancellation(indexes, cancelsCar);
      });
  }

  private continueWithCancellation(indexes: readonly number[], cancelsCar: boolean) {
    const trip = this.manage.trip();
    if (!trip) return;
    const { info, payments } = trip.booking;
    if (info?.paidStatus === PaidStatus.UnderPaid && !payments?.length) return this.showUnderPaidCancelation(cancelsCar);
    const staysChangeable = trip.canAdjustJourneyFlags.some((canAdjust, i) => canAdjust && !indexes.includes(i));
    const keys = indexes.map((i) => trip.booking.journeys[i]!.journeyKey);
    // If the traveller has left the trip in the meantime, nothing is canceled and no page opens.
    const unlessLeft = <T>(next: () => ObservableInput<T>) => defer(() => (this.manage.isLeft() ? EMPTY : next()));
    const work = (booking: Booking, keep: () => void) =>
      unlessLeft(() => this.giveUpCar(booking, cancelsCar)).pipe(
        switchMap(() => (staysChangeable ? of(null) : this.takeOut(keys, booking))),
        switchMap(() =>
          unlessLeft(() => this.open(staysChangeable ? MobileCancelRoutes.SelectFlights : MobileCancelRoutes.NewFlights, keys[0]!)),
        ),
        tap((hasLeft) => hasLeft && keep()),
      );
    // The page for selecting flights reads what the airline offers by itself.
    this.manage.act(work, NOT_CANCELED, { endsOffer: !staysChangeable }).subscribe();
  }

  private open(route: MobileCancelRoutes, journeyKey: string) {
    const { recordLocator } = this.manage.trip()!;
    this.selection.forgetSelection();
    // The query contains the last name, with which the trip can be found after a reload and through the back button.
    const queryParams = { recordLocator, lastName: this.manage.lastName() };
    return this.navigation.navigateForward([route, recordLocator, journeyKey], { queryParams });
  }

  /** The airline refuses to delete a flight that has left. */
  private showUnderPaidCancelation(cancelsCar: boolean) {
    const trip = this.manage.trip()!;
    const { booking, canAdjustJourneyFlags } = trip;
    const changeable = booking.journeys.filter((_, i) => canAdjustJourneyFlags[i]);
    const data: UnderpaidCancelationData = {
      isWholeTrip: changeable.length === booking.journeys.length,
      cancelAll: () =>
        this.cancelAndCommit(
          changeable.map(({ journeyKey }) => journeyKey),
          cancelsCar,
          trip,
        ),
    };
    const settings = { title: 'underpaidBookingCancelationModal', disableClose: true, injector: this.injector, data };
    this.dialogs.open(UnderpaidBookingCancelationModal, settings);
  }

  /** Resolves with whether the dialog is over. */
  private async cancelAndCommit(keys: readonly string[], cancelsCar: boolean, shown: LoadedTrip): Promise<boolean> {
    const work = (booking: Booking, keep: () => void) =>
      this.giveUpCar(booking, cancelsCar).pipe(
        switchMap(() => this.takeOut(keys, booking)),
        // The remaining flights have already departed, and nobody can pay for them here.
        switchMap(() => this.commits.commit(booking, { isPaidLater: keys.length < booking.journeys.length })),
        tap((hasLeft) => hasLeft && keep()),
      );
    const ending = await firstValueFrom(this.manage.act(work, NOT_CANCELED, { shown }), { defaultValue: null });
    return ending?.is === 'outdated' || (ending?.is === 'done' && ending.value);
  }

  private takeOut(keys: readonly string[], booking: Booking) {
    return this.journeys.cancelJourneys(keys, false, booking).pipe(map(wholeBookingOf));
  }

  /** If the car can't be cancelled, the flights stay too, because the traveller expects that both are cancelled. */
  private giveUpCar(booking: Booking, cancelsCar: boolean): Observable<unknown> {
    if (!cancelsCar) return of(null);
    return this.cars.cancelExistingCarRental(booking).pipe(
      throwIfEmpty(),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        this.notice.tell('Could not cancel car at this time.', { failure });
        return EMPTY;
      }),
    );
  }
}
