import type { Observable } from 'rxjs';
import { of } from 'rxjs';
import type { StoredPayment } from '../../core/model/account';
import type { CardForms } from '../card/card-forms';
import { storedCardInfo, typedCardInfo } from '../card/card-payment-info';
import type { PaymentMeans } from '../purchase/payment-means';
import type { Outcome, PaymentHandler } from '../submission/payment-handler';
import { canPayAgain } from '../submission/payment-handler';
import type { MethodInUse } from './method-rules';

/** What the handler needs of the payment form when the traveller presses Pay. */
export interface FilledForm {
  method(): MethodInUse;
  /** Null for a card that is typed. */
  storedCard(): StoredPayment | null;
  readonly forms: CardForms;
  /** Shows the traveller what is missing or wrong, and returns whether there is anything. */
  showMissing(): boolean;
  /** Leads the traveller back to the security code, which has to be typed again. */
  askForCode(): void;
  /** Saves the address if the traveller has asked for that. */
  saveAddress(): void;
  /** Empties the form for the next purchase. */
  startAnew(): void;
}

/** Pays with the card in the form, or without one when nothing is due. */
export class FormPaymentHandler implements PaymentHandler {
  constructor(private readonly form: FilledForm) {}

  showMissing() {
    return this.form.showMissing();
  }

  authorise(): Observable<PaymentMeans> {
    const { forms } = this.form;
    const { isFree, parts } = this.form.method();
    if (isFree) return of({ by: 'nothing' });
    this.form.saveAddress();
    if (parts.includes('storedPaymentForm')) {
      const info = storedCardInfo(this.form.storedCard()!, forms.code.value, forms.billingAddress);
      return of({ by: 'card', info, save: false });
    }
    return of({ by: 'card', info: typedCardInfo(forms.typedCard, forms.billingAddress), save: forms.typedCard.savePayment });
  }

  /**
   * After a refusal the traveller can correct the card and try again: only its security code is gone. If a later check has stopped the
   * payment, everything is kept.
   */
  finish(outcome?: Outcome) {
    if (!outcome) return;
    if (outcome.is === 'booked') return this.form.startAnew();
    this.form.forms.forgetCodes();
    if (canPayAgain(outcome)) this.form.askForCode();
  }
}
