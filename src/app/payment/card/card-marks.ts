import { CardType } from '../../core/model/forms/card-types';

/** How a stored card is shown. */
interface CardFace {
  image: string;
  title: string;
}

const UNKNOWN: CardFace = { image: '/assets/icons/CreditCard.svg', title: '' };

const FACES: Readonly<Record<CardType, CardFace>> = {
  [CardType.Barclays]: { image: '/assets/images/barclays_card.svg', title: 'Tavro Easy® Visa' },
  [CardType.Visa]: { image: '/assets/images/visa_card.svg', title: 'Visa' },
  [CardType.MasterCard]: { image: '/assets/images/master_card.svg', title: 'Mastercard' },
  [CardType.Amex]: { image: '/assets/images/amex_card.svg', title: 'American Express' },
  [CardType.Discover]: { image: '/assets/images/discover_card.svg', title: 'Discover' },
  [CardType.UATP]: UNKNOWN,
  [CardType.Other]: UNKNOWN,
};

export const cardFaceOf = (type: string | null | undefined): CardFace => FACES[type as CardType] ?? UNKNOWN;

/** How a kind of card is shown, and the codes that accept it: one of them is enough. */
export interface CardMark extends CardFace {
  type: CardType;
  acceptedBy: readonly CardType[];
}

/** The airline's own card is a Visa, and is accepted wherever Visa is. */
export const ACCEPTED_CARDS: readonly CardMark[] = [
  { ...FACES[CardType.Barclays], title: 'Barclays', type: CardType.Barclays, acceptedBy: [CardType.Barclays, CardType.Visa] },
  ...[CardType.Visa, CardType.MasterCard, CardType.Amex, CardType.Discover].map((type) => ({ ...FACES[type], type, acceptedBy: [type] })),
];

/** Without a list, every card is accepted. */
export const acceptedMarks = (accepted: readonly string[] | null | undefined) =>
  ACCEPTED_CARDS.filter(({ acceptedBy }) => !accepted || acceptedBy.some((type) => accepted.includes(type)));
