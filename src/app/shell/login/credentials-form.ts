/*
 * Collects an e-mail address and a password and hands them to the page, which owns the form group
 * and sends the request. A submit first claims the page's shared LoginAttempt, then either emits
 * at once or starts the bot check and emits when its token arrives. The attempt stays claimed
 * after the emit, so the page has to end it by finishing or failing it.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl, FormGroup } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import type { Credentials } from '../../core/identity/auth-proxy-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldSuffix } from '../../ui/form-field/form-field-suffix';
import { TextInput } from '../../ui/form-field/text-input';
import { EyeIcon } from './eye-icon';
import { EyeSlashIcon } from './eye-slash-icon';
import { LoginAttempt } from './login-attempt';
import { TurnstileWidget } from './turnstile-widget';

/** E-mail and password fields, and a button with the bot check. A page can add content between the fields and the button. */
@Component({
  selector: 'app-credentials-form',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    EyeIcon,
    EyeSlashIcon,
    FieldLabel,
    FormField,
    FormFieldSuffix,
    ReactiveFormsModule,
    TextInput,
    TurnstileWidget,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './credentials-form.html',
})
export class CredentialsForm {
  protected readonly attempt = inject(LoginAttempt);
  /** Without a key there is no bot check. */
  protected readonly turnstileSiteKey = inject(KVQ_CONFIG).turnstileSiteKey;

  readonly form = input.required<FormGroup<{ email: FormControl<string>; password: FormControl<string> }>>();
  /** The prefix of the fields' ids. */
  readonly name = input.required<string>();
  readonly passwordAutocomplete = input.required<'current-password' | 'new-password'>();
  /** Emits the credentials with the proof that a person typed them. */
  readonly submitted = output<Credentials>();

  private readonly turnstileWidget = viewChild(TurnstileWidget);

  protected readonly passwordVisible = signal(false);
  /**
   * Validity lives in the form, not in a signal, so it is bridged here for the OnPush view.
   * startWith reads the state of a new form at once, because statusChanges reports only later
   * changes. switchMap drops the previous form if the input changes. Until the first form is seen,
   * the value is true.
   */
  protected readonly invalid = toSignal(
    toObservable(this.form).pipe(
      switchMap((form) =>
        form.statusChanges.pipe(
          startWith(null),
          map(() => form.invalid),
        ),
      ),
    ),
    { initialValue: true },
  );
  /**
   * True from a submit until its token or an error arrives. A token that comes at another time
   * belongs to no submit and is ignored.
   */
  private awaitsBotCheck = false;

  protected readonly emailErrorMap = { required: 'Email is required', email: 'Enter a valid email address' };

  protected onSubmit() {
    // The form is checked first, because begin() claims the attempt. Claiming it for an invalid
    // form would block the next submit.
    if (this.form().invalid || !this.attempt.begin()) return;
    this.awaitsBotCheck = !!this.turnstileSiteKey;
    if (this.awaitsBotCheck) this.turnstileWidget()?.execute();
    else this.submitted.emit(this.form().getRawValue());
  }

  protected onTurnstileVerified(turnstileToken: string) {
    // The fields are read when the token arrives, not when the button was pressed. Clearing the
    // flag afterwards keeps a second token from sending the credentials again.
    if (this.awaitsBotCheck) this.submitted.emit({ ...this.form().getRawValue(), turnstileToken });
    this.awaitsBotCheck = false;
  }

  /**
   * Failing the attempt also releases it, so that begin() accepts the next submit.
   */
  protected onTurnstileError() {
    this.awaitsBotCheck = false;
    this.attempt.fail('We could not verify your browser. Refresh the page and try again.');
  }

  protected togglePasswordVisibility() {
    this.passwordVisible.update((isVisible) => !isVisible);
  }
}
