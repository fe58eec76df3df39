import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { map, of, switchMap } from 'rxjs';
import { delivered } from '../../core/account/delivered';
import { OwnProfileService } from '../../core/account/own-profile-service';
import { mobilePhone, personalEmail, storedEmail, storedMobile } from '../../core/account/profile-entries';
import { UserService } from '../../core/account/user-service';
import { PROFILE_ROUTES } from '../../core/config/config-tokens';
import type { CommunicationPreferences, Profile } from '../../core/model/account';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { digitsOf } from '../../core/model/forms/field-rule';
import type { TypedPhone } from '../../core/model/forms/typed-phone';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { EmailInput } from '../../ui/form-field/email-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { TextInput } from '../../ui/form-field/text-input';
import type { VisitLoad } from '../../ui/page/load-each-visit';
import type { Saving } from '../../ui/saving';
import { TrackClick } from '../../ui/track-click/track-click';
import { PhoneNumberInput } from '../../widgets/phone-input/phone-number-input';
import { readPhoneNumber } from '../../widgets/phone-input/read-phone-number';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { isReadyToSave, stillHolds } from '../form-state';
import { EmailOptIn } from '../opt-ins/email-opt-in';
import { isUnder18, storedOptIns, wishesOf } from '../opt-ins/opt-in-rules';
import { OptInsFailure } from '../opt-ins/opt-ins-failure';
import { TextOptIns } from '../opt-ins/text-opt-ins';

/** The digits of a phone number, so that formatting doesn't matter; empty without a number. */
const plain = ({ countryCallingCode, nationalNumber }: TypedPhone) =>
  digitsOf(nationalNumber) && `${digitsOf(countryCallingCode)}|${digitsOf(nationalNumber)}`;

/** The traveller's phone number and email address, and the messages that the airline may send there. */
@Component({
  selector: 'app-contact-card',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    EmailInput,
    EmailOptIn,
    FieldLabel,
    FormField,
    FormFieldHint,
    Hyperlink,
    OptInsFailure,
    PhoneNumberInput,
    ProfileCard,
    ReactiveFormsModule,
    RouterLink,
    TextInput,
    TextOptIns,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './contact-card.html',
})
export class ContactCard {
  private readonly ownProfile = inject(OwnProfileService);
  private readonly users = inject(UserService);

  readonly profile = input.required<Profile>();
  readonly preferences = input.required<VisitLoad<CommunicationPreferences>>();
  readonly saving = input.required<Saving>();

  protected readonly form = inject(NonNullableFormBuilder).group({
    // The phone input replaces this with its own pair of fields.
    phoneNumber: { countryCallingCode: '', nationalNumber: '' },
    email: ['', [Validators.required, CustomValidators.email]],
    smsOperations: false,
    smsMarketing: false,
    emailMarketing: false,
  });
  protected readonly isReady = isReadyToSave(this.form);

  protected readonly countries = toSignal(inject(StoreService).countryListFiltered$, { initialValue: [] });
  protected readonly preferencesPath = inject(PROFILE_ROUTES).Preferences;
  /** The initial phone number, which the field reads once. */
  protected readonly startPhone = computed(() => {
    const { countryCode, number } = storedMobile(this.profile()) ?? {};
    return { countryCode: countryCode ?? '', nationalNumber: number ?? '' };
  });

  private readonly typedPhone = toSignal(this.form.valueChanges.pipe(map(() => this.form.getRawValue().phoneNumber)));
  protected readonly hasPhoneNumber = computed(() => !!digitsOf(this.typedPhone()?.nationalNumber));
  protected readonly areOptInsKnown = computed(() => !!this.preferences().value());
  protected readonly isUnder18 = computed(() => isUnder18(this.profile()));
  protected readonly isMarketingOn = signal(false);
  /** The number that was stored when the form was last filled or saved. */
  private initialPhoneNumber = '';

  constructor() {
    effect(() => {
      const profile = this.profile();
      untracked(() => this.fill(profile));
    });
    effect(() => {
      const preferences = this.preferences().value();
      if (preferences) untracked(() => this.fillOptIns(preferences));
    });
  }

  protected save() {
    if (!this.isReady() || this.saving().isSaving()) return;
    // Everything is read before the first request, because its answer changes the stored profile.
    const sent = this.form.getRawValue();
    const change = this.readChange();
    const wishes = this.areOptInsKnown() ? wishesOf(change) : {};
    const save$ = this.ownProfile
      .change((stored) => ({ phoneNumbers: [mobilePhone(stored, sent.phoneNumber)], emails: [personalEmail(stored, sent.email)] }))
      .pipe(
        switchMap(() =>
          Object.keys(wishes).length
            ? this.users.updatePreferences(wishes).pipe(delivered((data) => data.updateCommunicationPreferences?.preferences))
            : of(null),
        ),
      );
    this.saving().run(save$, {
      saved: 'Contact Information Saved!',
      done: () => {
        const isAsSent = stillHolds(this.form, sent);
        this.initialPhoneNumber = plain(sent.phoneNumber);
        this.isMarketingOn.set(change.hasValidPhone && !change.hasPhoneChanged && sent.smsMarketing);
        // A consent given for the old number doesn't hold for the new one, whatever the traveller has typed in the meantime.
        if (sent.smsMarketing) this.form.patchValue({ smsMarketing: this.isMarketingOn() });
        if (!isAsSent) return;
        this.form.patchValue({ smsOperations: change.hasValidPhone && sent.smsOperations });
        this.form.markAsPristine();
      },
    });
  }

  private readChange() {
    const { phoneNumber, ...ticked } = this.form.getRawValue();
    const { smsOperations, smsMarketing, emailMarketing, phoneNumber: phone } = this.form.controls;
    return {
      ticked,
      touched: {
        smsOperations: smsOperations.dirty,
        smsMarketing: smsMarketing.dirty,
        emailMarketing: emailMarketing.dirty,
        phoneNumber: phone.dirty,
      },
      hasValidPhone: !!plain(phoneNumber) && phone.valid,
      hasPhoneChanged: !!this.initialPhoneNumber && this.initialPhoneNumber !== plain(phoneNumber),
      isUnder18: this.isUnder18(),
    };
  }

  /** Keeps unsaved input when another card has saved a part of the account. */
  private fill(profile: Profile) {
    if (this.form.dirty) return;
    const { countryCode, number } = storedMobile(profile) ?? {};
    const countryCallingCode = digitsOf(countryCode) || '1';
    // Parsed as the field does it, so that the two can be compared.
    const { digits } = readPhoneNumber(`+${countryCallingCode}${number ?? ''}`, 'US');
    this.initialPhoneNumber = plain({ countryCallingCode, nationalNumber: number ? digits : '' });
    this.form.controls.email.reset(storedEmail(profile)?.address ?? '');
  }

  private fillOptIns(preferences: CommunicationPreferences) {
    const optIns = storedOptIns(this.profile(), preferences);
    this.isMarketingOn.set(optIns.smsMarketing);
    this.form.patchValue(optIns);
  }
}
