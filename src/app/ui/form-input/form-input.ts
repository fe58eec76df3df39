import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ErrorMessages } from '../form-field/error-messages';
import { FieldLabel } from '../form-field/field-label';
import { FormField } from '../form-field/form-field';
import { FormFieldHint } from '../form-field/form-field-hint';
import { FORM_FIELD } from '../form-field/form-field-token';
import { ExclamationCircleIcon } from '../icons/exclamation-circle-icon';

/** A `shared-form-field` that takes its label and hint as inputs and can count characters. */
@Component({
  selector: 'shared-form-input',
  imports: [ErrorMessages, ExclamationCircleIcon, FieldLabel, FormFieldHint],
  providers: [{ provide: FORM_FIELD, useExisting: FormInput }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="kit-field kit-field-frame" data-input-row [class.kit-field-invalid]="showErrors()">
      <div class="kit-field-header">
        @if (label()) {
          <label sharedLabel [for]="this.for()">{{ label() }} {{ helperText() }}</label>
        }
      </div>
      <div class="kit-field-row">
        <div class="kit-field-slot"><ng-content /></div>
        @if (showErrorIcon()) {
          <shared-exclamation-circle-icon class="kit-field-icon" variant="mini" />
        }
      </div>
    </div>
    <div class="flex justify-between gap-4">
      @if (showErrors()) {
        <app-error-messages [id]="errorId" [messages]="errorMessages()" [isUnvisited]="isUnvisited()" />
      } @else if (footerText()) {
        <p sharedFormFieldHint [id]="hintId" [class.text-warning]="color() === 'orange'">{{ footerText() }}</p>
      }
      @if (characterLimit() !== undefined) {
        <p sharedFormFieldHint class="ml-auto" [class.text-danger]="showErrors()">{{ validation().length() }}/{{ characterLimit() }}</p>
      }
    </div>
  `,
})
export class FormInput extends FormField {
  readonly label = input<string | null>();
  /** The id of the label's control, if the field can't find it by itself. */
  readonly for = input<string | null>();
  readonly helperText = input<string>();
  readonly footerText = input<string>();
  readonly color = input<'default' | 'orange'>('default');
  readonly characterLimit = input<number>();

  protected override readonly hasHint = computed(() => !!this.footerText() && !this.showErrors());
  protected override readonly ownTexts = {
    containsNoSpecialCharacterForAddresses:
      'Parts of an address cannot contain special characters such as @ $ % _ + * = ~ ^ ` " , : ; ! ? | / ',
    streetAddressOnly: 'Please do not put the city or state in this line',
    phoneNumberAreaCode: 'Please enter a valid phone number',
    zipCode: 'Please enter a valid Zip Code',
  };
}
