import type { FormGroup } from '@angular/forms';

const CARD_FORMS = ['billingAddressForm', 'creditCardForm', 'storedPaymentForm'] as const;

/** Enables exactly the parts of a payment form that have to be filled in, so that the whole form is valid when they are. */
export function toggleEnabledForms(parent: FormGroup, totalDue: number, hasStoredCard: boolean) {
  const unused = hasStoredCard ? 'creditCardForm' : 'storedPaymentForm';
  for (const name of CARD_FORMS) {
    const form = parent.get(name);
    if (totalDue === 0 || name === unused) form?.disable();
    else form?.enable();
  }
}
