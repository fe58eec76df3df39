/*
 * Collects a guardian's email and consent for the signed-in child and sends both to the airline.
 * The child's name and birthday are computed from the user in the store, so they follow it while
 * the dialog is open. A valid form goes through `AccountSetupService.consent`, which puts the
 * accepted consent into the store, and the dialog then closes. After a failure it stays open for
 * another try.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { map, startWith, tap } from 'rxjs';
import { SharedLinks } from '../../core/config/shared-links';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { readDate } from '../../core/model/time/calendar-day';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { EmailInput } from '../../ui/form-field/email-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { TextInput } from '../../ui/form-field/text-input';
import { ExclamationCircleV3 } from '../../ui/icons/exclamation-circle-v3';
import { Modal } from '../../ui/modal/modal';
import { ModalIcon } from '../../ui/modal/modal-icon';
import { savesOneByOne } from '../../ui/saving';
import { AccountSetupService } from './account-setup';
import { ConfirmBox } from './confirm-box';
import { leaveAccount } from './leave-account';
import { TermsLinks } from './terms-links';

/** Asks a parent or legal guardian for consent, which a child's account needs. */
@Component({
  selector: 'shared-guardian-consent-modal',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    ConfirmBox,
    DatePipe,
    EmailInput,
    ExclamationCircleV3,
    FieldLabel,
    FormField,
    FormFieldHint,
    Modal,
    ModalIcon,
    ReactiveFormsModule,
    TermsLinks,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './guardian-consent-modal.html',
})
export class GuardianConsentModal {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly setup = inject(AccountSetupService);
  private readonly errors = inject(ErrorService);
  private readonly user = toSignal(inject(StoreService).userNullable$);

  /**
   * With `required` alone, an unticked box would pass, because false counts as a value.
   */
  protected readonly guardianConsentForm = inject(NonNullableFormBuilder).group({
    parentGuardianConfirm: [false, Validators.requiredTrue],
    guardianEmail: ['', [Validators.required, CustomValidators.email]],
  });
  /**
   * `statusChanges` is silent until something changes, so `startWith` gives the first answer:
   * false, as both fields start out invalid.
   */
  protected readonly isValid = toSignal(
    this.guardianConsentForm.statusChanges.pipe(
      startWith(null),
      map(() => this.guardianConsentForm.valid),
    ),
  );
  protected readonly saving = savesOneByOne();
  /**
   * "Ivy" and "Chen" give "Ivy Chen". Without a user both parts are empty, and only the space
   * between them remains.
   */
  protected readonly childName = computed(() => {
    const { firstName, lastName } = this.user()?.profile ?? {};
    return `${firstName ?? ''} ${lastName ?? ''}`;
  });
  /** The date without a time zone, which could shift it by a day. */
  protected readonly birthday = computed(() => {
    const { birthdate } = this.user()?.profile ?? {};
    return birthdate ? readDate(birthdate) : null;
  });
  protected readonly privacyNotice = SharedLinks.PrivacyPolicyPDF;
  /**
   * Called here because `leaveAccount` injects its services, which works only while the component
   * is being created.
   */
  protected readonly logout = leaveAccount();

  protected saveGuardianConsent() {
    // Marking the fields as touched brings out errors that stay hidden until then, such as the one
    // in `ConfirmBox`.
    if (this.guardianConsentForm.invalid) return this.guardianConsentForm.markAllAsTouched();
    const { parentGuardianConfirm: consent, guardianEmail } = this.guardianConsentForm.getRawValue();
    // `consent` is deferred, so nothing is sent before `save$` is subscribed to. `tap` reports a
    // failure and lets it pass on to `run`, which has the message for the guardian.
    const save$ = this.setup
      .consent({ consent, email: guardianEmail.trim() })
      .pipe(tap({ error: (failure) => this.errors.processError(failure) }));
    this.saving.run(save$, {
      saved: 'Parent/Guardian verified',
      failed: 'An error occurred. Please try submitting your information again.',
      timeout: 3000,
      // A failed save doesn't come here, so the form keeps its input for the next try.
      done: () => this.dialog.close(),
    });
  }
}
