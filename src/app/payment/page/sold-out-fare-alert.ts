import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, firstValueFrom, of } from 'rxjs';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import { AlertService } from '../../ui/modal/alert-service';

/** Tells that somebody else has bought the last seat at this fare, and leads to what can still be had. */
@Injectable({ providedIn: 'root' })
export class SoldOutFareAlert {
  private readonly alerts = inject(AlertService);
  private readonly resets = inject(BookingResetService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);

  async open() {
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

  /** The seat is gone whatever the reset says. */
  private async viewAdditionalOptions() {
    await firstValueFrom(this.resets.resetBooking().pipe(catchError(() => of(null))), { defaultValue: null });
    this.resets.forget();
    this.store.availabilitySubject.next(null);
    await this.router.navigateByUrl(MobileBookingRoutes.Outbound);
  }
}
