import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, firstValueFrom, of } from 'rxjs';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf } from '../../core/navigation/flow';
import { AdjustJourneyRoutes, MobileBookingRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import { AlertService } from '../../ui/modal/alert-service';

/** Shown when somebody else buys the last seats at this fare while a traveller changes a flight. */
export const FLIGHT_SOLD_OUT = 'Woops! The selected flight just sold out. Please select another flight.';

/** Tells the traveller that the fare has just sold out, and leads to what is still available. */
@Injectable({ providedIn: 'root' })
export class SoldOutFareAlert {
  private readonly alerts = inject(AlertService);
  private readonly resets = inject(BookingResetService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly message = failureMessage();

  async open() {
    if (flowOf(this.router.url) === Flows.AdjustJourney) return this.changeToAnotherFlight();
    const alert = await this.alerts.create({
      header: 'Woops! Fare Price Just Sold Out.',
      message:
        'It looks like the fare price you selected for your outbound flight just sold out. Please select an alternative fare or a new outbound flight.',
      buttons: [{ text: 'View Available Options', role: AlertButtonRole.Confirm, callback: () => void this.viewAdditionalOptions() }],
      backdropDismiss: false,
      modalName: 'soldOutFareClassModal',
    });
    await alert.present();
  }

  /** The booked trip is unchanged, and the page for the new flight loads it again. */
  private async changeToAnotherFlight() {
    // Told first, because the login may open instead of that page.
    this.message.tell(FLIGHT_SOLD_OUT);
    await this.router.navigateByUrl(AdjustJourneyRoutes.Outbound);
  }

  /** The seat is gone even if the reset fails. */
  private async viewAdditionalOptions() {
    await firstValueFrom(this.resets.resetBooking().pipe(catchError(() => of(null))), { defaultValue: null });
    this.resets.forget();
    this.store.availabilitySubject.next(null);
    await this.router.navigateByUrl(MobileBookingRoutes.Outbound);
  }
}
