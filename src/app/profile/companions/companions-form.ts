import type { OnInit } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import { merge } from 'rxjs';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import type { Profile } from '../../core/model/account';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { LEGAL_NAME_RULES } from '../../core/model/forms/name-rules';
import { personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { EmailInput } from '../../ui/form-field/email-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { findFirstMistake, leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { RadioInput } from '../../ui/form-field/radio-input';
import { TextInput } from '../../ui/form-field/text-input';
import { StillWhile } from '../../ui/still-while';
import { TrackClick } from '../../ui/track-click/track-click';
import { IdentityFields } from '../../widgets/identity-fields/identity-fields';
import { TravelerNumberField } from '../../widgets/identity-fields/traveler-number-field';
import { PhoneNumberInput } from '../../widgets/phone-input/phone-number-input';
import { LearnMore } from '../learn-more';
import { companionProfile, isSamePerson } from './companion-profile';

/** A companion as typed. `withLoyalty` is true if the number refers to the companion's own account. */
export interface CompanionEntry {
  profile: Partial<Profile>;
  withLoyalty: boolean;
}

/** Asks for a companion's details, or just for enough to find the companion's own account. */
@Component({
  selector: 'shared-companions-form',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    EmailInput,
    FieldLabel,
    FormField,
    IdentityFields,
    LearnMore,
    MaskitoDirective,
    PhoneNumberInput,
    RadioInput,
    ReactiveFormsModule,
    StillWhile,
    TextInput,
    TrackClick,
    TravelerNumberField,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './companions-form.html',
})
export class CompanionsForm implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lifetime = inject(DestroyRef);

  readonly isCreating = input(false, { transform: booleanAttribute });
  readonly profileToEdit = input<Profile>();
  readonly existingSavedCompanions = input<readonly Profile[]>([]);
  readonly savingCompanion = input(false);

  readonly profileInfo = output<CompanionEntry>();
  readonly closeModal = output();

  protected readonly form = inject(NonNullableFormBuilder).group(
    {
      firstName: ['', [Validators.required, ...LEGAL_NAME_RULES]],
      middleName: ['', LEGAL_NAME_RULES],
      lastName: ['', [Validators.required, ...LEGAL_NAME_RULES]],
      gender: ['', Validators.required],
      dateOfBirth: ['', [Validators.required, CustomValidators.date, CustomValidators.validAge(new Date())]],
      email: ['', [Validators.required, CustomValidators.email]],
      // While it is shown, the phone input replaces this with its own pair of fields.
      phoneNumber: { countryCallingCode: '', nationalNumber: '' },
      knownTravelerNumber: '',
      loyaltyNumber: [{ value: '', disabled: true }, [Validators.required, CustomValidators.loyaltyNumberLengthValidator]],
    },
    { validators: CustomValidators.nameValidator },
  );
  /** The message that the companion already exists. */
  private readonly refusal = failureMessage(this.lifetime);
  protected readonly continueWithoutGuestAccountNumber = signal(true);

  protected readonly countries = toSignal(inject(StoreService).countryListFiltered$, { initialValue: [] });
  /** Leaves out the blanks of a copied number. */
  protected readonly digitsOnly: MaskitoOptions = { mask: /^\d*$/ };
  protected readonly placeholders = { firstName: 'First Name', middleName: 'Middle Name', lastName: 'Last Name' };
  protected readonly pointsName = LOYALTY_REWARD_NAME;
  protected readonly saveText = computed(() => `Save ${this.isCreating() ? 'Companion' : 'Changes'}`);

  ngOnInit() {
    const companion = this.profileToEdit();
    if (companion) this.form.patchValue(personToForm(personOfProfile(companion)));
    // Clears the message that the companion already exists once the traveller changes the name or birthday.
    const { firstName, lastName, dateOfBirth } = this.form.controls;
    merge(firstName.valueChanges, lastName.valueChanges, dateOfBirth.valueChanges)
      .pipe(takeUntilDestroyed(this.lifetime))
      .subscribe(() => this.refusal.close());
  }

  /** A disabled field isn't validated, but keeps the typed value. */
  protected toggleFormMode(isWithoutNumber: boolean) {
    this.continueWithoutGuestAccountNumber.set(isWithoutNumber);
    const { email, loyaltyNumber } = this.form.controls;
    const [shown, hidden] = isWithoutNumber ? [email, loyaltyNumber] : [loyaltyNumber, email];
    shown.enable();
    hidden.disable();
  }

  protected emitInfo() {
    if (!this.isAbleToSave()) return;
    const withLoyalty = !this.continueWithoutGuestAccountNumber();
    this.profileInfo.emit({ profile: companionProfile(this.form.getRawValue(), withLoyalty), withLoyalty });
  }

  private isAbleToSave() {
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      leadToMistake(() => findFirstMistake(this.host), 'smooth');
      return false;
    }
    const typed = companionProfile(this.form.getRawValue(), false);
    const others = this.existingSavedCompanions().filter(({ id }) => id !== this.profileToEdit()?.id);
    if (!others.some((other) => isSamePerson(other, typed))) return true;
    this.refusal.tell('A companion with this name and date of birth already exists.');
    return false;
  }
}
