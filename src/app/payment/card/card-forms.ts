import { FormControl, FormGroup } from '@angular/forms';
import type { StoredPayment } from '../../core/model/account';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { CardType } from '../../core/model/forms/card-types';
import type { TypedCard } from './card-payment-info';
import { ControlAddedFormGroup } from './control-added-form-group';
import { cvvRules } from './cvv-rules';
import { setRules } from './set-rules';

export type CardPart = 'creditCardForm' | 'storedPaymentForm' | 'billingAddressForm';

const PARTS: readonly CardPart[] = ['creditCardForm', 'storedPaymentForm', 'billingAddressForm'];

/** The parts of the form that have to be filled in to pay with a stored card, or with a typed one. */
export const cardParts = (usesStoredCard: boolean): readonly CardPart[] => [
  usesStoredCard ? 'storedPaymentForm' : 'creditCardForm',
  'billingAddressForm',
];

/** The form for a payment by card. Only the parts in use have to be valid; the others keep their values. */
export class CardForms extends ControlAddedFormGroup {
  /** The security code of a stored card. */
  readonly code: FormControl<string>;
  private inUse: readonly CardPart[] = [];

  constructor() {
    const cvv = new FormControl('', { nonNullable: true });
    super({ storedPaymentForm: new FormGroup({ cvv }) });
    this.code = cvv;
    this.controlAdded$.subscribe(() => this.use(this.inUse));
  }

  get typedCard() {
    return this.get('creditCardForm')!.getRawValue() as TypedCard & { savePayment: boolean };
  }

  get billingAddress() {
    return this.get('billingAddressForm')!.getRawValue() as BillingAddress;
  }

  get isCardTyped() {
    return !!this.get('creditCardForm')?.dirty;
  }

  use(parts: readonly CardPart[]) {
    this.inUse = parts;
    for (const name of PARTS) {
      const part = this.get(name);
      if (parts.includes(name) && part?.disabled) part.enable();
      if (!parts.includes(name) && part?.enabled) part.disable();
    }
  }

  /** Leaves out the parts that aren't in use, or their fields would appear with errors before the traveller has typed anything. */
  override markAllAsTouched() {
    for (const name of this.inUse) this.get(name)?.markAllAsTouched();
  }

  /**
   * Prepares the form for another stored card, or for a new one (null). A stored card may have to be confirmed by typing it, so the fields
   * must not still contain the card that the traveller decided against.
   */
  beginCard(stored: StoredPayment | null) {
    const type = stored?.paymentMethodCode;
    setRules(this.code, cvvRules(type, type === CardType.Barclays));
    this.code.reset();
    if (stored) this.get('creditCardForm')?.reset();
  }

  forgetCodes() {
    this.code.reset();
    this.get('creditCardForm.cvv')?.reset();
  }
}
