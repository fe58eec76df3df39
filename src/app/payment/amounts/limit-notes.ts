/*
 * Builds the notes on what points and credits can't buy and how much of them a booking takes.
 */
import { inDollars } from '../../core/model/money/whole-prices';
import { pointsText } from '../trip-total/points-pipe';

/** The purchases besides the flight that can't be paid for with points or credits. */
export interface PaidOtherwise {
  hotel: boolean;
  insurance: boolean;
}

const noteOf = (means: string, { hotel, insurance }: PaidOtherwise, most: string) => {
  // Hotel and insurance give "hotel or insurance", one of them just its name. With neither, the
  // text is empty and the first sentence is left out.
  const others = [hotel && 'hotel', insurance && 'insurance'].filter(Boolean).join(' or ');
  return `${others && `${means} cannot be used to purchase ${others}. `}A maximum of ${most} can be applied to this booking.`;
};

export const pointsNote = (maxPoints: number, others: PaidOtherwise) => noteOf('TavroPoints', others, pointsText(maxPoints));
export const creditsNote = (maxCredits: number, others: PaidOtherwise) => noteOf('Flight Credits', others, inDollars(maxCredits));
