/*
 * Connects the trip's page with the check-in. Starting a check-in runs as work inside
 * ManageTripService, which hands in the booking; opening a boarding pass needs no such work and
 * puts the trip's request into CheckInTripInHand before it navigates. Unchecking happens in a
 * dialog, and the booking is refreshed only if that dialog closes with true.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, from, switchMap, tap } from 'rxjs';
import { CheckInService } from '../../../check-in/flow/check-in-service';
import { CheckInTripInHand } from '../../../check-in/flow/check-in-trip';
import { BoardingPassCacheService } from '../../../check-in/saved-passes/boarding-pass-cache-service';
import { knownFlightsOf } from '../../../check-in/saved-passes/saved-pass-rules';
import { MobileCheckInRoutes } from '../../../core/navigation/routes';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ManageTripService } from '../manage-trip-service';
import { UncheckPassengersModal } from './uncheck-passengers-modal';

/** Opens the check-in and the boarding passes from the trip's page, and reverses a check-in. */
@Injectable()
export class CheckInFromTrip {
  private readonly manage = inject(ManageTripService);
  private readonly checkIn = inject(CheckInService);
  private readonly tripInHand = inject(CheckInTripInHand);
  private readonly savedPasses = inject(BoardingPassCacheService);
  private readonly dialogs = inject(DialogService);
  private readonly navigation = inject(NavController);
  private readonly injector = inject(Injector);

  /**
   * The page may be left before act calls the work, so isLeft is asked at that moment, and EMPTY
   * then keeps the check-in from starting. keep runs only if begin yields a truthy value.
   */
  goToCheckIn(journeyKey: string) {
    this.manage
      .act(
        (booking, keep) =>
          this.manage.isLeft() ? EMPTY : from(this.checkIn.begin(booking, journeyKey, 'my-trips')).pipe(tap((hasLed) => hasLed && keep())),
        'Unable to start check in process at this time. Please try again.',
      )
      .subscribe();
  }

  /** The trip is taken into the session only after the acknowledgement, because a booking read before that could no longer be committed. */
  acknowledgeAndCheckIn(journeyKey: string) {
    const { recordLocator, journeys = [] } = this.manage.trip()?.booking ?? {};
    if (!recordLocator) return;
    const journey = journeys.find((each) => each.journeyKey === journeyKey);
    this.checkIn.acknowledgeRules(recordLocator, journey).subscribe((isAcknowledged) => isAcknowledged && this.goToCheckIn(journeyKey));
  }

  /** The boarding pass page reads the trip itself. */
  redirectToBoardingPass(journeyKey: string) {
    const trip = this.manage.trip();
    const journey = trip?.booking.journeys.find((each) => each.journeyKey === journeyKey);
    if (!journey) return;
    const { booking, retrieveBookingRequest: request } = trip!;
    // A pass that was saved under another key is opened by that key. The same key goes into the
    // trip in hand and into the route, so that the two agree.
    const key = this.savedPasses.savedKeyOf(journey, booking.recordLocator ?? '') ?? journeyKey;
    // The order matters: flowOrigin and journey replace fields of the same name in the request,
    // and what knownFlightsOf returns wins over everything before it.
    this.tripInHand.keep({ ...request, flowOrigin: 'my-trips', journey: key, ...knownFlightsOf(journey) });
    void this.navigation.navigateForward([MobileCheckInRoutes.BoardingPasses, key], { queryParams: { passengerIndex: 0 } });
  }

  /** After the check-in, guests have to be unchecked before they can change anything. */
  uncheckAllFromFlight(journeyKey: string) {
    const { injector } = this;
    const { closed } = this.dialogs.open<true>(UncheckPassengersModal, { title: 'uncheckPassengersModal', data: journeyKey, injector });
    // The array makes switchMap emit whatever refreshBooking returns as one value, without waiting
    // for it.
    closed.pipe(switchMap((isUnchecked) => (isUnchecked ? [this.manage.refreshBooking()] : EMPTY))).subscribe();
  }
}
