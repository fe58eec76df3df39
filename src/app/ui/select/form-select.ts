import { ChangeDetectionStrategy, Component, input, numberAttribute } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroChevronDownMini } from '@ng-icons/heroicons/mini';
import { ErrorMessages } from '../form-field/error-messages';
import { ControlFrame } from '../form-input/control-frame';
import { ownTexts } from '../form-input/own-texts';

/** A frame, label and arrow for the system's own select, which the page puts inside. */
@Component({
  selector: 'shared-form-select',
  imports: [ErrorMessages, NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <div
      class="kit-field kit-field-frame"
      [class.kit-field-invalid]="showErrors()"
      [style.max-width.px]="maxWidth() < 0 ? null : maxWidth()"
      [style.--arrow-color]="arrowColor()"
    >
      <div class="kit-field-header">
        @if (label()) {
          <label class="kit-field-label" [attr.for]="this.for()">{{ label() }}</label>
        }
      </div>
      <div class="kit-field-row kit-field-slot"><ng-content /></div>
      <span class="kit-field-arrow"><ng-icon [svg]="arrow" [size]="arrowSize() + 'px'" /></span>
    </div>
    <div class="flex justify-between gap-4 text-[13px] leading-[18px] text-muted">
      <div class="mt-1 empty:hidden"><ng-content select=".footer-content" /></div>
      <app-error-messages [id]="messagesId" [messages]="messages()" />
    </div>
  `,
})
export class FormSelect extends ControlFrame {
  readonly maxWidth = input(-1, { transform: numberAttribute });
  readonly arrowSize = input(20, { transform: numberAttribute });
  readonly arrowColor = input('#201F1F');

  protected readonly arrow = heroChevronDownMini;
  protected readonly ownTexts = ownTexts(
    'required minDate maxDate infantAge notInfantOrChildAge notChildOrAdultAge notValidAge childAge adultAge date expirationDate ' +
      'expired creditCard startsWithLetter containsEmoji containsNoNumber containsNoNumberOrSpecialChar containsNonNumeric nameLength ' +
      'email phoneNumber zipCode canadianPostalCode cardIsNotAmex infantChildAge',
    { zipCode: 'Please enter a valid Zip Code', canadianPostalCode: 'Please enter a valid Canadian Postal Code' },
  );
}
