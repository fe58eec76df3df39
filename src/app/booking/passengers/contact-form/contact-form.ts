import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { StoreService } from '../../../core/state/store-service';
import { EmailInput } from '../../../ui/form-field/email-input';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { Select } from '../../../ui/select/select';
import { SelectOption } from '../../../ui/select/select-option';
import { PhoneNumberInput } from '../../../widgets/phone-input/phone-number-input';
import type { PageCompanion } from '../companion-choice';
import { TYPED_BY_HAND } from '../guest-form';
import type { ContactGroup } from './contact-controls';

/** Asks who should be notified of flight changes: a companion, or a person typed by hand. */
@Component({
  selector: 'shared-contact-form',
  imports: [EmailInput, FieldLabel, FormField, PhoneNumberInput, ReactiveFormsModule, Select, SelectOption, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card @container block' },
  templateUrl: './contact-form.html',
})
export class ContactForm {
  readonly form = input.required<ContactGroup>();
  readonly companionsToShow = input.required<readonly PageCompanion[]>();
  readonly selectedContactId = input.required<string>();

  protected readonly typedByHand = TYPED_BY_HAND;
  protected readonly showForm = computed(() => this.selectedContactId() === TYPED_BY_HAND);
  protected readonly countries = toSignal(inject(StoreService).countryListFiltered$, { initialValue: [] });
}
