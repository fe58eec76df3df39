/*
 * Holds the texts that explain the benefits: a short description built from an offer's metadata,
 * and a fixed list of conditions for each code. The conditions are stored as runs instead of HTML,
 * so whoever displays them decides how bold and raised parts are rendered.
 */
import { ChoiceBenefitCode } from '../../../core/model/select-benefits';
import { benefitName } from '../benefit-names';
import type { OfferMetadata } from '../offer-metadata';

/** Part of a line: plain, bold, or raised like a trademark sign. */
type Run = string | { bold: string } | { raised: string };

const b = (bold: string) => ({ bold });
const mark = { raised: '®' };

/**
 * Each inner array is one line, and its runs are joined without separators, so the spaces must be
 * in the strings: "Buddy Discounts apply to " needs its trailing one. The Record type demands an
 * entry for each code. BuddyDiscountRules repeats some of these rules in its own template, so
 * wording changes concern both.
 */
export const moreInfo: Readonly<Record<ChoiceBenefitCode, readonly (readonly Run[])[]>> = {
  [ChoiceBenefitCode.BDDY]: [
    ['Buddy Discounts apply to ', b('one traveler per reservation.')],
    [
      'Discount will ',
      b('automatically apply at checkout to all your Tavro reservations'),
      ' that have you and at least one other traveler on them.',
    ],
    [b('You must be on the reservation and fly'), ' for this discount to be applied.'],
    ['You and the other traveler ', b('must fly before the expiration date.')],
    [
      b('Buddy Discounts cannot be stacked.'),
      ' For example, if you choose a Buddy Discount at a lower level then select it again at a higher level, you will override your previous selection.',
    ],
    [b('Applies to base fare'), ' (which excludes taxes and fees).'],
    [b('Cannot be used with No Flex Fares.')],
  ],
  [ChoiceBenefitCode.TQPT]: [
    ['TavroPoints ', b('for Tavro Easy'), mark, b(' Visa'), mark, b(' cardmembers never expire.')],
    ['TavroPoints for ', b('non-Tavro Easy Visa cardmembers expire 24-months from the issue date.')],
    ['View the ', b('TavroPoint Activity page for more information.')],
  ],
  [ChoiceBenefitCode.BNDL]: [
    ['Each Bundle Upgrade applies to ', b('one traveler, one-way.')],
    [b('Multiple Bundle Upgrades can be used on a reservation')],
    ['Bundle Upgrades ', b('can only be applied to Qira or Qirer'), ' (cannot be applied to No Flex).'],
    ['Reservations with Bundle Upgrades ', b('must be flown on before the expiration date.')],
  ],
};

/** What a benefit means for the member. Empty if the benefit contains nothing. */
export function benefitDetails(code: ChoiceBenefitCode, metadata: OfferMetadata) {
  const name = benefitName(code, metadata);
  // The name is empty when the amount, percentage or quantity is missing or 0. Stopping here
  // avoids texts such as "Get undefined% off".
  if (!name) return '';
  switch (code) {
    case ChoiceBenefitCode.BDDY:
      return `Get ${metadata.percentage}% off base fare for one additional traveler on all your Tavro reservations. This discount can be used for a different person each time you fly.`;
    case ChoiceBenefitCode.TQPT:
      // The name already includes the formatted amount, such as "5,000 TavroPoints".
      return `Get a one time reward of ${name}. These TavroPoints count toward your next level and can be redeemed for Reward Travel.`;
    case ChoiceBenefitCode.BNDL:
      return 'Each Bundle Upgrade unlocks more legroom and additional bags on an upcoming flight. Apply your Bundle Upgrades in My Trips.';
  }
}
