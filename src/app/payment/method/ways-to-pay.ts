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

/** A way to pay that the traveller can pick. */
export type MethodOption = 'apple-pay' | 'google-pay' | 'credit-card' | 'pay-later';

/** Pays with a sheet or provider of its own. What the page asks for is asked first. */
export type OwnHandler = Omit<PaymentHandler, 'showMissing'>;

interface WayToPay {
  type: PaymentType;
  name: string;
  /** The payment form's name for it, if that differs. */
  formName?: string;
  /** The wallet's own mark; only wallets have one. */
  mark?: Type<unknown>;
  /** For a way without a mark. */
  icon?: { url: string; width: number; height: number };
  /** Whether the traveller can pick it now; called in an injection context. Without it the way is always on offer. */
  offered?: () => Signal<boolean>;
  /** Without it the card pays that the page has asked for. */
  handler?: Type<OwnHandler>;
}

/** All ways to pay, in the order in which they are listed. */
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

/** What can be picked beside a card: the wallets that this device has, and pay monthly if the provider takes the trip. */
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
