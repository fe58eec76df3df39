import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { FormGroup } from '@angular/forms';
import { getPassengerTypeString } from '../../../core/guests/companions';
import type { Booking } from '../../../core/model/booking/booking';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { Select } from '../../../ui/select/select';
import { SelectOption } from '../../../ui/select/select-option';
import { SpecialAssistanceComponent } from '../../assistance/special-assistance';
import type { PageCompanion } from '../companion-choice';
import { companionOf, getCompanionsToShow } from '../companion-choice';
import { TYPED_BY_HAND } from '../guest-form';
import { CompanionDetails } from './companion-details';
import type { Guest } from './guest';
import { InfantFields } from './infant-fields';
import { TypedGuestFields } from './typed-guest-fields';

/** Asks who a guest is: a companion, or a person typed by hand. */
@Component({
  selector: 'shared-passenger-form',
  imports: [
    CompanionDetails,
    FieldLabel,
    FormField,
    InfantFields,
    ReactiveFormsModule,
    Select,
    SelectOption,
    SpecialAssistanceComponent,
    TypedGuestFields,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card @container block' },
  templateUrl: './passenger-form.html',
})
export class PassengerForm {
  readonly parentForm = input.required<FormGroup>();
  readonly guest = input.required<Guest>();
  readonly booking = input.required<Booking>();
  readonly companions = input.required<readonly PageCompanion[]>();
  /** Shows the companion's details. */
  readonly passengerInfoToggled = input(false);

  /** Emits when a lap infant turns out to need a seat, which takes another search. */
  readonly seatWanted = output();

  protected readonly typedByHand = TYPED_BY_HAND;
  protected readonly index = computed(() => this.guest().passengerIndex);
  protected readonly count = computed(() => this.booking().passengers.length);
  protected readonly guestDescription = computed(() => getPassengerTypeString(this.guest().passenger.passengerTypeCode));
  protected readonly companionsToShow = computed(() => getCompanionsToShow(this.companions(), this.index(), this.booking()));
  protected readonly selectedCompanion = computed(() => companionOf(this.companions(), this.index()));
}
