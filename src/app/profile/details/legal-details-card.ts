import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { OwnProfileService } from '../../core/account/own-profile-service';
import { SharedLinks } from '../../core/config/shared-links';
import type { Profile } from '../../core/model/account';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { inputErrorMap } from '../../core/model/forms/input-error-map';
import { LEGAL_NAME_RULES } from '../../core/model/forms/name-rules';
import { typedDate } from '../../core/model/forms/typed-date';
import { typedName } from '../../core/model/forms/typed-name';
import { BrowserService } from '../../platform/browser/browser-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { TextInput } from '../../ui/form-field/text-input';
import type { Saving } from '../../ui/saving';
import { TrackClick } from '../../ui/track-click/track-click';
import { IdentityFields } from '../../widgets/identity-fields/identity-fields';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { isReadyToSave, stillHolds } from '../form-state';
import { LearnMore } from '../learn-more';

/** The legal name and birthday, which only the airline may correct, and the details that the traveller may change. */
@Component({
  selector: 'app-legal-details-card',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    FieldLabel,
    FormField,
    FormFieldHint,
    Hyperlink,
    IdentityFields,
    LearnMore,
    ProfileCard,
    ReactiveFormsModule,
    TextInput,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './legal-details-card.html',
})
export class LegalDetailsCard {
  private readonly ownProfile = inject(OwnProfileService);
  private readonly browser = inject(BrowserService);
  private readonly fields = inject(NonNullableFormBuilder);

  readonly profile = input.required<Profile>();
  readonly saving = input.required<Saving>();

  protected readonly form = this.fields.group(
    {
      firstName: { value: '', disabled: true },
      middleName: { value: '', disabled: true },
      lastName: { value: '', disabled: true },
      dateOfBirth: { value: '', disabled: true },
      preferredFirstName: ['', LEGAL_NAME_RULES],
      gender: ['', Validators.required],
    },
    { validators: CustomValidators.nameValidator },
  );
  protected readonly isReady = isReadyToSave(this.form);
  private readonly isNameWrong = toSignal(this.form.statusChanges.pipe(map(() => this.form.hasError('name'))), { initialValue: false });
  protected readonly showsNameNotice = computed(() => this.isNameWrong() && !this.saving().isSaving());
  protected readonly nameNotice = `*${inputErrorMap['name']}`;
  protected readonly placeholders = { firstName: 'First Name', middleName: 'Middle Name', lastName: 'Last Name' };

  constructor() {
    effect(() => {
      const profile = this.profile();
      untracked(() => this.form.dirty || this.fill(profile));
    });
  }

  protected save() {
    if (!this.isReady()) return;
    const sent = this.form.getRawValue();
    const { preferredFirstName, gender } = sent;
    const change$ = this.ownProfile.change(({ firstName, middleName, lastName, birthdate }) => ({
      firstName,
      middleName,
      lastName,
      birthdate,
      preferredFirstName: typedName(preferredFirstName),
      gender,
    }));
    this.saving().run(change$, { saved: 'Personal Details Saved!', done: (profile) => stillHolds(this.form, sent) && this.fill(profile) });
  }

  protected contactSupport() {
    void this.browser.openPage(`${SharedLinks.BaseFlytavroLink}${SharedLinks.ContactSupportLink}`);
  }

  private fill({ firstName, middleName, lastName, preferredFirstName, gender, birthdate }: Profile) {
    this.form.reset({
      firstName: firstName ?? '',
      middleName: middleName ?? '',
      lastName: lastName ?? '',
      preferredFirstName: preferredFirstName ?? '',
      gender: gender ?? '',
      dateOfBirth: typedDate(birthdate),
    });
  }
}
