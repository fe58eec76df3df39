import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { LOYALTY_REWARD_NAME } from '../config/shared-texts';
import type { Payment } from '../model/booking/booking';
import { ApplePayCardType, CardType, GooglePayCardType } from '../model/forms/card-types';
import { digitsOf } from '../model/forms/field-rule';
import { PaymentCode } from '../model/payment/payment-code';

interface CardNames {
  /** What is printed on it. */
  brand: string;
  /** The name of a stored card, above its last digits. Empty if its brand isn't known. */
  title: string;
  /** The name within a sentence. May contain HTML of our own. */
  inSentence: string;
}

const named = (brand: string, inSentence = `${brand} card`): CardNames => ({ brand, title: brand, inSentence });
const unnamed = (brand: string): CardNames => ({ brand, title: '', inSentence: 'Credit Card' });

const CARDS: Readonly<Record<CardType, CardNames>> = {
  [CardType.Amex]: named('American Express'),
  [CardType.Barclays]: {
    brand: 'Visa',
    title: 'Tavro Easy® Visa',
    inSentence: 'Tavro Easy<sup>®</sup> Visa Signature<sup>®</sup> card',
  },
  [CardType.Discover]: named('Discover'),
  [CardType.MasterCard]: named('Mastercard', 'Mastercard'),
  [CardType.UATP]: unnamed('UATP'),
  [CardType.Visa]: named('Visa'),
  [CardType.Other]: unnamed('Card'),
};

const ACCOUNTS: Readonly<Record<PaymentCode, string>> = {
  [PaymentCode.CreditFile]: 'Flight Credit',
  [PaymentCode.CreditShell]: 'Flight Credit',
  [PaymentCode.FarePoints]: LOYALTY_REWARD_NAME,
  [PaymentCode.PointsAsMoney]: LOYALTY_REWARD_NAME,
};

/** The wallets that a phone or a browser has, with the codes under which the airline records their cards. */
const WALLETS = {
  applePay: { name: 'Apple Pay', codes: ApplePayCardType },
  googlePay: { name: 'Google Pay', codes: GooglePayCardType },
} satisfies Record<string, { name: string; codes: Record<string, string> }>;

export type Wallet = keyof typeof WALLETS;

type Code = string | null | undefined;

const nameIn = (names: Readonly<Record<string, string>>, code: Code): string | undefined => names[code ?? ''];

const cardOf = (code: Code): CardNames | undefined => CARDS[code as CardType];

/** The brand of a card, such as "Visa". */
export const cardBrand = (code: Code) => cardOf(code)?.brand;

export const cardNames = (code: Code) => cardOf(code) ?? CARDS[CardType.Other];

/** The name of an account that has paid, such as "Flight Credit". Undefined for cards and wallets. */
export const accountName = (code: Code) => nameIn(ACCOUNTS, code);

/** The name of the wallet that has paid. The airline's record doesn't say which of its cards that was. */
export const walletName = (code: Code) =>
  Object.values(WALLETS).find(({ codes }) => Object.values<string>(codes).includes(code ?? ''))?.name;

const lastDigits = ({ details }: Payment) => digitsOf(details?.accountNumber).slice(-4);

/** Whether the card of the traveller's monthly plan has paid, of which they don't know the number. Only the tab that paid can tell. */
export const isMonthlyPlan = (payment: Payment) => !!cardBrand(payment.code) && lastDigits(payment) === readSession(StorageKey.PlanCard);

/** What a payment was made with, such as "Visa ending in 1111", "Apple Pay" or "Flight Credit". */
export function paidWith(payment: Payment): string {
  const { code } = payment;
  const digits = lastDigits(payment);
  return accountName(code) ?? walletName(code) ?? `${cardNames(code).brand}${digits && ` ending in ${digits}`}`;
}
