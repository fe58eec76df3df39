import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

/**
 * Asks the traveller to log in or sign up before the booking continues. Returns the traveller's choice, or nothing if they change their
 * mind.
 */
@Component({
  selector: 'shared-continue-to-login-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Login To Continue">
      <p>Please create an account or login to continue booking.</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close('login')">Login</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close('signup')">Sign Up</button>
    </shared-modal>
  `,
})
export class ContinueToLoginModal {
  protected readonly dialog = inject<DialogRef<'login' | 'signup'>>(DialogRef);
}
