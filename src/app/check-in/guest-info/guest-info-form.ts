import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { StoreService } from '../../core/state/store-service';
import { Collapse } from '../../ui/collapse/collapse';
import { EmailInput } from '../../ui/form-field/email-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { TextInput } from '../../ui/form-field/text-input';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { UserIcon } from '../../ui/icons/user-icon';
import { autofillOf } from '../../widgets/identity-fields/autofill';
import { IdentityFields } from '../../widgets/identity-fields/identity-fields';
import { travelerNumberMask } from '../../widgets/identity-fields/traveler-number-mask';
import { PhoneNumberInput } from '../../widgets/phone-input/phone-number-input';
import type { GuestInfo } from './guest-info';

/** Asks for the details that the booking lacks for one guest. */
@Component({
  selector: 'shared-guest-info-form',
  imports: [
    ChevronIcon,
    Collapse,
    EmailInput,
    FieldLabel,
    FormField,
    FormFieldHint,
    IdentityFields,
    MaskitoDirective,
    PhoneNumberInput,
    ReactiveFormsModule,
    TextInput,
    UserIcon,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './guest-info-form.html',
})
export class GuestInfoForm {
  readonly guest = input.required<GuestInfo>();
  readonly index = input.required<number>();
  /** Also asks how to reach the guest on the day of travel. */
  readonly asksForReach = input(false, { transform: booleanAttribute });

  protected readonly id = computed(() => `check-in-guest-${this.index()}`);
  protected readonly countries = toSignal(inject(StoreService).countryListFiltered$, { initialValue: [] });
  protected readonly isNumberOpen = linkedSignal(() => !!this.guest().known.knownTravelerNumber);
  protected readonly autofillOf = autofillOf;
  protected readonly numberMask = travelerNumberMask;

  protected toggleNumber() {
    this.isNumberOpen.update((isOpen) => !isOpen);
  }
}
