import { cardNames } from '../../core/booking/paid-with';
import { CardType } from '../../core/model/forms/card-types';

/** How a stored card is shown. */
interface CardFace {
  image: string;
  title: string;
}

const UNKNOWN = '/assets/icons/CreditCard.svg';

const IMAGES: Readonly<Record<CardType, string>> = {
  [CardType.Barclays]: '/assets/images/barclays_card.svg',
  [CardType.Visa]: '/assets/images/visa_card.svg',
  [CardType.MasterCard]: '/assets/images/master_card.svg',
  [CardType.Amex]: '/assets/images/amex_card.svg',
  [CardType.Discover]: '/assets/images/discover_card.svg',
  [CardType.UATP]: UNKNOWN,
  [CardType.Other]: UNKNOWN,
};

export const cardFaceOf = (type: string | null | undefined): CardFace => ({
  image: IMAGES[type as CardType] ?? UNKNOWN,
  title: cardNames(type).title,
});

/** How a kind of card is shown, and the codes that accept it: one of them is enough. */
export interface CardMark extends CardFace {
  type: CardType;
  acceptedBy: readonly CardType[];
}

/** The airline's own card is a Visa, and is accepted wherever Visa is. */
export const ACCEPTED_CARDS: readonly CardMark[] = [
  { ...cardFaceOf(CardType.Barclays), title: 'Barclays', type: CardType.Barclays, acceptedBy: [CardType.Barclays, CardType.Visa] },
  ...[CardType.Visa, CardType.MasterCard, CardType.Amex, CardType.Discover].map((type) => ({
    ...cardFaceOf(type),
    type,
    acceptedBy: [type],
  })),
];

/** Without a list, every card is accepted. */
export const acceptedMarks = (accepted: readonly string[] | null | undefined) =>
  ACCEPTED_CARDS.filter(({ acceptedBy }) => !accepted || acceptedBy.some((type) => accepted.includes(type)));
