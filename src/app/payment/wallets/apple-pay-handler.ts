import { inject, Injectable } from '@angular/core';
import { PaymentService } from '../purchase/payment-service';
import type { Outcome, PaymentHandler } from '../submission/payment-handler';
import { ApplePayService } from './apple-pay-service';
import { walletAmounts } from './wallet-amounts';

/** Pays with Apple's wallet. Its sheet stays open until the airline has answered. */
@Injectable({ providedIn: 'root' })
export class ApplePayHandler implements Omit<PaymentHandler, 'showMissing'> {
  private readonly applePay = inject(ApplePayService);
  private readonly payment = inject(PaymentService);

  authorise() {
    return this.applePay.runCheckout(walletAmounts(this.payment));
  }

  finish(outcome?: Outcome) {
    // The trip may be booked, and "Not completed" would make the traveller pay again.
    if (outcome?.is === 'unknown') this.applePay.finishSheet();
    else this.applePay.completeApplePayTransaction(outcome?.is === 'booked');
  }
}
