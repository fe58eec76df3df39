/*
 * Connects a control owned by the parent to a masked text box with a label and a hint. The
 * component keeps no copy of the value: typed text passes the mask and lands in `control`, where
 * the parent reads it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { TextInput } from '../../ui/form-field/text-input';
import { travelerNumberMask } from './traveler-number-mask';

/** An optional field for the Known Traveler Number. */
@Component({
  selector: 'app-traveler-number-field',
  imports: [FieldLabel, FormField, FormFieldHint, MaskitoDirective, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-form-field>
      <label sharedLabel indicator="optional">Known Traveler Number</label>
      <input
        sharedInput
        type="text"
        autocomplete="off"
        autocapitalize="characters"
        autocorrect="off"
        spellcheck="false"
        placeholder="Known Traveler Number"
        [id]="fieldId()"
        [formControl]="control()"
        [maskito]="mask"
      />
      <p sharedFormFieldHint>TSA PreCheck, Global Entry, NEXUS, SENTRI</p>
    </shared-form-field>
  `,
})
export class TravelerNumberField {
  /**
   * The "optional" label is only text. Whether an empty number is accepted depends on the
   * validators that the parent gave this control.
   */
  readonly control = input.required<FormControl<string>>();
  /** For code that has to find the text box. */
  readonly fieldId = input('');

  /**
   * The pattern also matches empty text, so the field can be cleared. It accepts both cases, and
   * `autocapitalize` only advises on-screen keyboards, so lower-case letters can reach the
   * control.
   */
  protected readonly mask = travelerNumberMask;
}
