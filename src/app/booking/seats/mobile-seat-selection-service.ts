import type { Type } from '@angular/core';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { AuthService } from '../../core/identity/auth-service';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import type { AlertButton } from '../../ui/modal/alert-button';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import { AlertModal } from '../../ui/modal/alert-modal';
import type { AlertSettings } from '../../ui/modal/alert-service';
import { AlertService } from '../../ui/modal/alert-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { ContinueToLoginModal } from '../../widgets/login-prompt/continue-to-login-modal';
import { leadOn } from '../free-commit/lead-on';
import { ConfirmAutoAssignModal } from './prompts/confirm-auto-assign-modal';
import { ExitRowModal } from './prompts/exit-row-modal';
import { FamilySeatingModal } from './prompts/family-seating-modal';
import { SeatSelectionService } from './seat-selection-service';

/** The seat selection on phones and in browsers, with its dialogs and the navigation to the next page. */
@Injectable({ providedIn: 'root' })
export class MobileSeatSelectionService extends SeatSelectionService {
  private readonly alerts = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly auth = inject(AuthService);
  private readonly router = inject(Router);
  private readonly leadOn = leadOn();

  /** Opens the login or sign-up, then the passengers page. In a browser the login page replaces this one. */
  async handleLogin(signup: boolean): Promise<boolean> {
    await lastValueFrom(this.auth.loginUser(MobileBookingRoutes.Passengers, signup), { defaultValue: undefined });
    if (!this.store.snapshot().authenticated) return false;
    return this.router.navigate([MobileBookingRoutes.Passengers], { queryParamsHandling: 'preserve' });
  }

  protected override goToNextPage(): Promise<boolean> {
    return this.leadOn(this.nextStep(this.router.url), this.visit()?.originalBooking ?? this.store.snapshot().booking);
  }

  protected override async askToLogIn(): Promise<boolean> {
    const answer = await this.open<'login' | 'signup'>(ContinueToLoginModal, 'continueToLoginModal');
    return answer ? this.handleLogin(answer === 'signup') : false;
  }

  protected override showPetcWarning() {
    return this.alert({
      modalName: 'petsRestrictionModal',
      header: 'Pick a new seat',
      message:
        "We see you're traveling with a pet. Pet carriers won't fit in the Tavro Velmar section or the exit rows. Please select an Extra Legroom or Standard seat.",
      buttons: [{ text: 'Ok', role: AlertButtonRole.Cancel }],
    });
  }

  protected override showBundleMissingSeatsWarning(message: string) {
    return this.alert({
      modalName: 'qirerFareMissingSeats',
      header: 'Choose Your Seats',
      message,
      buttons: [{ text: 'Choose Seats', role: AlertButtonRole.Confirm }],
    });
  }

  protected override async showSeatAlreadySelectedWarning(offersToGoOn: boolean) {
    let goesOn = false;
    const goOn: AlertButton = {
      text: 'Continue Without Seats',
      role: AlertButtonRole.Cancel,
      cssClass: 'basis-full',
      callback: () => void (goesOn = true),
    };
    await this.alert({
      modalName: 'seatTakenModal',
      header: 'Oops! This seat is not available.',
      message: 'Looks like someone else snagged this seat. Please select another seat.',
      buttons: [...(offersToGoOn ? [goOn] : []), { text: 'Change Seat', role: AlertButtonRole.Confirm }],
      backdropDismiss: false,
    });
    return goesOn;
  }

  protected override showNoSeatCarryOver(lost: string) {
    const text = `${lost} Please choose your new seats by clicking the button below. All other trip extras, such as bags, have been transferred to your new reservation.`;
    const data = { title: 'Important! Select your seat', text, buttons: [{ text: 'Select Seats', primary: true }] };
    return this.open(AlertModal, 'noSeatCarryOverModal', data);
  }

  protected override async showExitRowModal() {
    return !!(await this.open<boolean>(ExitRowModal, 'exitRowModal'));
  }

  protected override async showConfirmAutoAssign() {
    return !!(await this.open<{ confirmed: boolean }>(ConfirmAutoAssignModal, 'confirmAutoAssignModal', this.flow()))?.confirmed;
  }

  protected override async showFamilySeatingMessage(message: string) {
    await firstValueFrom(
      this.dialogs.open(FamilySeatingModal, { title: 'familySeatingModal', data: { message }, restoreFocus: false }).closed,
    );
    // Moves the focus straight to the seats for keyboard users.
    const page = document.querySelector('app-seats:not(.ion-page-hidden)');
    const seat = page?.querySelector<HTMLElement>(':not([aria-hidden]) > app-cabin-view [status="available"] button');
    const target = seat ?? page?.querySelector<HTMLElement>('#next-guest-btn');
    target?.focus();
  }

  private async alert(settings: AlertSettings) {
    const alert = await this.alerts.create(settings);
    await alert.present();
    await alert.onDidDismiss();
  }

  private open<R>(dialog: Type<unknown>, title: string, data?: unknown) {
    return firstValueFrom(this.dialogs.open<R>(dialog, { title, data }).closed);
  }
}
