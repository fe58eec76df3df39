import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { defer, EMPTY, of, switchMap, tap } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { MobileModifyRoutes } from '../../core/navigation/routes';
import { ManageTripService } from './manage-trip-service';

/** Takes the trip into the session and opens the pages on which it can be changed. */
@Injectable()
export class EditTrip {
  private readonly manage = inject(ManageTripService);
  private readonly navigation = inject(NavController);

  /** Begins with the first guest, or with the one named by `passengerKey`. */
  editBookingSeats(journeyIndex: number, passengerKey?: string) {
    this.editBooking(journeyIndex, MobileModifyRoutes.Seats, passengerKey ? { passengerKey } : {});
  }

  editBookingBags(journeyIndex: number, passengerKey?: string) {
    this.editBooking(journeyIndex, MobileModifyRoutes.Bags, passengerKey ? { passengerKey } : {});
  }

  editBookingExtras(journeyIndex: number) {
    this.editBooking(journeyIndex, MobileModifyRoutes.Extras);
  }

  editBookingAssistance(journeyIndex: number) {
    this.editBooking(journeyIndex, MobileModifyRoutes.Assistance);
  }

  /** Opens the summary of what is still to be paid. */
  redirectToPayments() {
    const failed = 'Could not load booking at this time.';
    this.editBooking(0, MobileModifyRoutes.Summary, { showExistingCharges: true }, undefined, failed);
  }

  /** `before` can change the trip in the session before the page opens. */
  editBooking(
    journeyIndex: number,
    route: string,
    extra = {},
    before: (booking: Booking) => Observable<unknown> = () => of(null),
    failed = 'Could not edit booking at this time',
  ) {
    this.leadOn((booking) => this.open(booking, journeyIndex, route, extra), failed, before);
  }

  /** Takes the trip into the session, and opens a page that continues with it. */
  leadOn(open: (booking: Booking) => Promise<boolean>, failed: string, before: (booking: Booking) => Observable<unknown> = () => of(null)) {
    const work = (booking: Booking, keep: () => void) =>
      before(booking).pipe(
        // If the traveller has left the trip in the meantime, no page opens.
        switchMap(() => (this.manage.isLeft() ? EMPTY : defer(() => open(booking)))),
        tap((hasLed) => hasLed && keep()),
      );
    this.manage.act(work, failed).subscribe();
  }

  private open({ recordLocator, journeys }: Booking, journeyIndex: number, route: string, extra: object) {
    const journeyKey = journeys[journeyIndex]?.journeyKey;
    // The query contains the last name, with which the trip can be found after a reload and through the back button.
    const queryParams = { flow: Flows.ModifyBooking, recordLocator, journeyKey, lastName: this.manage.lastName(), ...extra };
    return this.navigation.navigateForward(route, { queryParams });
  }
}
