import { PaymentType } from '../../core/model/payment/payment-type';
import type { CardPart } from '../card/card-forms';
import { cardParts } from '../card/card-forms';
import { ctaLabel } from '../purchase/submit-labels';
import type { MethodOption } from './ways-to-pay';
import { isWallet, WAYS_TO_PAY } from './ways-to-pay';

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

export function methodInUse({ hasStoredCard, needsTypedCard, totalAmount, totalDue, ...picked }: MethodFacts): MethodInUse {
  const onOffer = picked.onOffer.filter((option) => !(needsTypedCard && isWallet(option)));
  const option = onOffer.includes(picked.option) ? picked.option : 'credit-card';
  if (totalDue <= 0 && !needsTypedCard) {
    // Only points and credits can cover a trip that costs something.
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

/** The label of the button that pays, which the terms quote. */
export const payLabel = ({ type, option }: MethodInUse, totalDue: number) =>
  isWallet(option) ? `Book with ${WAYS_TO_PAY[option].name}` : ctaLabel(type, totalDue);
