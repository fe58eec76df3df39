import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { from } from 'rxjs';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { AlertButtonRole } from '../../../ui/modal/alert-button';
import { AlertService } from '../../../ui/modal/alert-service';

const INVALID_GUEST = {
  header: 'Invalid Guest',
  message:
    'Please be aware that, by selecting these dates, one of the Guests on your reservation is now considered a child and therefore cannot be seated with an infant. Please review your selections to continue.',
};

/** Explains that a guest counts as a child on the chosen day, which leaves more lap infants than adults. */
@Injectable({ providedIn: 'root' })
export class InvalidGuestAlert {
  private readonly alerts = inject(AlertService);
  private readonly router = inject(Router);

  /** Leads to the search form. */
  async open() {
    const alert = await this.alerts.create({
      ...INVALID_GUEST,
      buttons: [{ text: 'Ok', role: AlertButtonRole.Confirm, callback: () => from(this.router.navigateByUrl(MobileBookingRoutes.Base)) }],
      modalName: 'invalidPaxModal',
    });
    await alert.present();
  }

  /** Stays on the page, where the traveller can choose other days or guests. */
  async warn() {
    const buttons = [{ text: 'Ok', role: AlertButtonRole.Confirm }];
    const alert = await this.alerts.create({ ...INVALID_GUEST, buttons, modalName: 'ageChangeModal' });
    await alert.present();
  }
}
