/*
 * Matches the stored payment type against the wallets in WAYS_TO_PAY and gives a signal of the
 * display name, which is undefined for a card or monthly payments.
 */
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { StoreService } from '../../core/state/store-service';
import { isWallet, METHOD_OPTIONS, WAYS_TO_PAY } from './ways-to-pay';

/** The name of the wallet that the traveller has chosen. */
export function pickedWallet() {
  const picked = toSignal(inject(StoreService).selectedPaymentMethod$);
  const wallets = METHOD_OPTIONS.filter(isWallet).map((option) => WAYS_TO_PAY[option]);
  return computed(() => wallets.find(({ type }) => type === picked())?.name);
}
