import { FARE_COLORS } from '../../ui/icons/fare-colors';
/** An amount as shown on a price tag, without its sign. */
export interface PriceText {
  dollars: string;
  cents: string;
  isZero: boolean;
}

/** Rounds to the cent; an exact half cent goes up. */
export function priceText(amount: number, withCommas = false): PriceText {
  const [dollars = '0', cents = '00'] = Math.abs(amount).toFixed(2).split('.');
  return {
    dollars: withCommas ? dollars.replace(/\B(?=(\d{3})+$)/g, ',') : dollars,
    cents,
    isZero: !Number(dollars) && !Number(cents),
  };
}

/** The colours that a price accepts by name. With any other name it has the colour of the surrounding text. */
export const PRICE_COLORS: Readonly<Partial<Record<string, string>>> = {
  ...FARE_COLORS,
  white: '#FFFFFF',
  'utility-gray-70': '#6B6B6B',
};
