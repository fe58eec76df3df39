import { addAmounts } from '../../../core/model/money/amounts';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import type { BagOption } from '../bag-slots';

interface CardText {
  /** The card's bags on the journey shown. */
  bags: readonly BagOption[];
  /** The same bags on the other journey, where one choice does for both. */
  otherBags: readonly BagOption[];
  /** Which way they fly: "Outbound", "Roundtrip" … */
  label: string;
  whenEmpty: string;
}

const isPaid = ({ selected, included }: BagOption) => selected && !included;

/** What a card says under its buttons: the heading and the price of what is chosen, or that nothing is. */
export function getCardText({ bags, otherBags, label, whenEmpty }: CardText): string[] {
  const chosen = bags.filter(isPaid);
  const alsoThere = otherBags.filter((other) => isPaid(other) && chosen.some(({ ssrCode }) => ssrCode === other.ssrCode));
  const price = addAmounts(...[...chosen, ...alsoThere].map(({ availability }) => availability.price));
  if (price) return [`Total added (${chosen.length}x ${label}):`, wholeDollars(price)];
  return bags.some(({ selected }) => selected) ? [] : [whenEmpty];
}
