import type { Observable } from 'rxjs';
import { of } from 'rxjs';
import type { StoredPayment } from '../../core/model/account';
import { ApiErrorCode } from '../../core/model/api-errors';
import { storedCardInfo, typedCardInfo } from '../card/card-payment-info';
import type { PaymentMeans } from '../purchase/payment-means';
import type { Outcome, PaymentHandler } from '../submission/payment-handler';
import type { CardForms } from '../card/card-forms';
import type { MethodInUse } from './method-rules';

/** The payment form as it stands when Pay is pressed. */
export interface FilledForm {
  method(): MethodInUse;
  /** Null for a card that is typed. */
  storedCard(): StoredPayment | null;
  readonly forms: CardForms;
  /** Shows what is wrong, and tells whether there is anything. */
  showMissing(): boolean;
  /** Leads back to the security code, which has to be typed again. */
  askForCode(): void;
  /** Keeps the address for another time, if the traveller has asked for that. */
  saveAddress(): void;
  /** Empties the form for the next purchase. */
  startAnew(): void;
}

/** Pays with the card that the form holds, or with none when nothing is due. */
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

  /** A refused card is mended and tried again: everything but its code is still there. A later check that stops the payment leaves all. */
  finish(outcome?: Outcome) {
    if (!outcome) return;
    if (outcome.is === 'booked') return this.form.startAnew();
    this.form.forms.forgetCodes();
    // An alert tells of a sold-out fare, and leads to other flights.
    if (outcome.is === 'refused' && outcome.code !== ApiErrorCode.FareSoldOut) this.form.askForCode();
  }
}
