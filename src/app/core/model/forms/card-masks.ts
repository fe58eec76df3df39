import type { MaskitoOptions } from '@maskito/core';
import { CardType } from './card-types';
import { InputMasks } from './input-masks';

type Code = string | null | undefined;

const isAmex = (type: Code) => type === CardType.Amex;

export const cardNumberMask = (type: Code): MaskitoOptions =>
  isAmex(type) ? InputMasks.americanExpressSpacesTextMask : InputMasks.creditCardSpacesTextMask;

/** How many digits the security code has. */
export const cvvLength = (type: Code) => (isAmex(type) ? 4 : 3);
export const cvvMask = (type: Code): MaskitoOptions => (isAmex(type) ? InputMasks.cvvMask : InputMasks.cvvMask3);
export const cvvPlaceholder = (type: Code) => '1234'.slice(0, cvvLength(type));

/** The end of a stored card's number, with stars for what is hidden. */
export const maskCardNumber = (accountNumber: Code) => (accountNumber ?? '').replace(/x/gi, '*').replaceAll('-', ' ').slice(-8);

/** In groups of four, as it is printed on the card. */
export const formatCreditCardNumber = (accountNumber: Code) => (accountNumber ?? '').replace(/.{4}/g, '$& ').trim();
