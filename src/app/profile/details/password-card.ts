import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { tap } from 'rxjs';
import { UserService } from '../../core/account/user-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { DialogService } from '../../ui/modal/dialog-service';
import { savesOneByOne } from '../../ui/saving';
import { TrackClick } from '../../ui/track-click/track-click';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { PasswordResetModal } from './password-reset-modal';

export enum PasswordResetMessage {
  /** The identity provider's answer when it has sent the email. */
  Success = "We've just sent you an email to reset your password.",
  Error = 'Something went wrong when trying to send you an email to reset your password. We apologize for this inconvenience. Try again or contact customer support.',
}

/** Sends the traveller an email with a link to choose a new password. */
@Component({
  selector: 'app-password-card',
  imports: [ButtonsLoading, ButtonsSecondary, ProfileCard, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-profile-card cardTitle="Update Your Password" useFontPoppins>
      <p description>An email will be sent allowing you to change your password.</p>
      <button
        type="button"
        class="w-full sm:w-auto"
        sharedButtonsSecondary
        sharedTrackClick
        [sharedButtonsLoading]="saving.isSaving()"
        (click)="resetPassword()"
      >
        Send Password Reset Email
      </button>
    </shared-profile-card>
  `,
})
export class PasswordCard {
  private readonly users = inject(UserService);
  private readonly dialogs = inject(DialogService);

  protected readonly saving = savesOneByOne();

  protected resetPassword() {
    const sent$ = this.users.resetPassword().pipe(
      tap((answer) => {
        if (answer !== (PasswordResetMessage.Success as string)) throw new Error(answer);
      }),
    );
    this.saving.run(sent$, {
      saved: PasswordResetMessage.Success,
      dialog: () => this.dialogs.open(PasswordResetModal),
      failed: PasswordResetMessage.Error,
      timeout: null,
    });
  }
}
