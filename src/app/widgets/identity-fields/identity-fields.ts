import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { dateTextMask } from '../../ui/masks/date-text-mask';
import { GenderSelect } from '../../ui/select/gender-select';
import { autofillOf } from './autofill';

/** The controls of a form that asks who somebody is. What has none isn't asked for. */
export interface IdentityControls {
  firstName?: FormControl<string>;
  middleName?: FormControl<string>;
  lastName?: FormControl<string>;
  gender?: FormControl<string>;
  /** As typed, MM/DD/YYYY. */
  dateOfBirth?: FormControl<string>;
}

/**
 * Asks for name, gender and birthday as they stand in somebody's documents. What belongs below the names or below the gender is put
 * inside, marked `below-names` and `below-gender`.
 */
@Component({
  selector: 'app-identity-fields',
  imports: [FieldLabel, FormField, GenderSelect, MaskitoDirective, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  templateUrl: './identity-fields.html',
})
export class IdentityFields {
  readonly controls = input.required<IdentityControls>();
  /** The ids of the typed fields, for whoever looks for them. */
  readonly ids = input<Partial<Record<keyof IdentityControls, string>>>({});
  /** Whom the browser fills in: "" for the one person of a page, "off" for nobody, else a name of the page's own for each person. */
  readonly autofill = input('');
  /** Shows in the empty fields what they are for. */
  readonly namePlaceholders = input<Partial<Record<keyof IdentityControls, string>>>({});
  readonly genderPlaceholder = input('Select');

  protected readonly names = computed(() => {
    const { firstName, middleName, lastName } = this.controls();
    return [
      { key: 'firstName', control: firstName, label: 'Legal First Name', indicator: 'required', kind: 'given-name' },
      { key: 'middleName', control: middleName, label: 'Legal Middle Name', indicator: 'optional', kind: 'additional-name' },
      { key: 'lastName', control: lastName, label: 'Legal Last Name', indicator: 'required', kind: 'family-name' },
    ] as const;
  });
  protected readonly autofillOf = autofillOf;
  protected readonly dateMask = dateTextMask;
  protected readonly hasKeyboards = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HtmlInputTypes);
}
