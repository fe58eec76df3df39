import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { cardNames } from '../../core/booking/paid-with';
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

/** A stored card's name within a sentence. May contain HTML of our own. */
export const getCardTitle = (code: Code) => cardNames(code).inSentence;
