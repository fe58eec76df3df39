import { ChangeDetectionStrategy, Component, input, numberAttribute } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroChevronDownMini } from '@ng-icons/heroicons/mini';
import { ErrorMessages } from '../form-field/error-messages';
import { FieldLabel } from '../form-field/field-label';
import { FormField } from '../form-field/form-field';
import { FORM_FIELD } from '../form-field/form-field-token';

/** A `shared-form-field` for a native `<select>`, with an arrow. */
@Component({
  selector: 'shared-form-select',
  imports: [ErrorMessages, FieldLabel, NgIcon],
  providers: [{ provide: FORM_FIELD, useExisting: FormSelect }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div
      class="kit-field kit-field-frame"
      data-input-row
      [class.kit-field-invalid]="showErrors()"
      [style.max-width.px]="maxWidth() < 0 ? null : maxWidth()"
      [style.--arrow-color]="arrowColor()"
    >
      <div class="kit-field-header">
        @if (label()) {
          <label sharedLabel [for]="this.for()">{{ label() }}</label>
        }
      </div>
      <div class="kit-field-row">
        <div class="kit-field-slot"><ng-content /></div>
      </div>
      <span class="kit-field-arrow"><ng-icon [svg]="arrow" [size]="arrowSize() + 'px'" /></span>
    </div>
    <div class="flex justify-between gap-4 text-[0.8125rem] leading-[1.125rem] text-muted">
      <div class="mt-1 empty:hidden"><ng-content select=".footer-content" /></div>
      <app-error-messages [id]="errorId" [messages]="errorMessages()" [isUnvisited]="isUnvisited()" />
    </div>
  `,
})
export class FormSelect extends FormField {
  readonly label = input<string | null>();
  /** The id of the label's control, if the field can't find it by itself. */
  readonly for = input<string | null>();
  readonly maxWidth = input(-1, { transform: numberAttribute });
  readonly arrowSize = input(20, { transform: numberAttribute });
  readonly arrowColor = input('#201F1F');

  protected readonly arrow = heroChevronDownMini;
  protected override readonly ownTexts = {
    zipCode: 'Please enter a valid Zip Code',
    canadianPostalCode: 'Please enter a valid Canadian Postal Code',
  };
}
