import type { Observable } from 'rxjs';
import { of } from 'rxjs';
import type { BillingAddress } from '../../core/model/booking/purchase';
import type { TypedCard } from '../card/card-payment-info';
import { storedCardInfo, typedCardInfo } from '../card/card-payment-info';
import type { PaymentDetailsModalResult } from '../card/payment-details';
import type { PaymentMeans } from '../purchase/payment-means';
import type { Outcome, PaymentHandler } from '../submission/payment-handler';
import { canPayAgain } from '../submission/payment-handler';

/** What the handler needs of the choice that the traveller made before pressing Pay. */
export interface MadeChoice {
  /** Null when nothing is charged. */
  card(): PaymentDetailsModalResult | null;
  showMissing(): boolean;
  startAnew(): void;
  /** Leads the traveller back to what they pay with. */
  leadBack(): void;
}

/** The form that holds the card's security code. */
export const codeFormOf = ({ storedPaymentForm, paymentForm }: PaymentDetailsModalResult) => storedPaymentForm ?? paymentForm!;

/** The means of payment for a card that was chosen in the dialog. */
function cardMeans(card: PaymentDetailsModalResult): PaymentMeans {
  const address = card.addressForm.getRawValue() as BillingAddress;
  const stored = card.selectedStoredPayment;
  if (stored) {
    const code = card.storedPaymentForm!.get('cvv')!.value as string;
    return { by: 'card', info: storedCardInfo(stored, code, address), save: false };
  }
  const typed = card.paymentForm!.getRawValue() as TypedCard & { savePayment: boolean };
  return { by: 'card', info: typedCardInfo(typed, address), save: typed.savePayment };
}

/** Pays with the card that was chosen in the dialog, or without one when nothing is due. */
export class ClassicPaymentHandler implements PaymentHandler {
  constructor(private readonly choice: MadeChoice) {}

  showMissing() {
    return this.choice.showMissing();
  }

  authorise(): Observable<PaymentMeans> {
    const card = this.choice.card();
    return of(card ? cardMeans(card) : { by: 'nothing' });
  }

  /** The security code of a card that hasn't paid must not be kept. The rest stays for the next try. */
  finish(outcome?: Outcome) {
    if (!outcome) return;
    if (outcome.is === 'booked') return this.choice.startAnew();
    const card = this.choice.card();
    if (card) codeFormOf(card).get('cvv')!.reset();
    if (canPayAgain(outcome)) this.choice.leadBack();
  }
}
