import { addAmounts } from '../../../core/model/money/amounts';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import type { BagOption } from '../bag-slots';

interface CardText {
  /** The card's bags on the displayed journey. */
  bags: readonly BagOption[];
  /** The same bags on the other journey, if one choice applies to both. */
  otherBags: readonly BagOption[];
  /** The trip the price is for: "Outbound", "Roundtrip" … */
  label: string;
  whenEmpty: string;
}

const isPaid = ({ selected, included }: BagOption) => selected && !included;

/** The text under a card's buttons: a heading and the price of the chosen bags, or `whenEmpty`. */
export function getCardText({ bags, otherBags, label, whenEmpty }: CardText): string[] {
  const chosen = bags.filter(isPaid);
  const alsoThere = otherBags.filter((other) => isPaid(other) && chosen.some(({ ssrCode }) => ssrCode === other.ssrCode));
  const price = addAmounts(...[...chosen, ...alsoThere].map(({ availability }) => availability.price));
  if (price) return [`Total added (${chosen.length}x ${label}):`, wholeDollars(price)];
  return bags.some(({ selected }) => selected) ? [] : [whenEmpty];
}
