import { CardType } from '../../core/model/forms/card-types';

/** How a kind of card is shown, and the codes that accept it: one of them is enough. */
export interface CardMark {
  type: CardType;
  acceptedBy: readonly CardType[];
  image: string;
  title: string;
}

/** The airline's own card is a Visa, and is accepted wherever Visa is. */
export const ACCEPTED_CARDS: readonly CardMark[] = [
  {
    type: CardType.Barclays,
    acceptedBy: [CardType.Barclays, CardType.Visa],
    image: '/assets/images/barclays_card.svg',
    title: 'Barclays',
  },
  { type: CardType.Visa, acceptedBy: [CardType.Visa], image: '/assets/images/visa_card.svg', title: 'Visa' },
  { type: CardType.MasterCard, acceptedBy: [CardType.MasterCard], image: '/assets/images/master_card.svg', title: 'Mastercard' },
  { type: CardType.Amex, acceptedBy: [CardType.Amex], image: '/assets/images/amex_card.svg', title: 'American Express' },
  { type: CardType.Discover, acceptedBy: [CardType.Discover], image: '/assets/images/discover_card.svg', title: 'Discover' },
];

/** Without a list, every card is accepted. */
export const acceptedMarks = (accepted: readonly string[] | null | undefined) =>
  ACCEPTED_CARDS.filter(({ acceptedBy }) => !accepted || acceptedBy.some((type) => accepted.includes(type)));

/** How a stored card is shown. */
interface CardFace {
  image: string;
  title: string;
}

const faces: Readonly<Partial<Record<string, CardFace>>> = {
  ...Object.fromEntries(ACCEPTED_CARDS.map(({ type, image, title }) => [type, { image, title }])),
  [CardType.Barclays]: { image: '/assets/images/barclays_card.svg', title: 'Tavro Easy® Visa' },
};

export const cardFaceOf = (type: string | null | undefined): CardFace =>
  faces[type ?? ''] ?? { image: '/assets/icons/CreditCard.svg', title: '' };
