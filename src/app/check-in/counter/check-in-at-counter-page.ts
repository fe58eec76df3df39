/*
 * Shows a fixed notice that online check-in isn't possible, with one button that leads back to the
 * trip. The page loads nothing itself: it reads the trip from the check-in flow at the moment of
 * the tap, and falls back to the trips page if the flow holds none.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { CheckInTripInHand } from '../flow/check-in-trip';

/** For guests who can only check in at the airport. */
@Component({
  selector: 'app-check-in-at-counter',
  imports: [ButtonsPrimary, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Check In" showBackButton defaultHref="/tabs/more" /></app-sky>
        <div class="page-column">
          <section class="card flex flex-col items-center gap-3 text-center">
            <img class="w-full max-w-80" src="/assets/images/agent_at_counter.svg" width="480" height="320" alt="" />
            <p class="font-heading text-lg font-semibold text-ink-navy">This reservation is not eligible for online check in.</p>
            <p>Please proceed to the airport ticket counter for assistance.</p>
            <button type="button" sharedButtonsPrimary class="mt-2 w-full sm:w-auto" (click)="goToTrip()">Return to Trip Details</button>
          </section>
        </div>
      </div>
    </ion-content>
  `,
})
export class CheckInAtCounterPage {
  private readonly checkIn = inject(CheckInTripInHand);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly router = inject(Router);

  /**
   * Reads the trip on the tap and not when the page is created, so a trip that is set or dropped
   * in between is taken into account.
   */
  protected goToTrip() {
    const { trip } = this.checkIn;
    // Without a trip there is no record locator or last name to open it with.
    if (!trip) return void this.router.navigateByUrl(MobileMyTripsRoutes.Base);
    void this.openTrip({ recordLocator: trip.recordLocator, lastName: trip.lastName });
  }
}
