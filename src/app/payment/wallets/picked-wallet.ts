import { computed, inject } from '@angular/core';
import { ApplePayService } from './apple-pay-service';
import { GooglePayService } from './google-pay-service';

/** The name of the wallet that the traveller has chosen. */
export function pickedWallet() {
  const [{ userSelectedApplePay }, { userSelectedGooglePay }] = [inject(ApplePayService), inject(GooglePayService)];
  return computed(() => (userSelectedApplePay() ? 'Apple Pay' : userSelectedGooglePay() ? 'Google Pay' : undefined));
}
