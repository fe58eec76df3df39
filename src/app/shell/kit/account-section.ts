/*
 * Switches between a logout and a login button according to the user in the store. The buttons
 * don't change the display themselves: they call the authentication service, and the section
 * follows when the store emits another user.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { DialogService } from '../../ui/modal/dialog-service';
import { ContinueToLoginModal } from '../../widgets/login-prompt/continue-to-login-modal';
import { Sample } from './sample';

/** Shows who is signed in, with buttons to log in and out. */
@Component({
  selector: 'app-account-section',
  imports: [ButtonsSecondary, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample [name]="user() ? 'Signed in as ' + user()?.profile?.firstName : 'Signed out'">
      @if (user()) {
        <button type="button" sharedButtonsSecondary size="lg" (click)="logOut()">Log Out</button>
      } @else {
        <button type="button" sharedButtonsSecondary size="lg" (click)="continueToLogin()">Continue Booking</button>
      }
    </app-sample>
  `,
})
export class AccountSection {
  private readonly auth = inject(AuthService);
  private readonly dialogs = inject(DialogService);
  /**
   * Is undefined until the store emits, which the template shows as signed out, just like null.
   */
  protected readonly user = toSignal(inject(StoreService).userNullable$);

  protected logOut() {
    // Subscribing is what starts a cold observable. The default value keeps the promise from
    // rejecting if the logout completes without emitting.
    void firstValueFrom(this.auth.logoutUser(), { defaultValue: undefined });
  }

  /** Does the same as a booking when a choice needs an account. */
  protected async continueToLogin() {
    const dialog = this.dialogs.open<'login' | 'signup'>(ContinueToLoginModal, { title: 'continueToLoginModal' });
    const choice = await firstValueFrom(dialog.closed);
    // Closing the dialog without a choice gives undefined, and nothing happens. Otherwise both
    // answers take the same path, and only the flag tells a signup from a login.
    if (choice) await firstValueFrom(this.auth.loginUser('/kit?section=Account', choice === 'signup'), { defaultValue: undefined });
  }
}
