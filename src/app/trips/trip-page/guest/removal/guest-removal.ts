import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, finalize, map, of, throwError } from 'rxjs';
import { UNCONFIRMED } from '../../../../booking/free-commit/unconfirmed-change';
import { isOutcomeUnknown } from '../../../../core/api/failure';
import { AfterChange } from '../../../../core/booking/after-change';
import type { RefundPreview } from '../../../../core/booking/booking-balance-service';
import { BookingResetService } from '../../../../core/booking/booking-reset-service';
import { PassengerService } from '../../../../core/guests/passenger-service';
import type { Booking, Passenger } from '../../../../core/model/booking/booking';
import { flightCreditHelp } from '../../../../core/model/booking/flight-credit-help';
import { addAmounts } from '../../../../core/model/money/amounts';
import { MobileMyTripsRoutes } from '../../../../core/navigation/routes';
import { summarizeRefundsAndCredits } from '../../../../payment/changes/refund-summary';
import { NotificationService, NotificationType } from '../../../../platform/notifications/notification-service';
import { ConfirmationModal } from '../../../../ui/modal/confirmation-modal';
import { DialogService } from '../../../../ui/modal/dialog-service';
import { escapeHtml } from '../../../../ui/modal/escape-html';
import { worthOf } from '../../../reimburse/reimburse-words';
import type { LoadedTrip } from '../../../trip/trip-service';
import { LoginFirst, REMOVAL } from '../../flight/login-first';
import { isSoldByAgency, showTravelAgencyModal } from '../../flight/travel-agency';
import { ManageTripService } from '../../manage-trip-service';
import type { GuestRemovedData } from './guest-removed-modal';
import { GuestRemovedModal } from './guest-removed-modal';
import { removedPrices } from './removed-prices';

/** The price that comes back for a guest, or an empty text if nothing does. A booking that isn't paid yet gives nothing back. */
function returnedPrice(booking: Booking, guest: Passenger): string {
  const { baseFareAmount, baseFarePointAmount, taxesAndFeesAmount, addOns } = removedPrices(booking, guest);
  const dollars = addAmounts(baseFareAmount, taxesAndFeesAmount, addOns);
  const isUnpaid = (booking.breakdown?.balanceDue ?? 0) > 0;
  return isUnpaid || !(dollars || baseFarePointAmount) ? '' : worthOf(baseFarePointAmount, dollars);
}

/** Says who is removed and what comes back. */
function removalWarning(guest: Passenger, price: string, help: string): string {
  const name = escapeHtml([guest.name?.first, guest.name?.last].filter(Boolean).join(' ') || 'this Guest');
  const question = `Are you sure you'd like to permanently remove ${name} from all flights on the reservation?`;
  if (!price) return question;
  return `${question}<br><br>The price of ${price} comes back as a refund or Flight Credit, depending on our Cancellation and Refund policy. ${help}`.trimEnd();
}

/** Removes a guest from the whole trip after a confirmation, and shows the refund. */
@Injectable()
export class GuestRemoval {
  private readonly manage = inject(ManageTripService);
  private readonly login = inject(LoginFirst);
  private readonly passengers = inject(PassengerService);
  private readonly resets = inject(BookingResetService);
  private readonly afterChange = inject(AfterChange);
  private readonly dialogs = inject(DialogService);
  private readonly notifications = inject(NotificationService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  removeGuest(passenger: Passenger) {
    const trip = this.manage.trip();
    if (!trip) return;
    if (isSoldByAgency(trip)) return showTravelAgencyModal(this.dialogs);
    const price = returnedPrice(trip.booking, passenger);
    const mayGoOn$ = price ? this.login.ask(REMOVAL, trip.selfServableInfo.unknown) : of(true);
    mayGoOn$.subscribe(() => this.confirm(trip, passenger, price));
  }

  private confirm(trip: LoadedTrip, passenger: Passenger, price: string) {
    this.dialogs.open(ConfirmationModal, {
      title: 'removeGuestConfirmationModal',
      injector: this.injector,
      data: {
        title: 'Confirm Guest Removal',
        text: removalWarning(passenger, price, flightCreditHelp(trip.booking)),
        confirmText: 'Remove Guest',
        dangerCta: true,
        onConfirm: () => this.onConfirmRemoveGuest(trip, passenger),
        onCancel: () => this.dialogs.closeAll(),
      },
    });
  }

  private onConfirmRemoveGuest(trip: LoadedTrip, passenger: Passenger) {
    this.dialogs.closeAll();
    let mayBeGone = false;
    this.saveRemovePassenger(trip, passenger.passengerKey)
      // After a refusal nothing has changed, and loading the trip again would close the message.
      .pipe(finalize(() => mayBeGone && this.reload(passenger)))
      .subscribe((removed) => {
        mayBeGone = true;
        if (removed) this.showRemoved(passenger, removed);
      });
  }

  /**
   * The removal is final without a commit, so nothing after it counts as a failure. Emits null if the answer is lost, because the outcome is
   * unknown then.
   */
  private saveRemovePassenger(shown: LoadedTrip, passengerKey: string) {
    const remove = (before: Booking, keep: () => void) =>
      this.passengers.removePassengers([passengerKey]).pipe(
        map(({ data }) => {
          this.afterChange.follow(before, data?.removePaxV2?.booking?.fullBooking ?? null);
          return { before, refunds: data?.removePaxV2?.refundsBreakdown?.fullBreakdown as RefundPreview | undefined };
        }),
        catchError((failure: unknown) => {
          if (!isOutcomeUnknown(failure)) return throwError(() => failure);
          // The airline may still be working on the session.
          keep();
          this.resets.forget();
          void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
          return of(null);
        }),
      );
    return this.manage.act(remove, 'Unable to change your booking, please try again.', shown);
  }

  private showRemoved(passenger: Passenger, { before, refunds }: { before: Booking; refunds?: RefundPreview }) {
    const guest = before.passengers.find(({ value }) => value.passengerKey === passenger.passengerKey)?.value ?? passenger;
    const { refundsAndCredits, ...totals } = summarizeRefundsAndCredits(refunds?.customerCredits ?? [], refunds?.refunds ?? [], before);
    const data: GuestRemovedData = {
      ...removedPrices(before, guest),
      ...totals,
      reimbursements: refundsAndCredits,
      passenger: guest,
      creditHelp: flightCreditHelp(before),
    };
    this.dialogs.open(GuestRemovedModal, { title: 'guestRemovedModal', autoFocus: 'dialog', data });
  }

  /** The trip is opened with a guest's last name. If nobody with that name is left, another guest's is used. */
  private reload({ passengerKey }: Passenger) {
    if (this.manage.isLeft()) return;
    const trip = this.manage.trip();
    const others = (trip?.booking.passengers ?? []).filter(({ value }) => value.passengerKey !== passengerKey);
    const names = others.map(({ value }) => value.name?.last ?? '');
    const isKnown = names.some((name) => name.toLowerCase() === this.manage.lastName().trim().toLowerCase());
    if (!trip || isKnown) return this.manage.refreshBooking();
    const lastName = names[0];
    void this.router.navigate([], { queryParams: { lastName }, queryParamsHandling: 'merge', replaceUrl: true });
    const fallbackRoute = MobileMyTripsRoutes.Base;
    this.manage.initialize({ recordLocator: trip.originalPnr, lastName, isOffline: false, fallbackRoute }).subscribe();
  }
}
