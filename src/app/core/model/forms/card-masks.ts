import type { MaskitoOptions } from '@maskito/core';
import { CardType, getCreditCardType } from './card-types';
import { InputMasks } from './input-masks';

type Code = string | null | undefined;

const isAmex = (type: Code) => type === CardType.Amex;

const numberMaskOf = (type: Code) => (isAmex(type) ? InputMasks.americanExpressSpacesTextMask : InputMasks.creditCardSpacesTextMask);

/** Groups the digits as they are printed on the kind of card that is being typed. */
export const cardNumberMask = (): MaskitoOptions => ({
  // Looks at the whole new text, because a pasted card number may be longer than the one it replaces.
  mask: (element) => numberMaskOf(getCreditCardType(element.value)).mask as (string | RegExp)[],
});

/** Completes a month as people write it: "8/29", "08 / 2029" from the browser, or digits alone. */
const completeMonth = (text: string) =>
  text
    .replace(/^\s*(\d{1,2})\s*[/-]\s*(?:20)?(\d{2})\s*$/, (_, month: string, year: string) => `${month.padStart(2, '0')}/${year}`)
    .replace(/^[2-9]/, '0$&');

/** MM/YY, whether it is typed, pasted or filled in. */
export const expirationMask: MaskitoOptions = {
  ...InputMasks.expirationDateTextMask,
  preprocessors: [
    ({ elementState: { value, selection }, data }) => {
      // "1/" means January, not the start of a later month.
      const isFirstMonth = value === '1' && data === '/';
      const text = isFirstMonth ? '01' : completeMonth(value);
      const isAtStart = selection[0] === 0;
      return {
        elementState: { value: text, selection: text === value ? selection : [text.length, text.length] },
        data: isAtStart ? completeMonth(data) : data,
      };
    },
  ],
};

/** How many digits the security code has. */
export const cvvLength = (type: Code) => (isAmex(type) ? 4 : 3);
export const cvvMask = (type: Code): MaskitoOptions => (isAmex(type) ? InputMasks.cvvMask : InputMasks.cvvMask3);
export const cvvPlaceholder = (type: Code) => '1234'.slice(0, cvvLength(type));

/** The end of a stored card's number, with stars for the hidden digits. */
export const maskCardNumber = (accountNumber: Code) => (accountNumber ?? '').replace(/x/gi, '*').replaceAll('-', ' ').slice(-8);

/** In groups of four, as it is printed on the card. */
export const formatCreditCardNumber = (accountNumber: Code) => (accountNumber ?? '').replace(/.{4}/g, '$& ').trim();
