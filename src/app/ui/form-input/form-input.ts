import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ErrorMessages } from '../form-field/error-messages';
import { ControlFrame } from './control-frame';
import { ownTexts } from './own-texts';

const labelSizes: Readonly<Record<string, string | undefined>> = {
  'font-md': 'text-base',
  'font-lg': 'text-xl',
  'font-xl': 'text-[28px] leading-9',
  'font-xxl': 'text-4xl',
};

/** The older frame around a page's own input or select: label above, messages, footer and counter below. */
@Component({
  selector: 'shared-form-input',
  imports: [ErrorMessages],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class.mb-4]': '!noMargin()' },
  template: `
    <div class="kit-field kit-field-frame" [class.kit-field-invalid]="showErrors()">
      <div class="kit-field-header">
        @if (label()) {
          <label class="kit-field-label" [class]="labelLook()" [attr.for]="this.for()">
            {{ label() }}
            @if (helperText()) {
              <span class="font-normal">{{ helperText() }}</span>
            }
          </label>
        }
      </div>
      <div class="kit-field-row kit-field-slot"><ng-content /></div>
    </div>
    <div class="flex justify-between gap-4 text-[13px] leading-[18px] text-muted">
      @if (footerText() && !showErrors()) {
        <p class="mt-1" [class.text-[#c2410c]]="color() === 'orange'">{{ footerText() }}</p>
      }
      <app-error-messages [id]="messagesId" [messages]="messages()" />
      @if (characterLimit() !== undefined) {
        <p class="mt-1 ml-auto" [class.text-danger]="showErrors()">{{ length() }}/{{ characterLimit() }}</p>
      }
    </div>
  `,
})
export class FormInput extends ControlFrame {
  readonly helperText = input<string>();
  readonly fontSize = input('font-xs');
  readonly fontBold = input(false, { transform: booleanAttribute });
  readonly characterLimit = input<number>();
  readonly footerText = input<string>();
  readonly color = input<'default' | 'orange'>('default');
  readonly noMargin = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly ownTexts = ownTexts(
    'required minDate maxDate infantAge notInfantOrChildAge notChildOrAdultAge notValidAge childAge adultAge unaccompaniedMinor date ' +
      'expirationDate expired creditCard startsWithLetter containsEmoji containsNoNumber containsNoNumberOrSpecialChar ' +
      'containsNoSpecialCharacterForAddresses streetAddressOnly containsNoSpecialCharacterForCities containsNonNumeric nameLength email ' +
      'phoneNumber phoneNumberAreaCode zipCode canadianPostalCode cardIsNotAmex infantChildAge overCharLimit minimum21YearsInvalid ' +
      'minimum25YearsInvalid flightNumber',
    {
      containsNoSpecialCharacterForAddresses:
        'Parts of an address cannot contain special characters such as @ $ % _ + * = ~ ^ ` " , . : ; ! ? | / ',
      streetAddressOnly: 'Please do not put the city or state in this line',
      phoneNumberAreaCode: 'Please enter a valid phone number',
      zipCode: 'Please enter a valid Zip Code',
    },
  );
  protected readonly labelLook = computed(() => [
    labelSizes[this.fontSize()] ?? 'text-xs',
    this.showErrors() ? 'text-danger' : '',
    this.disabled() ? 'text-gray-400' : '',
    this.fontBold() ? 'font-semibold' : '',
  ]);
}
