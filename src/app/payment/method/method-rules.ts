import { PaymentType } from '../../core/model/payment/payment-type';
import type { CardPart } from '../card/card-forms';
import { cardParts } from '../card/card-forms';
import { ctaLabel } from '../purchase/submit-labels';

/** A way to pay that the traveller can pick. */
export type MethodOption = 'credit-card' | 'apple-pay' | 'google-pay' | 'pay-later';

/** What decides how a payment is made. Amounts are dollars. */
export interface MethodFacts {
  /** What the traveller has picked. */
  option: MethodOption;
  /** What can be picked beside a card: the device has the wallet, the provider takes the trip. */
  onOffer: readonly MethodOption[];
  hasStoredCard: boolean;
  /** Trip protection or a hotel is charged by others, to a card that was typed for it. */
  needsTypedCard: boolean;
  totalAmount: number;
  /** What points and credits leave to pay. */
  totalDue: number;
}

export interface MethodInUse {
  type: PaymentType;
  /** What is picked; a way that is offered no longer gives way to the card. */
  option: MethodOption;
  onOffer: readonly MethodOption[];
  /** Nothing is charged, so no card is asked for. */
  isFree: boolean;
  /** The parts of the form that must be filled in. */
  parts: readonly CardPart[];
}

const TYPES: Readonly<Record<MethodOption, PaymentType>> = {
  'credit-card': PaymentType.CreditCard,
  'apple-pay': PaymentType.ApplePay,
  'google-pay': PaymentType.GooglePay,
  'pay-later': PaymentType.Uplift,
};

export const isWallet = (option: MethodOption) => option === 'apple-pay' || option === 'google-pay';

export function methodInUse({ hasStoredCard, needsTypedCard, totalAmount, totalDue, ...picked }: MethodFacts): MethodInUse {
  const onOffer = picked.onOffer.filter((option) => !(needsTypedCard && isWallet(option)));
  const option = onOffer.includes(picked.option) ? picked.option : 'credit-card';
  if (totalDue <= 0 && !needsTypedCard) {
    // Only points and credits can cover a trip that costs something.
    const type = totalAmount > 0 ? PaymentType.Rewards : PaymentType.CreditCard;
    return { type, option: 'credit-card', onOffer: [], isFree: true, parts: [] };
  }
  return {
    type: TYPES[option],
    option,
    onOffer,
    isFree: false,
    parts: option === 'credit-card' ? cardParts(hasStoredCard && !needsTypedCard) : [],
  };
}

/** What the button that pays says; the terms name it too. */
export function payLabel({ type }: MethodInUse, totalDue: number): string {
  if (type === PaymentType.ApplePay) return 'Book with Apple Pay';
  if (type === PaymentType.GooglePay) return 'Book with Google Pay';
  return ctaLabel(type, totalDue);
}
