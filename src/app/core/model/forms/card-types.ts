import { digitsOf } from './field-rule';

/** The payment-method code of a card brand. */
export enum CardType {
  Amex = 'AX',
  Visa = 'VI',
  MasterCard = 'MC',
  Discover = 'DS',
  /** The airline's own card. */
  Barclays = 'VB',
  UATP = 'TP',
  Other = 'Other',
}

export enum ApplePayCardType {
  AppleVisa = 'AV',
  AppleMasterCard = 'AM',
  AppleAmex = 'AA',
  AppleDiscover = 'AD',
}

export enum GooglePayCardType {
  GoogleVisa = 'GV',
  GoogleMasterCard = 'GM',
  GoogleAmex = 'GA',
  GoogleDiscover = 'GD',
}

// The order matters: the airline's own card is a Visa too.
const BRANDS: readonly [CardType, RegExp][] = [
  [CardType.Amex, /^3[47]/],
  [CardType.Barclays, /^427091/],
  [CardType.Visa, /^4/],
  [CardType.MasterCard, /^(?:5[1-5]|222[1-9]|22[3-9]|2[3-6]|27[01]|2720)/],
  [CardType.Discover, /^(?:6011|65|64[4-9]|62212[6-9]|6221[3-9]|622[2-8]|6229[01]|62292[0-5])/],
  [CardType.UATP, /^1/],
];

export function getCreditCardType(cardNumber: string | null | undefined): CardType {
  const digits = digitsOf(cardNumber);
  return BRANDS.find(([, prefix]) => prefix.test(digits))?.[0] ?? CardType.Other;
}

/** Detects a typing error: every second digit from the right is doubled, and the sum must end in 0. */
export function luhnAlgorithmCheck(digits: string): boolean {
  const sum = [...digits].reverse().reduce((total, digit, position) => {
    const value = Number(digit) * (position % 2 ? 2 : 1);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return sum % 10 === 0;
}
