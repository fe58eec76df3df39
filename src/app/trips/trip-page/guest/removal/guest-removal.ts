/*
 * Leads a guest's removal from the first click to the reloaded trip. Trips sold by an agency stop
 * at a notice, and a removal that returns money or credit goes through the login step before the
 * confirmation. The trip seen at the click is carried through the confirmation to the saving step.
 * The booking from before the removal is kept for the refund dialog, since the guest is gone from
 * the new one. The trip is loaded again at the end, under another guest's last name if needed.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, map, of, throwError } from 'rxjs';
import { UNCONFIRMED } from '../../../../booking/free-commit/unconfirmed-change';
import { isOutcomeUnknown } from '../../../../core/api/failure';
import { AfterChange } from '../../../../core/booking/after-change';
import type { RefundPreview } from '../../../../core/booking/booking-balance-service';
import { BookingResetService } from '../../../../core/booking/booking-reset-service';
import { PassengerService } from '../../../../core/guests/passenger-service';
import type { Booking, Passenger } from '../../../../core/model/booking/booking';
import { flightCreditHelp } from '../../../../core/model/booking/flight-credit-help';
import { SelfServableChoice } from '../../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../../core/model/feature-flag';
import { MobileMyTripsRoutes } from '../../../../core/navigation/routes';
import { StoreService } from '../../../../core/state/store-service';
import { ownNumbers } from '../../../../payment/changes/credited-account';
import { summarizeRefundsAndCredits } from '../../../../payment/changes/refund-summary';
import { FeatureFlagService } from '../../../../platform/flags/feature-flag-service';
import { NotificationService, NotificationType } from '../../../../platform/notifications/notification-service';
import { ConfirmationModal } from '../../../../ui/modal/confirmation-modal';
import { DialogService } from '../../../../ui/modal/dialog-service';
import { hasOpenChoices } from '../../../trip/lost-flights';
import type { LoadedTrip } from '../../../trip/trip-service';
import { LoginFirst, REMOVAL } from '../../flight/login-first';
import { isSoldByAgency, showTravelAgencyModal } from '../../flight/travel-agency';
import { ManageTripService } from '../../manage-trip-service';
import type { GuestRemovedData } from './guest-removed-modal';
import { GuestRemovedModal } from './guest-removed-modal';
import { removalQuestion, returnedPrice } from './removal-question';
import { removedPrices } from './removed-prices';

/** Removes a guest from the whole trip after a confirmation, and shows the refund. */
@Injectable()
export class GuestRemoval {
  private readonly manage = inject(ManageTripService);
  private readonly login = inject(LoginFirst);
  private readonly passengers = inject(PassengerService);
  private readonly resets = inject(BookingResetService);
  private readonly afterChange = inject(AfterChange);
  private readonly flags = inject(FeatureFlagService);
  private readonly dialogs = inject(DialogService);
  private readonly notifications = inject(NotificationService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  removeGuest(passenger: Passenger) {
    const trip = this.manage.trip();
    if (!trip) return;
    if (isSoldByAgency(trip)) return showTravelAgencyModal(this.dialogs);
    // An empty price means that nothing is returned, and the login step below is skipped then.
    const price = returnedPrice(trip.booking, this.pricesOf(trip.booking, passenger));
    const { selfServableChoices, unknown } = trip.selfServableInfo;
    // The airline offers the refund for whole flights, so only Guest Support can refund a single guest.
    const isRefundOffered = hasOpenChoices(trip) && selfServableChoices.includes(SelfServableChoice.REFUND);
    // The confirmation waits for an emission, whose value is not read. Without a price, of(true)
    // emits at once and the dialog opens directly.
    const mayGoOn$ = price ? this.login.ask(REMOVAL, isRefundOffered ? 'support' : unknown) : of(true);
    mayGoOn$.subscribe(() => this.confirm(trip, passenger, price));
  }

  private pricesOf(booking: Booking, guest: Passenger) {
    // Used for the question and again for the result dialog, so both follow the same rule for
    // bundle points.
    return removedPrices(booking, guest, this.flags.isEnabledSync(FeatureFlag.BundlePoints));
  }

  private confirm(trip: LoadedTrip, passenger: Passenger, price: string) {
    // The callbacks keep the trip and guest that the question describes, even if the page's trip
    // changes while the dialog is open.
    this.dialogs.open(ConfirmationModal, {
      title: 'removeGuestConfirmationModal',
      injector: this.injector,
      data: {
        title: 'Confirm Guest Removal',
        text: removalQuestion(trip, passenger, price),
        confirmText: 'Remove Guest',
        dangerCta: true,
        onConfirm: () => this.onConfirmRemoveGuest(trip, passenger),
        onCancel: () => this.dialogs.closeAll(),
      },
    });
  }

  private onConfirmRemoveGuest(trip: LoadedTrip, passenger: Passenger) {
    // Has to come before the request: closing all dialogs afterwards would also close the one that
    // shows the refund.
    this.dialogs.closeAll();
    this.saveRemovePassenger(trip, passenger.passengerKey).subscribe((ending) => {
      // After a refusal nothing has changed, and loading the trip again would close the message.
      if (ending.is !== 'done') return;
      // The value is null when the answer was lost. No refund can be shown then, but the trip is
      // still loaded again, which may reveal what happened.
      if (ending.value) this.showRemoved(passenger, ending.value);
      this.reload(passenger);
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
          // A response without a booking is passed on as null instead of undefined.
          this.afterChange.follow(before, data?.removePaxV2?.booking?.fullBooking ?? null);
          return { before, refunds: data?.removePaxV2?.refundsBreakdown?.fullBreakdown as RefundPreview | undefined };
        }),
        catchError((failure: unknown) => {
          // A failure with a known outcome goes back to manage.act, which has the error text for
          // it. Catching it here as well would make a refusal look like a finished removal.
          if (!isOutcomeUnknown(failure)) return throwError(() => failure);
          // The airline may still be working on the session.
          keep();
          this.resets.forget();
          void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
          // Turns the lost answer into an ordinary value, so the general error text does not
          // appear beside the sticky warning.
          return of(null);
        }),
      );
    return this.manage.act(remove, 'Unable to change your booking, please try again.', { shown, endsOffer: true });
  }

  private showRemoved(passenger: Passenger, { before, refunds }: { before: Booking; refunds?: RefundPreview }) {
    // Prefers the guest as recorded just before the removal, and falls back on the card's guest if
    // the key isn't found there.
    const guest = before.passengers.find(({ value }) => value.passengerKey === passenger.passengerKey)?.value ?? passenger;
    // The dialog would cover the page to which the traveller has gone in the meantime.
    if (this.manage.isLeft()) {
      const text = `${guest.name?.first} ${guest.name?.last} has been removed from your trip. Any refund or credit is on its way.`;
      return void this.notifications.showSticky(text, { type: NotificationType.Success });
    }
    const { customerCredits, refunds: money } = refunds ?? {};
    // Missing breakdowns count as empty lists, so the dialog opens even if the response had no
    // refund details.
    const { refundsAndCredits, ...totals } = summarizeRefundsAndCredits(customerCredits ?? [], money ?? [], before, ownNumbers(this.store));
    // The order of the spreads matters: a field in totals replaces one of the same name from the
    // prices.
    const data: GuestRemovedData = {
      ...this.pricesOf(before, guest),
      ...totals,
      reimbursements: refundsAndCredits,
      passenger: guest,
      creditHelp: flightCreditHelp(before),
    };
    this.dialogs.open(GuestRemovedModal, { title: 'guestRemovedModal', autoFocus: 'dialog', data });
  }

  /** The trip is opened with a guest's last name. If nobody with that name is left, another guest's is used. */
  private reload({ passengerKey }: Passenger) {
    // Without this check, the navigation below would change the query of whatever page the
    // traveller is on now.
    if (this.manage.isLeft()) return;
    const trip = this.manage.trip();
    // The loaded trip may still contain the removed guest, whose name must not count as one that
    // is left.
    const others = (trip?.booking.passengers ?? []).filter(({ value }) => value.passengerKey !== passengerKey);
    const names = others.map(({ value }) => value.name?.last ?? '');
    // Ignores case and spaces around the entered name, so " smith " matches "Smith".
    const isKnown = names.some((name) => name.toLowerCase() === this.manage.lastName().trim().toLowerCase());
    // If Ann Lee is removed from a trip opened with "Lee" and Bo Cruz remains, "Lee" is no longer
    // known and the trip is opened again with "Cruz". With another Lee on board, a refresh is
    // enough.
    if (!trip || isKnown) return this.manage.refreshBooking();
    const lastName = names[0];
    // Replaces the history entry, so Back does not lead to an address with the removed guest's
    // name. Merging keeps the other query parameters.
    void this.router.navigate([], { queryParams: { lastName }, queryParamsHandling: 'merge', replaceUrl: true });
    const fallbackRoute = MobileMyTripsRoutes.Base;
    this.manage.initialize({ recordLocator: trip.originalPnr, lastName, isOffline: false, fallbackRoute }).subscribe();
  }
}
