/*
 * Offers the accepted stored cards and an entry for a new card, and asks for the security code of
 * the payment if the page wants it. The page's value is a card or null, but the select needs a
 * real option, so selectedOption turns null into ADD_NEW_CARD_OPTION and selectPayment turns it
 * back. Options are compared by key throughout. The code's mask, length, placeholder and error
 * texts all follow the type of the selected card.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import type { StoredPayment } from '../../core/model/account';
import { cvvLength, cvvMask, cvvPlaceholder } from '../../core/model/forms/card-masks';
import { CardType } from '../../core/model/forms/card-types';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { CardApprovalNote } from './card-approval-note';
import { cvvErrorTexts } from './cvv-rules';
import type { PaymentOption } from './payment-options';
import { acceptedPayments, ADD_NEW_CARD_OPTION, comparePayments, paymentFromOption } from './payment-options';
import { StoredPaymentOption } from './stored-payment-option';

/** Lets a member pay with one of the stored cards, or go on to type a new one. */
@Component({
  selector: 'shared-stored-payment-select-v2',
  imports: [
    CardApprovalNote,
    FieldLabel,
    FormField,
    FormsModule,
    MaskitoDirective,
    ReactiveFormsModule,
    Select,
    SelectOption,
    StoredPaymentOption,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-1 items-start gap-3' },
  template: `
    <!-- As high as the security code field beside it. -->
    <shared-select
      aria-label="Saved cards"
      class="[&>button]:min-h-[57px]"
      [compareWith]="isSame"
      [disabled]="disabled()"
      [ngModel]="selectedOption()"
      (ngModelChange)="selectPayment($event)"
    >
      <shared-stored-payment-option sharedSelectDisplay [smallIcon]="true" [storedPayment]="selectedPayment() ?? null" />
      @for (option of options(); track option.storedPaymentKey) {
        <shared-option [value]="option">
          <shared-stored-payment-option [smallIcon]="true" [storedPayment]="paymentFromOption(option)" />
        </shared-option>
      }
    </shared-select>
    @if (isApproved()) {
      <app-card-approval-note />
    }
    @if (showCvv() && cvvControl(); as control) {
      <shared-form-field [errorMap]="cvvErrors()">
        <label sharedLabel indicator="required">CVV Code</label>
        <input
          id="cvvInputV2"
          sharedInput
          inputmode="numeric"
          autocomplete="cc-csc"
          [formControl]="control"
          [maskito]="cvvMask"
          [placeholder]="cvvPlaceholder()"
          [attr.minlength]="cvvLength()"
          [attr.maxlength]="cvvLength()"
        />
      </shared-form-field>
    }
  `,
})
export class StoredPaymentSelectV2 {
  /**
   * Not enough by itself: the note also needs the selected card to be the airline's own.
   */
  readonly showCardApprovalMessage = input(false);
  /** Null while a new card is typed. */
  readonly selectedPayment = model<StoredPayment | null>();
  readonly storedPayments = input<readonly StoredPayment[]>([]);
  /**
   * Null or undefined accepts every card, while an empty list accepts none and leaves only the
   * entry for a new card.
   */
  readonly acceptedPaymentOptions = input<readonly CardType[] | null>();
  readonly disabled = input(false);
  /**
   * The field appears only if cvvControl is given as well.
   */
  readonly showCvv = input(false);
  /** Belongs to the payment form, which also sets its validators. */
  readonly cvvControl = input<FormControl<string> | null>();

  /**
   * The entry for a new card comes last and is there even without stored cards, so the list is
   * never empty.
   */
  protected readonly options = computed<readonly PaymentOption[]>(() => [
    ...acceptedPayments(this.storedPayments(), this.acceptedPaymentOptions()),
    ADD_NEW_CARD_OPTION,
  ]);
  /**
   * Undefined, the value of the model before the page sets one, also counts as a new card.
   */
  protected readonly selectedOption = computed<PaymentOption>(() => this.selectedPayment() ?? ADD_NEW_CARD_OPTION);
  /**
   * A template can reach only members of its class, so the imported function is made one.
   */
  protected readonly paymentFromOption = paymentFromOption;
  /**
   * The select compares values of unknown type, hence the cast. The values it gets here are this
   * component's own options.
   */
  protected readonly isSame = comparePayments as (one: unknown, other: unknown) => boolean;

  /**
   * Undefined while a new card is typed. The helpers below are called with that too.
   */
  private readonly cardType = computed(() => this.selectedPayment()?.paymentMethodCode);
  protected readonly isApproved = computed(() => this.showCardApprovalMessage() && this.cardType() === CardType.Barclays);
  /**
   * Within the arrow function the bare name is the imported function, not this field. The result
   * serves as both minimum and maximum length, so the code must have exactly that many digits.
   */
  protected readonly cvvLength = computed(() => cvvLength(this.cardType()));
  /**
   * Gets a function rather than a value, so the mask can ask for the current card type later
   * instead of keeping the one from creation.
   */
  protected readonly cvvMask = cvvMask(() => this.cardType());
  protected readonly cvvPlaceholder = computed(() => cvvPlaceholder(this.cardType()));
  protected readonly cvvErrors = computed(() => cvvErrorTexts(this.cardType()));

  /**
   * Sets the model only if the key differs. If the cards are reloaded and the option with key
   * "visa" arrives as a new object, the page isn't told of a change. Picking "Add New Card" while
   * it is already selected does nothing either, since both sides have the same symbol.
   */
  protected selectPayment(option: PaymentOption) {
    if (!comparePayments(option, this.selectedOption())) this.selectedPayment.set(paymentFromOption(option));
  }
}
