import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { dateTextMask } from '../../../ui/masks/date-text-mask';
import { GenderSelect } from '../../../ui/select/gender-select';
import type { Guest } from './guest';

/** Asks who travels on a guest's lap. */
@Component({
  selector: 'app-infant-fields',
  imports: [FieldLabel, FormField, GenderSelect, MaskitoDirective, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './infant-fields.html',
})
export class InfantFields {
  readonly guest = input.required<Guest>();

  protected readonly index = computed(() => this.guest().passengerIndex);
  protected readonly dateMask = dateTextMask;
  protected readonly hasKeyboards = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HtmlInputTypes);
  /** As the booking knows the infant. */
  protected readonly title = computed(() => {
    const name = this.guest().passenger.infant?.name;
    return name?.first ? `${name.first} ${name.last ?? ''}` : 'Infant Guest';
  });
}
