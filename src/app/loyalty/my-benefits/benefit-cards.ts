/*
 * Turns a member's level, the number of included bundle upgrades and the chosen benefits into the
 * list of cards to show. The caller works out the number of upgrades first and passes it in with
 * the level. Chosen benefits are reduced to the ones worth showing, turned into cards, and then
 * joined with either the fixed cards of the lowest level or the cards built for a higher one.
 * Nothing here keeps state, so the same input gives the same cards.
 */
import { formatNumber } from '@angular/common';
import type { Type } from '@angular/core';
import { SharedLinks } from '../../core/config/shared-links';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import type { LevelBenefits, SelectedChoiceBenefitInfo } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import { helpArticles } from '../help-articles';
import { BoostIcon } from '../icons/boost-icon';
import { BuddyDiscountIcon } from '../icons/buddy-discount-icon';
import { BundleUpgradeIcon } from '../icons/bundle-upgrade-icon';
import { EarnTavropointsIcon } from '../icons/earn-tavropoints-icon';
import { FamilySeatingIcon } from '../icons/family-seating-icon';
import { FreeWifiIcon } from '../icons/free-wifi-icon';
import { LoyaltyPriorityBoardingIcon } from '../icons/loyalty-priority-boarding-icon';
import { NoFeesIcon } from '../icons/no-fees-icon';
import { SupportIcon } from '../icons/support-icon';
import { TavropointsIcon } from '../icons/tavropoints-icon';
import { LoyaltyTierPipe } from '../loyalty-tier-pipe';

/** A benefit shown as a card. Cards with the same key open and close together. */
export interface BenefitCard {
  /**
   * Fixed for a kind of card, not for a single entry: two chosen point benefits would both get
   * 'selectBenefitTavropoints'. The page remembers open cards by this key.
   */
  key: string;
  /**
   * A component class, not an instance, so whoever shows the card has to create the icon.
   */
  icon: Type<unknown>;
  title: string;
  text: string;
  link: string;
  /** What screen readers call the explanation. */
  label?: string;
  /** Whether the member has chosen this benefit. */
  isChosen?: boolean;
}

/**
 * Only the host name goes into the card text, without scheme or path. This runs when the module
 * loads, and the URL constructor throws if the link isn't absolute.
 */
const site = new URL(SharedLinks.BaseFlytavroLink).hostname;

/**
 * Used only for a level that isn't above the lowest. The order here is the order in the list.
 */
const memberCards: readonly BenefitCard[] = [
  {
    key: 'noFees',
    icon: NoFeesIcon,
    title: 'No Change or Cancel Fees',
    text: 'Change or cancel your flight at least 1 hour before departure for no additional fee.',
    link: helpArticles.noFees,
    label: 'No Change or Cancel Fees',
  },
  {
    key: 'freeFamilySeating',
    icon: FamilySeatingIcon,
    title: 'Free Family Seating',
    text: 'Adults traveling with children between the ages of 2 to 12 can select seats in the Family Seating section at no additional charge.',
    link: helpArticles.familySeating,
    label: 'Free Family Seating',
  },
  {
    key: 'earnTavropoints',
    icon: EarnTavropointsIcon,
    title: 'Earn TavroPoints',
    text: `You earn TavroPoints for all eligible Tavro purchases on ${site} and the Tavro app. TavroPoints will be automatically deposited into your Tavry Rewards account when you fly.`,
    link: helpArticles.earnPoints,
    label: 'Earn TavroPoints',
  },
];

/**
 * Partial, so a lookup can give undefined and the compiler makes the caller handle a level without
 * an entry.
 */
const boosts: Readonly<Partial<Record<number, string>>> = {
  [LoyaltyTier.Tavry1]: '25%',
  [LoyaltyTier.Tavry2]: '50%',
  [LoyaltyTier.Tavry3]: '75%',
  [LoyaltyTier.TavryClub]: '100%',
};

/**
 * Shared by the card for included upgrades and the one for chosen upgrades, so both give the same
 * instructions.
 */
const ABOUT_UPGRADES =
  'Each of your Bundle Upgrades unlocks more legroom and additional bags on an upcoming flight. Apply your Bundle Upgrades in My Trips.';

/**
 * Only a count of exactly 1 is singular: 0 gives '0 Bundle Upgrades'.
 */
const upgradesTitle = (count: number) => `${count} ${count === 1 ? 'Bundle Upgrade' : 'Bundle Upgrades'}`;

/** The number of bundle upgrades included in this level and all levels below. */
export function includedUpgrades(tier: number, offers: ReadonlyMap<number, LevelBenefits>) {
  // Level ids run one ahead of the tier numbers, hence the + 1. With quantities 0, 1, 1, 3 and 5
  // for the ids 1 to 5, tier 1 takes the ids 1 and 2 and gets 1, while tier 4 takes all five and
  // gets 10. Benefits that aren't a list and entries without a quantity add nothing, and an empty
  // map gives 0.
  return [...offers.values()]
    .filter(({ levelId }) => levelId <= tier + 1)
    .flatMap(({ benefits }) => (Array.isArray(benefits) ? (benefits as { code?: string; quantity?: number }[]) : []))
    .filter(({ code }) => code === 'BNDL')
    .reduce((sum, { quantity = 0 }) => sum + quantity, 0);
}

function levelCards(tier: LoyaltyTier, upgrades: number): BenefitCard[] {
  const boost = boosts[tier] ?? '0%';
  // Relies on the tiers being numbers that rise with the level, as do the other comparisons with a
  // tier.
  const boardsFirst = tier >= LoyaltyTier.Tavry3;
  const cards: BenefitCard[] = [
    {
      key: 'tavropointsBoost',
      icon: BoostIcon,
      title: `${boost} TavroPoints Boost`,
      text: `You earn ${boost} more TavroPoints on all eligible Tavro purchases.`,
      link: helpArticles.pointsBoost,
    },
    {
      key: 'complimentaryWifi',
      icon: FreeWifiIcon,
      title: 'Complimentary WiFi',
      text: 'You and your travel companions enjoy full internet access on all WiFi equipped Tavro aircraft.',
      link: helpArticles.wifi,
      label: 'Complimentary Wifi',
    },
    {
      key: 'priorityBoarding',
      icon: LoyaltyPriorityBoardingIcon,
      title: `${boardsFirst ? 'TavroBy' : 'Zone 1'} Priority Boarding`,
      text: boardsFirst
        ? 'You and your travel companions are invited to board before Zone 1 in our TavroBy Boarding group.'
        : 'You and your travel companions get Zone 1 Boarding on each Tavro flight.',
      link: helpArticles.priorityBoarding,
      label: 'Priority Boarding',
    },
    {
      key: 'bundleUpgrades',
      icon: BundleUpgradeIcon,
      title: upgradesTitle(upgrades),
      text: ABOUT_UPGRADES,
      link: helpArticles.bundleUpgrades,
      label: 'Bundle Upgrades',
    },
  ];
  // Added from the second Tavry level upwards, and last, so the other cards keep their places.
  if (tier >= LoyaltyTier.Tavry2) {
    cards.push({
      key: 'priorityGuestSupport',
      icon: SupportIcon,
      title: 'Priority Guest Support',
      text: 'You get even faster additional assistance from one of our Guest Support Agents.',
      link: helpArticles.guestSupport,
      label: 'Priority Guest Support',
    });
  }
  return cards;
}

/**
 * Returns a list instead of a card or null, so that flatMap can drop a benefit that has no card.
 */
function chosenCard({ benefitName, tier, metadata }: SelectedChoiceBenefitInfo): BenefitCard[] {
  // The tier comes from the choice itself, not from the member's present level, so the text names
  // the level the benefit was chosen for.
  const levelName = new LoyaltyTierPipe().transform(tier);
  switch (benefitName) {
    case ChoiceBenefitCode.BNDL: {
      const { quantity } = metadata;
      // A quantity of 1 reads 'an additional Bundle Upgrade', and 2 reads '2 additional Bundle
      // Upgrades'.
      const selected = quantity === 1 ? 'an additional Bundle Upgrade' : `${quantity} additional Bundle Upgrades`;
      return [
        {
          key: 'selectBenefitBundleUpgrades',
          icon: BundleUpgradeIcon,
          title: upgradesTitle(quantity),
          text: `You selected ${selected} as your Tavry Select Benefit for ${levelName}. ${ABOUT_UPGRADES}`,
          link: helpArticles.bundleUpgrades,
          label: 'Bundle Upgrades',
          isChosen: true,
        },
      ];
    }
    case ChoiceBenefitCode.TQPT: {
      // Adds the thousands separators, so 5000 becomes '5,000' in both the title and the text.
      const amount = formatNumber(metadata.amount, 'en-US');
      return [
        {
          key: 'selectBenefitTavropoints',
          icon: TavropointsIcon,
          title: `${amount} TavroPoints`,
          text: `You selected ${amount} TavroPoints as your Tavry Select Benefit for ${levelName}. View the TavroPoint Activity page for more information.`,
          link: helpArticles.selectBenefits,
          label: 'TavroPoints',
          isChosen: true,
        },
      ];
    }
    case ChoiceBenefitCode.BDDY: {
      const { percentage } = metadata;
      return [
        {
          key: 'selectBenefitBuddyDiscount',
          icon: BuddyDiscountIcon,
          title: `${percentage}% Buddy Discount`,
          text: `You selected the Multi-use ${percentage}% Buddy Discount as your Tavry Select Benefit for ${levelName}. This multi-use discount will be automatically applied to the base fare of one additional traveler on your reservation at checkout.`,
          link: helpArticles.selectBenefits,
          label: 'Buddy Discount',
          isChosen: true,
        },
      ];
    }
    // An unknown kind of benefit gets no card and doesn't stop the others from showing.
    default:
      return [];
  }
}

/** Discounts for fellow travellers don't add up, so only the highest one is shown. */
function withoutSmallerDiscounts(chosen: readonly SelectedChoiceBenefitInfo[]) {
  const isDiscount = ({ benefitName }: SelectedChoiceBenefitInfo) => benefitName === ChoiceBenefitCode.BDDY;
  // Without any discount this is Math.max of nothing, which is -Infinity. That does no harm,
  // because the filter below compares discounts only.
  const highest = Math.max(...chosen.filter(isDiscount).map(({ metadata }) => metadata.percentage));
  // Other benefits pass untouched and in their order. Of discounts of 25 and 50 percent, only the
  // one of 50 stays.
  return chosen.filter((benefit) => !isDiscount(benefit) || benefit.metadata.percentage >= highest);
}

/** All benefits that a member has: the ones for every member or those of the level, and the chosen ones. */
export function benefitCards(tier: LoyaltyTier, upgrades: number, chosen: readonly SelectedChoiceBenefitInfo[]): BenefitCard[] {
  // The discounts must be compared before the cards are made, because a card holds its percentage
  // only as text.
  const chosenCards = withoutSmallerDiscounts(chosen).flatMap(chosenCard);
  // Above the lowest level the chosen cards lead, otherwise they follow the fixed ones. The number
  // of upgrades matters only above the lowest level.
  return tier > LoyaltyTier.Member ? [...chosenCards, ...levelCards(tier, upgrades)] : [...memberCards, ...chosenCards];
}
