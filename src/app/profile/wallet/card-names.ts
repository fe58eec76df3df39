import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { CardType } from '../../core/model/forms/card-types';
import { cardFaceOf } from '../../payment/card/card-marks';

type Code = string | null | undefined;

/** A stored card's name in the list. */
@Pipe({ name: 'cardName' })
export class CardNamePipe implements PipeTransform {
  readonly transform = (code: Code) => (code === (CardType.Barclays as string) ? 'Tavro Easy® Visa Card' : cardFaceOf(code).title);
}

@Pipe({ name: 'cardImage' })
export class CardImagePipe implements PipeTransform {
  readonly transform = (code: Code) => cardFaceOf(code).image;
}

const TITLES: Readonly<Record<CardType, string>> = {
  [CardType.Barclays]: 'Tavro Easy<sup>®</sup> Visa Signature<sup>®</sup> card',
  [CardType.Visa]: 'Visa card',
  [CardType.MasterCard]: 'Mastercard',
  [CardType.Amex]: 'American Express card',
  [CardType.Discover]: 'Discover card',
  [CardType.UATP]: 'Credit Card',
  [CardType.Other]: 'Credit Card',
};

/** A stored card's name within a sentence. May contain HTML of our own. */
export const getCardTitle = (code: Code) => TITLES[code as CardType] ?? TITLES[CardType.Other];
