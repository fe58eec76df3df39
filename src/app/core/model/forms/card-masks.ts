import type { MaskitoOptions } from '@maskito/core';
import { CardType, getCreditCardType } from './card-types';
import { InputMasks } from './input-masks';

type Code = string | null | undefined;

const isAmex = (type: Code) => type === CardType.Amex;

/** Chooses the mask anew for every value. */
const chosenMask = (choose: (value: string) => MaskitoOptions): MaskitoOptions => ({
  mask: ({ value }) => choose(value).mask as (string | RegExp)[],
});

/** Groups the digits as they are printed on the kind of card that is being typed. */
export const cardNumberMask = () =>
  // Looks at the whole new text, because a pasted card number may be longer than the one it replaces.
  chosenMask((number) =>
    isAmex(getCreditCardType(number)) ? InputMasks.americanExpressSpacesTextMask : InputMasks.creditCardSpacesTextMask,
  );

/** Reads an expiry date as people and browsers write it: "8/29", "08 / 2029", "2029-08". The text may still be incomplete. */
const readExpiration = (text: string) =>
  text
    .replace(/^\s*20(\d{2})-(\d{2})\s*$/, '$2/$1')
    // A 1 alone may still become a 10, 11 or 12.
    .replace(/^\s*([2-9]|1(?=[\s/.-]))/, '0$1')
    // "01/20" may be the beginning of "01/2030", which only the next digit tells.
    .replace(/^(\d{2}\D*)20(?=\d)/, '$1');

/** MM/YY, whether it is typed, pasted or filled in. */
export const expirationMask: MaskitoOptions = {
  ...InputMasks.expirationDateTextMask,
  preprocessors: [
    ({ elementState, data }, action) => {
      const { value, selection } = elementState;
      const [from, to] = selection;
      if (action === 'insert') {
        // Reads the text as a whole, because the meaning of a digit depends on those before it.
        if (to === value.length)
          return { elementState: { value: '', selection: [0, 0] }, data: readExpiration(value.slice(0, from) + data) };
        // Somebody corrects the month alone.
        if (from === 0) return { elementState, data: readExpiration(data) };
      }
      if (action !== 'validation') return { elementState };
      const text = readExpiration(value);
      return { elementState: { value: text, selection: text === value ? selection : [text.length, text.length] } };
    },
  ],
};

/** How many digits the security code has. */
export const cvvLength = (type: Code) => (isAmex(type) ? 4 : 3);
/**
 * Asks for the type whenever there is a new code, because a browser fills in the number and the code before the page is drawn again. While
 * the type is unknown, the code may have four digits.
 */
export const cvvMask = (type: () => Code) => chosenMask(() => (type() && !isAmex(type()) ? InputMasks.cvvMask3 : InputMasks.cvvMask));
export const cvvPlaceholder = (type: Code) => '1234'.slice(0, cvvLength(type));

/** The end of a stored card's number, with stars for the hidden digits. */
export const maskCardNumber = (accountNumber: Code) => (accountNumber ?? '').replace(/x/gi, '*').replaceAll('-', ' ').slice(-8);

/** In groups of four, as it is printed on the card. */
export const formatCreditCardNumber = (accountNumber: Code) => (accountNumber ?? '').replace(/.{4}/g, '$& ').trim();
