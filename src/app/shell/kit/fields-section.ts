/*
 * Supplies form controls for a page of text fields, radio buttons and messages, with one control
 * for each state to be seen. A helper creates controls that are already touched, so that invalid
 * ones can show errors at once. The contact group stands apart from the single controls and
 * gathers several fields into one form.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { FormFieldLeadingAddon } from '../../ui/form-field/form-field-leading-addon';
import { FormFieldSuffix } from '../../ui/form-field/form-field-suffix';
import { FormFieldTrailingAddon } from '../../ui/form-field/form-field-trailing-addon';
import { FormInputV3Directive } from '../../ui/form-field/form-input-v3-directive';
import { FormLabelV3Directive } from '../../ui/form-field/form-label-v3-directive';
import { RadioInput } from '../../ui/form-field/radio-input';
import { ScrollToInvalidControl } from '../../ui/form-field/scroll-to-invalid-control';
import { TextInput } from '../../ui/form-field/text-input';
import { Textarea } from '../../ui/form-field/textarea';
import { dateTextMask } from '../../ui/masks/date-text-mask';
import { Sample } from './sample';

/** A control that has been touched, so that its errors show. */
function touched(value: string, ...rules: (typeof Validators.required)[]) {
  // With nonNullable, a reset returns the control to its starting value instead of null. The rest
  // parameter takes any validator of the same signature, such as Validators.email, or none.
  const control = new FormControl(value, { nonNullable: true, validators: rules });
  // Validity alone is already known at creation; touched is what would otherwise wait for a blur.
  control.markAsTouched();
  return control;
}

/** Text fields, radio buttons and their messages. */
@Component({
  selector: 'app-fields-section',
  imports: [
    ButtonsPrimary,
    FieldLabel,
    FormField,
    FormFieldHint,
    FormFieldLeadingAddon,
    FormFieldSuffix,
    FormFieldTrailingAddon,
    FormInputV3Directive,
    FormLabelV3Directive,
    MaskitoDirective,
    RadioInput,
    ReactiveFormsModule,
    Sample,
    ScrollToInvalidControl,
    TextInput,
    Textarea,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './fields-section.html',
})
export class FieldsSection {
  protected readonly name = new FormControl('Maya', Validators.required);
  /**
   * Invalid from the start like `missing`, but untouched, so the two show the same value before
   * and after a visit to the field.
   */
  protected readonly empty = new FormControl('', Validators.required);
  /**
   * 'maya@' has no domain, so the email validator rejects it.
   */
  protected readonly wrong = touched('maya@', Validators.email);
  protected readonly missing = touched('', Validators.required);
  protected readonly disabled = new FormControl({ value: 'Maya', disabled: true });
  protected readonly long = new FormControl('Wolfeschlegelsteinhausenbergerdorff-Featherstonehaugh');
  /**
   * The line break needs a multi-line field, since a single-line input strips it.
   */
  protected readonly note = new FormControl('A window seat, please.\nAnd a quiet row.');
  protected readonly birthday = new FormControl('');
  /**
   * Makes the imported mask available to the template.
   */
  protected readonly dateMask = dateTextMask;
  protected readonly seat = new FormControl('window');
  /**
   * No choice is made, so required fails for the radio buttons just as for an empty text.
   */
  protected readonly seatMissing = touched('', Validators.required);
  protected readonly showsPassword = signal(false);
  /**
   * The group starts invalid, as email and city are empty. The email validator passes an empty
   * text, so required has to be there as well. The disabled country takes no part in the group's
   * validity and is missing from its value; getRawValue includes it.
   */
  protected readonly contact = new FormGroup({
    email: new FormControl('', [Validators.required, Validators.email]),
    city: new FormControl('', Validators.required),
    country: new FormControl({ value: 'United States of America', disabled: true }),
  });
}
