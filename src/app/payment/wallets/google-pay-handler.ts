import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import type { PaymentMeans } from '../purchase/payment-means';
import type { PaymentHandler } from '../submission/payment-handler';

/** Pays with Google's wallet. Google's own button opens the sheet and reports to this handler. */
@Injectable({ providedIn: 'root' })
export class GooglePayHandler implements Omit<PaymentHandler, 'showMissing'> {
  private sheet?: Subject<PaymentMeans>;

  authorise() {
    return (this.sheet = new Subject<PaymentMeans>());
  }

  /** Passes on the press, and returns whether the sheet may open: only if the press counts and nothing is missing. */
  mayOpenSheet(press: () => void) {
    const before = this.sheet;
    press();
    return this.sheet !== before;
  }

  takePayment(info: WalletPaymentInfo) {
    this.sheet?.next({ by: 'googlePay', info });
  }

  closeSheet() {
    this.sheet?.complete();
  }
}
