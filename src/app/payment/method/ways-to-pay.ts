import type { Signal, Type } from '@angular/core';
import { computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PaymentType } from '../../core/model/payment/payment-type';
import { PayMonthlyHandler } from '../pay-monthly/pay-monthly-handler';
import { UpliftService } from '../pay-monthly/uplift-service';
import type { PaymentHandler } from '../submission/payment-handler';
import { ApplePayHandler } from '../wallets/apple-pay-handler';
import { ApplePayIcon } from '../wallets/apple-pay-icon';
import { ApplePayService } from '../wallets/apple-pay-service';
import { GooglePayHandler } from '../wallets/google-pay-handler';
import { GooglePayIcon } from '../wallets/google-pay-icon';
import { GooglePayService } from '../wallets/google-pay-service';

/** A payment method that the traveller can choose. */
export type MethodOption = 'apple-pay' | 'google-pay' | 'credit-card' | 'pay-later';

/** Pays through a wallet's sheet or the pay-monthly provider. The page checks its own form first. */
export type OwnHandler = Omit<PaymentHandler, 'showMissing'>;

interface WayToPay {
  type: PaymentType;
  name: string;
  /** The name in the payment form, if that has another one. */
  formName?: string;
  /** The wallet's logo. Only wallets have one. */
  mark?: Type<unknown>;
  /** The picture of the others. */
  icon?: { url: string; width: number; height: number };
  /** Whether the traveller can choose it now. Called in an injection context. A method without it is always offered. */
  offered?: () => Signal<boolean>;
  /** A method without it is paid with the card that the page has asked for. */
  handler?: Type<OwnHandler>;
}

/** Everything that both payment pages know of the payment methods, in the order in which they list them. */
export const WAYS_TO_PAY: Readonly<Record<MethodOption, WayToPay>> = {
  'apple-pay': {
    type: PaymentType.ApplePay,
    name: 'Apple Pay',
    mark: ApplePayIcon,
    offered: () => inject(ApplePayService).shouldShowApplePayButton,
    handler: ApplePayHandler,
  },
  'google-pay': {
    type: PaymentType.GooglePay,
    name: 'Google Pay',
    mark: GooglePayIcon,
    offered: googlePayReady,
    handler: GooglePayHandler,
  },
  'credit-card': {
    type: PaymentType.CreditCard,
    name: 'Credit Card',
    formName: 'Credit or Debit Card',
    icon: { url: 'assets/icons/CreditCard.svg', width: 31, height: 21 },
  },
  'pay-later': {
    type: PaymentType.Uplift,
    name: 'Pay Monthly',
    formName: 'Pay Later',
    icon: { url: 'assets/icons/calendar-coin.svg', width: 31, height: 31 },
    offered: () => toSignal(inject(UpliftService).isOffered$, { requireSync: true }),
    handler: PayMonthlyHandler,
  },
};

export const METHOD_OPTIONS = Object.keys(WAYS_TO_PAY) as MethodOption[];

export const isWallet = (option: MethodOption) => !!WAYS_TO_PAY[option].mark;

/** The methods to offer besides a card: the wallets on this device, and monthly payments if the provider accepts the trip. */
export function waysOnOffer(): Signal<readonly MethodOption[]> {
  const ways = METHOD_OPTIONS.map((option) => ({ option, isOffered: WAYS_TO_PAY[option].offered?.() }));
  return computed(() => ways.filter(({ isOffered }) => isOffered?.()).map(({ option }) => option));
}

function googlePayReady() {
  const googlePay = inject(GooglePayService);
  effect(() => {
    if (googlePay.canAttemptGooglePay()) void googlePay.checkReadyToPay();
  });
  return googlePay.isGooglePayReady;
}
