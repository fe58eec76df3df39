import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { defer, EMPTY, of, switchMap, takeUntil, tap } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { MobileModifyRoutes } from '../../core/navigation/routes';
import { ManageTripService } from './manage-trip-service';

/** Takes the trip into the session and opens the pages on which it can be changed. */
@Injectable()
export class EditTrip {
  private readonly manage = inject(ManageTripService);
  private readonly navigation = inject(NavController);

  /** Begins with the first missing seat, or with the guest and the flight named here. */
  editBookingSeats(journeyKey: string, passengerKey?: string, segmentKey?: string) {
    this.editBooking(journeyKey, MobileModifyRoutes.Seats, { ...(passengerKey && { passengerKey }), ...(segmentKey && { segmentKey }) });
  }

  editBookingBags(journeyKey: string, passengerKey?: string) {
    this.editBooking(journeyKey, MobileModifyRoutes.Bags, passengerKey ? { passengerKey } : {});
  }

  /** Without a key, begins with the first flight. */
  editBookingExtras(journeyKey?: string, passengerKey?: string) {
    this.editBooking(journeyKey, MobileModifyRoutes.Extras, { passengerKey });
  }

  editBookingAssistance(journeyKey: string, passengerKey: string) {
    this.editBooking(journeyKey, MobileModifyRoutes.Assistance, { passengerKey });
  }

  /** Opens the summary of what is still to be paid. */
  redirectToPayments() {
    const failed = 'Could not load booking at this time.';
    this.editBooking(undefined, MobileModifyRoutes.Summary, { showExistingCharges: true }, undefined, failed);
  }

  /** `before` can change the trip in the session before the page opens. */
  editBooking(
    journeyKey: string | undefined,
    route: string,
    extra = {},
    before: (booking: Booking) => Observable<unknown> = () => of(null),
    failed = 'Could not edit booking at this time',
  ) {
    this.leadOn(
      (booking) => this.open(booking, route, { journeyKey: journeyKey ?? booking.journeys[0]?.journeyKey, ...extra }),
      failed,
      before,
    );
  }

  /** Takes the trip into the session, and opens a page that continues with it. */
  leadOn(open: (booking: Booking) => Promise<boolean>, failed: string, before: (booking: Booking) => Observable<unknown> = () => of(null)) {
    const work = (booking: Booking, keep: () => void) =>
      // If the traveller leaves the trip in the meantime, nothing is changed and no page opens.
      defer(() => (this.manage.isLeft() ? EMPTY : before(booking))).pipe(
        takeUntil(this.manage.left$),
        switchMap(() => open(booking)),
        tap((hasLed) => hasLed && keep()),
      );
    this.manage.act(work, failed).subscribe();
  }

  private open({ recordLocator }: Booking, route: string, extra: object) {
    // The query contains the last name, with which the trip can be found after a reload and through the back button.
    const queryParams = { flow: Flows.ModifyBooking, recordLocator, lastName: this.manage.lastName(), ...extra };
    return this.navigation.navigateForward(route, { queryParams });
  }
}
