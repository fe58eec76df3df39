import { CardType } from '../../core/model/forms/card-types';

const brands: readonly [word: string, types: readonly CardType[]][] = [
  // The airline's own card is a Visa too.
  ['visa', [CardType.Visa, CardType.Barclays]],
  ['mastercard', [CardType.MasterCard]],
  ['americanexpress', [CardType.Amex]],
  ['discover', [CardType.Discover]],
];

/** The app's card types for the cards that a hotel accepts. Calls `unknown` for each card that the app doesn't know. */
export const mapPaymentOptions = (options: readonly string[], unknown: (option: string) => void): CardType[] =>
  options.flatMap((option) => {
    const types = brands.find(([word]) => option.toLowerCase().includes(word))?.[1];
    if (!types) unknown(option);
    return types ?? [];
  });
