/*
 * Creates an account and signs the traveller in with it. The fields and the bot check come from
 * CredentialsForm, which submits only a valid form. The reply of the sign-up then takes the same
 * path through LoginAttempt as a login does, including the return to the page that the traveller
 * came from.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { RouterLink } from '@angular/router';
import type { Credentials } from '../../core/identity/auth-proxy-service';
import { AuthProxyService } from '../../core/identity/auth-proxy-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import { passwordPolicy } from '../../core/model/forms/account-rules';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Callout } from '../../widgets/callout/callout';
import { CredentialsForm } from './credentials-form';
import { EmbeddedAuthContainer } from './embedded-auth-container';
import { LoginAttempt } from './login-attempt';
import { PasswordRequirements } from './password-requirements';

/**
 * Checked in addition to passwordPolicy, and both must pass. "Ab1!" has enough kinds of characters
 * but only 4 of the 8 characters, while "bluesky1" has the 8 characters but only two kinds.
 */
const MIN_LENGTH = 8;

/** The app's own sign-up page. */
@Component({
  selector: 'shared-embedded-signup',
  imports: [Callout, CredentialsForm, EmbeddedAuthContainer, Hyperlink, PasswordRequirements, RouterLink],
  providers: [LoginAttempt],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './embedded-signup-component.html',
})
export class EmbeddedSignupComponent {
  private readonly proxy = inject(AuthProxyService);
  protected readonly attempt = inject(LoginAttempt);

  protected readonly form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    password: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(MIN_LENGTH), passwordPolicy],
    }),
  });
  /**
   * The control reports only changes, so the initial value stands in until the traveller types. As
   * a signal, it also refreshes an OnPush view that reads it.
   */
  protected readonly passwordValue = toSignal(this.form.controls.password.valueChanges, { initialValue: '' });

  protected signUp(credentials: Credentials) {
    // The service can still refuse a password that passed the form's own checks, and that code
    // gets a hint about the requirements. Any other failure gets the general message.
    this.attempt.finish(this.proxy.signup(credentials), (code) =>
      code === ApiErrorCode.PasswordRejected
        ? 'We were unable to create your account. Check that your password meets the requirements and try again.'
        : 'We were unable to create your account. Please try again shortly.',
    );
  }
}
