import type { Signal } from '@angular/core';
import { computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { UpliftService } from '../pay-monthly/uplift-service';
import { ApplePayService } from '../wallets/apple-pay-service';
import { GooglePayService } from '../wallets/google-pay-service';
import type { MethodOption } from './method-rules';

/** The methods to offer besides a card: the wallets on this device, and monthly payments if the provider accepts the trip. */
export function waysOnOffer(): Signal<readonly MethodOption[]> {
  const [applePay, googlePay] = [inject(ApplePayService), inject(GooglePayService)];
  const isMonthlyOffered = toSignal(inject(UpliftService).isOffered$, { requireSync: true });
  effect(() => {
    if (googlePay.canAttemptGooglePay()) void googlePay.checkReadyToPay();
  });
  return computed(() => {
    const ways: MethodOption[] = [];
    if (applePay.shouldShowApplePayButton()) ways.push('apple-pay');
    if (googlePay.isGooglePayReady()) ways.push('google-pay');
    if (isMonthlyOffered()) ways.push('pay-later');
    return ways;
  });
}
