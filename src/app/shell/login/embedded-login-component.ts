/*
 * Lets a traveller log in with a password or through another provider. Both ways share the one
 * LoginAttempt that this component provides, so only one can be under way at a time, and both
 * report their failures in the same place. A password login arrives from CredentialsForm with the
 * attempt already begun and is completed here. A login with a provider begins its own attempt and
 * is completed on the callback page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import type { Credentials } from '../../core/identity/auth-proxy-service';
import { AuthProxyService } from '../../core/identity/auth-proxy-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Callout } from '../../widgets/callout/callout';
import { AppleIcon } from './apple-icon';
import { CredentialsForm } from './credentials-form';
import { EmbeddedAuthContainer } from './embedded-auth-container';
import { FacebookIcon } from './facebook-icon';
import { GoogleIcon } from './google-icon';
import { LoginAttempt } from './login-attempt';
import { SocialAuthService } from './social-auth-service';

/** The app's own login page. */
@Component({
  selector: 'shared-embedded-login',
  imports: [AppleIcon, ButtonsSecondary, Callout, CredentialsForm, EmbeddedAuthContainer, FacebookIcon, GoogleIcon, Hyperlink, RouterLink],
  providers: [LoginAttempt],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './embedded-login-component.html',
})
export class EmbeddedLoginComponent {
  private readonly proxy = inject(AuthProxyService);
  private readonly social = inject(SocialAuthService);
  protected readonly attempt = inject(LoginAttempt);

  /**
   * The password only has to be present. Whether it is right is for the login proxy to say, so the
   * rules for new passwords are not applied here.
   */
  protected readonly form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  /**
   * The label is also the start of the error message, as in "Continue with Apple is temporarily
   * unavailable."
   */
  protected readonly socialOptions = [
    { provider: 'google', label: 'Continue with Google' },
    { provider: 'facebook', label: 'Continue with Facebook' },
    { provider: 'apple', label: 'Continue with Apple' },
  ];
  protected readonly forgotPasswordUrl = resetPasswordUrl(inject(KVQ_CONFIG).auth0Config);

  /**
   * Must not call begin(), because CredentialsForm has done so before it emits, and a second call
   * would return false. Only the code for wrong credentials blames the input. Failed requests,
   * other codes and a session that can't be set up get the general message.
   */
  protected logIn(credentials: Credentials) {
    this.attempt.finish(this.proxy.login(credentials), (code) =>
      code === ApiErrorCode.WrongCredentials
        ? 'Incorrect email or password. Please try again.'
        : 'We were unable to log you in. Please try again shortly.',
    );
  }

  /** The provider's page opens above this one or replaces it. It returns to the callback page. */
  protected async onSocialLogin({ provider, label }: { provider: string; label: string }) {
    // Ignores the tap while a password login or another provider's login is being started.
    if (!this.attempt.begin()) return;
    try {
      // The return address is handed over here, because the callback page has another address and
      // can't read it from this page's parameters.
      await this.social.beginLogin(provider, this.attempt.returnUrl);
      // This page may still be there below the provider's page. Without the release, a traveller
      // who comes back without logging in could not start another attempt.
      this.attempt.submitting.set(false);
    } catch {
      this.attempt.fail(`${label} is temporarily unavailable.`);
    }
  }
}

/** The domain of the sandbox's provider already includes the scheme. */
const resetPasswordUrl = ({ domain, clientId }: { domain: string; clientId: string }) =>
  `${domain.startsWith('http') ? '' : 'https://'}${domain}/u/reset-password?client=${clientId}`;
