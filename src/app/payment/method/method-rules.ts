import { PaymentType } from '../../core/model/payment/payment-type';
import type { CardPart } from '../card/card-forms';
import { cardParts } from '../card/card-forms';
import { ctaLabel } from '../purchase/submit-labels';
import type { MethodOption } from './ways-to-pay';
import { isWallet, WAYS_TO_PAY } from './ways-to-pay';

/** The facts that determine how a payment is made. Amounts are in dollars. */
export interface MethodFacts {
  /** The traveller's choice. */
  option: MethodOption;
  /** The methods offered besides a card: wallets that the device has, and the pay-monthly provider if it accepts the trip. */
  onOffer: readonly MethodOption[];
  hasStoredCard: boolean;
  /** Trip protection and hotels are charged by other companies, which need a typed card. */
  needsTypedCard: boolean;
  totalAmount: number;
  /** What is left to pay after points and credits. */
  totalDue: number;
}

export interface MethodInUse {
  type: PaymentType;
  /** The traveller's choice, or the card if that is no longer offered. */
  option: MethodOption;
  onOffer: readonly MethodOption[];
  /** Nothing is charged, so no card is needed. */
  isFree: boolean;
  /** The parts of the form that must be filled in. */
  parts: readonly CardPart[];
}

export function methodInUse({ hasStoredCard, needsTypedCard, totalAmount, totalDue, ...picked }: MethodFacts): MethodInUse {
  const onOffer = picked.onOffer.filter((option) => !(needsTypedCard && isWallet(option)));
  const option = onOffer.includes(picked.option) ? picked.option : 'credit-card';
  if (totalDue <= 0 && !needsTypedCard) {
    // If the trip does cost something, points and credits must be covering it.
    const type = totalAmount > 0 ? PaymentType.Rewards : PaymentType.CreditCard;
    return { type, option: 'credit-card', onOffer: [], isFree: true, parts: [] };
  }
  return {
    type: WAYS_TO_PAY[option].type,
    option,
    onOffer,
    isFree: false,
    parts: option === 'credit-card' ? cardParts(hasStoredCard && !needsTypedCard) : [],
  };
}

/** The label of the pay button, which the terms also mention. */
export const payLabel = ({ type, option }: MethodInUse, totalDue: number) =>
  isWallet(option) ? `Book with ${WAYS_TO_PAY[option].name}` : ctaLabel(type, totalDue);
