import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { startWith, switchMap } from 'rxjs';
import { TravelProService } from '../../../core/booking/travel-pro-service';
import { StoreService } from '../../../core/state/store-service';
import { CheckboxInput } from '../../../ui/checkbox/checkbox-input';
import { EmailInput } from '../../../ui/form-field/email-input';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { autofillOf } from '../../../widgets/identity-fields/autofill';
import { IdentityFields } from '../../../widgets/identity-fields/identity-fields';
import { TravelerNumberField } from '../../../widgets/identity-fields/traveler-number-field';
import { PhoneNumberInput } from '../../../widgets/phone-input/phone-number-input';
import type { Guest } from './guest';

/** The fields for a guest typed by hand, or for a companion with missing details. */
@Component({
  selector: 'app-typed-guest',
  imports: [
    CheckboxInput,
    EmailInput,
    FieldLabel,
    FormField,
    IdentityFields,
    PhoneNumberInput,
    ReactiveFormsModule,
    TextInput,
    TravelerNumberField,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  templateUrl: './typed-guest-fields.html',
})
export class TypedGuestFields {
  readonly guest = input.required<Guest>();
  readonly isCompanion = input(false);

  protected readonly group = computed(() => this.guest().group);
  protected readonly index = computed(() => this.guest().passengerIndex);
  protected readonly ids = computed(() => ({
    firstName: `first-name-${this.index()}`,
    middleName: `middle-name-${this.index()}`,
    lastName: `last-name-${this.index()}`,
    dateOfBirth: `birthdate-pax-${this.index()}`,
  }));
  /** Keeps the browser's autofill separate for each guest. */
  protected readonly person = computed(() => `guest-${this.index() + 1}`);
  protected readonly autofillOf = autofillOf;
  protected readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$);
  protected readonly countries = toSignal(inject(StoreService).countryListFiltered$, { initialValue: [] });
  protected readonly savesContact = toSignal(
    toObservable(this.group).pipe(
      switchMap(({ controls: { saveContact } }) => saveContact.valueChanges.pipe(startWith(saveContact.value))),
    ),
  );
}
