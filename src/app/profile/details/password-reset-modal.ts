import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Modal } from '../../ui/modal/modal';

/** Tells the traveller where to choose the new password. */
@Component({
  selector: 'shared-password-reset-modal',
  imports: [Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Note:" alignment="start">
      <div class="grid gap-3">
        <p>If you sign in to your Tavro account by using Apple, Facebook or Google, please update your password through their website.</p>
        <p>Otherwise, check your email for password reset instructions.</p>
      </div>
    </shared-modal>
  `,
})
export class PasswordResetModal {}
