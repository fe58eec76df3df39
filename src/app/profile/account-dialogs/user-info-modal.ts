/*
 * Gathers a new member's details in one form, saves them in steps and reports the outcome to
 * analytics. The store's user fills the form, at the start and again whenever the store emits one.
 * The form's raw values feed the `value` signal, from which the age and phone checks are computed,
 * and two effects use these to decide which boxes are required or enabled. `updateUser` sends the
 * form through `AccountSetupService.complete` and keeps the profile that its first step returns,
 * so that a repeated try doesn't add the same entries twice.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { map, tap } from 'rxjs';
import { storedEmail, storedMobile } from '../../core/account/profile-entries';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { errorEntryOf } from '../../core/api/failure';
import { SharedLinks } from '../../core/config/shared-links';
import { isGeneratedEmail, needsGuardian } from '../../core/identity/profile-completeness';
import type { Profile } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { digitsOf } from '../../core/model/forms/field-rule';
import { LEGAL_NAME_RULES } from '../../core/model/forms/name-rules';
import { personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { StoreService } from '../../core/state/store-service';
import { setRules } from '../../payment/card/set-rules';
import { VisaDataTokenCheckbox } from '../../payment/scripts/visa-data-token-checkbox';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { EmailInput } from '../../ui/form-field/email-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { findFirstMistake, leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { TextInput } from '../../ui/form-field/text-input';
import { Modal } from '../../ui/modal/modal';
import { savesOneByOne } from '../../ui/saving';
import { StillWhile } from '../../ui/still-while';
import { IdentityFields } from '../../widgets/identity-fields/identity-fields';
import { TravelerNumberField } from '../../widgets/identity-fields/traveler-number-field';
import { PhoneNumberInput } from '../../widgets/phone-input/phone-number-input';
import { LearnMore } from '../learn-more';
import { setEnabled } from '../opt-ins/set-enabled';
import { AccountSetupService, ageToday, setupReport, setupWishes } from './account-setup';
import { ConfirmBox } from './confirm-box';
import { leaveAccount } from './leave-account';
import { TermsLinks } from './terms-links';

/** Asks a new member to complete the account before going on. It closes only after a save or a log-out. */
@Component({
  selector: 'shared-user-info-modal',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    CheckboxInput,
    ConfirmBox,
    EmailInput,
    FieldLabel,
    FormField,
    FormFieldHint,
    IdentityFields,
    LearnMore,
    Modal,
    PhoneNumberInput,
    ReactiveFormsModule,
    TermsLinks,
    StillWhile,
    TextInput,
    TravelerNumberField,
    VisaDataTokenCheckbox,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './user-info-modal.html',
})
export class UserInfoModal {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly setup = inject(AccountSetupService);
  private readonly store = inject(StoreService);
  private readonly reports = inject(GoogleAnalyticsSendService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly flags = inject(FeatureFlagService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly user = toSignal(this.store.userNullable$);

  /**
   * The consent box starts without a rule, and the constructor adds one when the birthday calls
   * for it. `validAge` gets the time at which the dialog was created.
   */
  protected readonly userForm = inject(NonNullableFormBuilder).group(
    {
      firstName: ['', [Validators.required, ...LEGAL_NAME_RULES]],
      middleName: ['', LEGAL_NAME_RULES],
      lastName: ['', [Validators.required, ...LEGAL_NAME_RULES]],
      gender: ['', Validators.required],
      dateOfBirth: ['', [Validators.required, CustomValidators.date, CustomValidators.validAge(new Date())]],
      knownTravelerNumber: '',
      email: ['', [Validators.required, CustomValidators.email]],
      // The phone input replaces this with its own pair of fields.
      phoneNumber: { countryCallingCode: '', nationalNumber: '' },
      parentGuardianConfirm: false,
      emailMarketing: true,
      smsOperations: false,
      smsMarketing: false,
    },
    { validators: CustomValidators.nameValidator },
  );
  /**
   * `getRawValue` includes disabled controls, which the emitted value leaves out, so the boxes for
   * text messages are there even without a phone number.
   */
  private readonly value = toSignal(this.userForm.valueChanges.pipe(map(() => this.userForm.getRawValue())), {
    initialValue: this.userForm.getRawValue(),
  });
  protected readonly saving = savesOneByOne();
  /** The profile as the last try has saved it. The store doesn't have it yet. */
  private stored?: Profile;

  protected readonly isUnder18 = computed(() => ageToday(this.value().dateOfBirth) < 18);
  /**
   * The same check decides in `complete` whether consent is sent, so the box is required in just
   * the cases that need it.
   */
  protected readonly isUnder13 = computed(() => needsGuardian(this.value().dateOfBirth));
  protected readonly hasPhoneNumber = computed(() => !!digitsOf(this.value().phoneNumber.nationalNumber));
  /**
   * Kept apart from `populateForm`, which leaves the phone out. Both parts are empty when no
   * mobile number is stored.
   */
  protected readonly startPhone = computed(() => {
    const { countryCode, number } = storedMobile(this.user()?.profile ?? {}) ?? {};
    return { countryCode: countryCode ?? '', nationalNumber: number ?? '' };
  });

  protected readonly countries = toSignal(this.store.countryListFiltered$, { initialValue: [] });
  protected readonly smsMarketing = this.flags.isEnabledSignal(FeatureFlag.SmsMarketing);
  protected readonly abKtnPhoneInputs = this.flags.isEnabledSignal(FeatureFlag.AbKtnPhoneInputs);
  protected readonly visaDataToken = this.flags.isEnabledSignal(FeatureFlag.VisaDataToken);
  /**
   * False for a 15-year-old without a phone number while `visaDataToken` is off. A phone number
   * alone makes it true.
   */
  protected readonly showsOptIns = computed(() => this.hasPhoneNumber() || !this.isUnder18() || this.visaDataToken());
  protected readonly nameErrors = { nameMaxLength: 'Must not be more than 32 characters' };
  protected readonly placeholders = { firstName: 'First Name', middleName: 'Middle Name', lastName: 'Last Name' };
  protected readonly privacyNotice = `${SharedLinks.BaseFlytavroLink}${SharedLinks.PrivacyPolicyLink}`;
  protected readonly logout = leaveAccount();

  constructor() {
    // Emits again when `complete` puts the verified profile into the store, which happens before
    // the message settings are saved. If that last step fails, the form has been filled a second
    // time and the dialog is still open.
    this.store.user$.pipe(takeUntilDestroyed()).subscribe(({ profile }) => this.populateForm(profile));
    // Runs again only when the answer changes, not on every keystroke, because a computed signal
    // passes on nothing but new values. `untracked` keeps signals that are read while the rules
    // are set from becoming triggers.
    effect(() => {
      const rules = this.isUnder13() ? [Validators.requiredTrue] : [];
      untracked(() => setRules(this.userForm.controls.parentGuardianConfirm, rules));
    });
    effect(() => {
      const hasPhone = this.hasPhoneNumber();
      untracked(() => this.followPhone(hasPhone));
    });
  }

  protected updateUser() {
    // A press during a save does nothing, not even mark mistakes.
    if (this.saving.isSaving()) return;
    if (this.userForm.invalid) {
      this.userForm.markAllAsTouched();
      return leadToMistake(() => findFirstMistake(this.host), 'smooth');
    }
    // Read once, so that the report sent after the save describes the values that were saved, even
    // if the form has changed since.
    const fields = this.userForm.getRawValue();
    const wishes = setupWishes(fields, this.smsMarketing());
    // `stored` is undefined on the first try. If verifying fails after the profile was saved, the
    // next press hands the saved profile back, so the phone number isn't added a second time.
    const save$ = this.setup
      .complete(fields, wishes, this.stored, (profile) => (this.stored = profile))
      .pipe(tap({ error: (failure) => this.reportFailure(failure) }));
    this.saving.run(save$, {
      saved: 'Tavry Rewards® account saved!',
      failed: 'An error occurred. Please try submitting your information again.',
      timeout: 3000,
      done: () => {
        this.reports.sendAccountSetupCompletedEvent(setupReport(fields, wishes));
        this.dialog.close();
      },
    });
  }

  protected reportDataToken({ id, checked }: { id: string; checked: boolean }) {
    this.reports.sendClickEvent(id, checked ? 'checked' : 'unchecked');
  }

  /**
   * `patchValue` touches only the fields it is given, so a typed phone or traveler number survives
   * a later fill. A generated address becomes an empty field, which `required` then makes the
   * member fill in.
   */
  private populateForm(profile: Profile) {
    const { phoneNumber, knownTravelerNumber, email, ...identity } = personToForm(personOfProfile(profile));
    const stored = storedEmail(profile);
    this.userForm.patchValue({ ...identity, email: stored && isGeneratedEmail(stored) ? '' : email });
  }

  /** Without a phone number, the boxes for text messages are cleared and disabled. */
  private followPhone(hasPhone: boolean) {
    for (const box of [this.userForm.controls.smsOperations, this.userForm.controls.smsMarketing]) {
      // Disabling alone isn't enough: raw values include disabled boxes, and `setupReport` would
      // still count a ticked one as `sms_optin`.
      if (!hasPhone && box.value) box.setValue(false);
      setEnabled(box, hasPhone);
    }
  }

  private reportFailure(failure: unknown) {
    const { code, message } = errorEntryOf(failure);
    // A code comes first, even 0, since `String` turns it into text that isn't empty. Without one
    // the message is used, and `unknown_error` if that is missing too. Status 503 is reported as
    // `503`, and longer texts are cut to 100 characters.
    const details = String(code ?? '') || message || 'unknown_error';
    this.analytics.pushTag({ event: 'tavro_error', error_type: 'account_setup_failed', error_details: details.slice(0, 100) });
  }
}
