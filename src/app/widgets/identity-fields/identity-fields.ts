import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import type { ErrorMap } from '../../ui/form-field/error-texts';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { dateTextMask } from '../../ui/masks/date-text-mask';
import { GenderSelect } from '../../ui/select/gender-select';
import { autofillOf } from './autofill';

/** The form controls for a person's identity. Only fields that have a control are shown. */
export interface IdentityControls {
  firstName?: FormControl<string>;
  middleName?: FormControl<string>;
  lastName?: FormControl<string>;
  gender?: FormControl<string>;
  /** As typed, MM/DD/YYYY. */
  dateOfBirth?: FormControl<string>;
}

/**
 * Asks for a person's name, gender and date of birth as given in their documents. The page can add content below the names, the gender or
 * the date of birth, marked `below-names`, `below-gender` and `below-birth`.
 */
@Component({
  selector: 'app-identity-fields',
  imports: [FieldLabel, FormField, GenderSelect, MaskitoDirective, NgTemplateOutlet, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  templateUrl: './identity-fields.html',
})
export class IdentityFields {
  readonly controls = input.required<IdentityControls>();
  /** Ids for the text fields, for code that has to find them. */
  readonly ids = input<Partial<Record<keyof IdentityControls, string>>>({});
  /**
   * The person whose details the browser fills in: "" if the page is about one person, "off" for none, otherwise a different name for each
   * person.
   */
  readonly autofill = input('');
  /** Placeholders for the name fields. */
  readonly namePlaceholders = input<Partial<Record<keyof IdentityControls, string>>>({});
  /** The page's own error messages for the name fields. */
  readonly nameErrors = input<ErrorMap>({});
  readonly genderPlaceholder = input('Select');
  /** Asks for the date of birth before the gender. */
  readonly birthFirst = input(false, { transform: booleanAttribute });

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
