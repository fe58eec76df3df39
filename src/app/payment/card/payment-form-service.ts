import { computed, inject, Injectable, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { StoredPayment } from '../../core/model/account';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { isExpired } from '../../core/model/forms/card-expiry';
import { failureMessage } from '../../platform/notifications/failure-message';
import { PaymentService } from '../purchase/payment-service';
import type { TypedCard } from './card-payment-info';
import { storedCardInfo, typedCardInfo } from './card-payment-info';
import { toggleEnabledForms } from './enabled-forms';

/** Lets pages with card forms of their own pay with a stored or a typed card. */
@Injectable({ providedIn: 'root' })
export class PaymentFormService {
  private readonly payment = inject(PaymentService);
  private readonly refusal = failureMessage();

  /** Null while a new card is typed. */
  readonly selectedStoredPayment = signal<StoredPayment | null>(null);
  /** Nothing is due, so there is no need to choose a card. */
  readonly disableSelectBox = computed(() => this.payment.totalDue() === 0);

  /** Call this whenever the chosen card or the amount changes. */
  toggleEnabledForms(parent: FormGroup) {
    toggleEnabledForms(parent, this.payment.totalDue(), !!this.selectedStoredPayment());
  }

  /** Sets the means of payment from a valid form. If the chosen card has expired, tells the traveller and returns false. */
  handleParentForm(parent: FormGroup): boolean {
    const card = this.selectedStoredPayment();
    this.refusal.close();
    if (this.payment.totalDue() <= 0) {
      this.payment.means.set({ by: 'nothing' });
      return true;
    }
    if (card && isExpired(card.expiration)) {
      parent.markAllAsTouched();
      this.refusal.tell('The saved payment selected has expired. Please select another method of payment.');
      return false;
    }
    const address = parent.get('billingAddressForm')!.getRawValue() as BillingAddress;
    if (card) {
      const info = storedCardInfo(card, parent.get('storedPaymentForm.cvv')!.value as string, address);
      this.payment.means.set({ by: 'card', info, save: false });
    } else {
      const typed = parent.get('creditCardForm')!.getRawValue() as TypedCard & { savePayment: boolean };
      this.payment.means.set({ by: 'card', info: typedCardInfo(typed, address), save: typed.savePayment });
    }
    return true;
  }
}
