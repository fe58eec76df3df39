import { computed, inject, Injectable, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { StoredPayment } from '../../core/model/account';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { isExpired } from '../../core/model/forms/card-expiry';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { PaymentService } from '../purchase/payment-service';
import type { TypedCard } from './card-payment-info';
import { storedCardInfo, typedCardInfo } from './card-payment-info';
import { toggleEnabledForms } from './enabled-forms';

/** Lets a page with card forms of its own pay with a stored or a typed card. */
@Injectable({ providedIn: 'root' })
export class PaymentFormService {
  private readonly payment = inject(PaymentService);
  private readonly notifications = inject(NotificationService);

  /** Null for a card that is typed. */
  readonly selectedStoredPayment = signal<StoredPayment | null>(null);
  /** Nothing is due, so that there is no card to choose. */
  readonly disableSelectBox = computed(() => this.payment.totalDue() === 0);

  /** To be called whenever the chosen card or the amount has changed. */
  toggleEnabledForms(parent: FormGroup) {
    toggleEnabledForms(parent, this.payment.totalDue(), !!this.selectedStoredPayment());
  }

  /** Hands on with what is paid, from a form that is valid. False when the chosen card has expired, which the traveller is told. */
  handleParentForm(parent: FormGroup): boolean {
    const card = this.selectedStoredPayment();
    if (this.payment.totalDue() <= 0) {
      this.payment.means.set({ by: 'nothing' });
      return true;
    }
    if (card && isExpired(card.expiration)) {
      parent.markAllAsTouched();
      const message = 'The saved payment selected has expired. Please select another method of payment.';
      void this.notifications.showSticky(message, { type: NotificationType.Error });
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
