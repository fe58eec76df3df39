/*
 * Mounts Google's button in the host element once the service reports both readiness and a loaded
 * script, then turns presses into payments, one at a time. A press passes through mayStart and the
 * service's sheet, and the outcome leaves through the outputs, with sheetClosed last. The button
 * stays if readiness later drops, and goes when the directive is destroyed.
 */
import { DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import { paymentsClientClass } from './google-pay-library';
import { GooglePayService } from './google-pay-service';

/** Shows the button that Google draws, and runs the payment sheet behind it. */
@Directive({ selector: '[sharedGooglePayButton]' })
export class GooglePayButton {
  readonly totalDue = input.required<number>();
  /** Called at each press before the sheet opens, so that nobody pays twice or with something still missing. */
  readonly mayStart = input<() => boolean>(() => true);

  readonly paymentInitiated = output();
  readonly paymentSuccess = output<WalletPaymentInfo>();
  readonly cardUnsupported = output();
  readonly paymentError = output<unknown>();
  /** The sheet has closed, whatever the outcome. Emits after the other three. */
  readonly sheetClosed = output();

  private readonly googlePay = inject(GooglePayService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private button?: HTMLElement;
  private isBusy = false;
  private isGone = false;

  constructor() {
    this.googlePay.checkReadyToPay().catch((error: unknown) => console.error('GooglePayButton: init failed', error));
    effect(() => {
      if (this.googlePay.isGooglePayReady() && this.googlePay.isScriptLoaded()) this.mount();
    });
    inject(DestroyRef).onDestroy(() => {
      this.isGone = true;
      this.button?.remove();
    });
  }

  private mount() {
    // The effect runs again when either signal changes, so this keeps a second button from being
    // added.
    if (this.button) return;
    const PaymentsClient = paymentsClientClass();
    if (!PaymentsClient) return console.error('GooglePayButton: google.payments.api unavailable after initialize.');
    const client = new PaymentsClient({ environment: this.googlePay.environment });
    const look = { buttonType: 'book', buttonColor: 'black', buttonSizeMode: 'fill', buttonRadius: 12 };
    this.button = client.createButton({ ...look, onClick: () => void this.pay() });
    this.host.append(this.button);
  }

  private async pay() {
    // The busy check comes first, so mayStart isn't called during a payment. That matters because
    // it can have side effects, as GooglePayHandler.mayOpenSheet does.
    if (this.isBusy || !this.mayStart()()) return;
    this.isBusy = true;
    try {
      this.paymentInitiated.emit();
      const outcome = await this.googlePay.initiatePayment({ totalDue: this.totalDue() });
      // The directive may be destroyed while the sheet is open, and emitting from a destroyed
      // output throws. The finally block still runs after this return.
      if (this.isGone) return;
      if (outcome.status === 'success') this.paymentSuccess.emit(outcome.info);
      if (outcome.status === 'unsupported-card') this.cardUnsupported.emit();
      if (outcome.status === 'error') this.paymentError.emit(outcome.error);
    } finally {
      // Cleared before sheetClosed emits, so a listener that reacts at once can already start
      // another payment.
      this.isBusy = false;
      if (!this.isGone) this.sheetClosed.emit();
    }
  }
}
