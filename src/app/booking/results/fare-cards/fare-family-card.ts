/*
 * Works out what one fare card displays: colour, picture, badge, price, notes and seats left. The
 * values are computed from the inputs, so they follow any change to the fare or the search.
 * `disabled` is the main switch: a fare that can't seat everybody loses its badge, price note and
 * seat note. The card doesn't store whether it is chosen; `selected` comes from the parent, and
 * `chosen` tells the parent about a press.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, numberAttribute, output } from '@angular/core';
import { BundleCodePipe } from '../../../core/model/booking/bundle-code-pipe';
import type { SoldBundle } from '../../../core/model/booking/bundles';
import { BundleCode, BUNDLES, soldBundleOf } from '../../../core/model/booking/bundles';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import { FARE_COLORS } from '../../../ui/icons/fare-colors';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import type { AvailableFare } from '../fares/available-fares';
import { canSeatEverybody, selectedFareOf } from '../fares/available-fares';
import { pricePerGuest } from '../fares/prices';
import { bundleTheme } from './bundle-color-pipe';
import { ProductAttribute } from './product-attribute';
import { StrikethroughPointsPrice } from './strikethrough-points-price';

const { NO, QIRA, QIRER, QIREST } = BundleCode;

/**
 * `picture` is a file name without folder or extension. An empty badge means that the bundle has
 * none in that wording.
 */
interface CardLook {
  picture: string;
  badge: string;
  badgeOnTrial: string;
}

const LOOKS: Readonly<Record<SoldBundle, CardLook>> = {
  [NO]: { picture: 'economy', badge: '', badgeOnTrial: '' },
  [QIRA]: { picture: 'economy', badge: '', badgeOnTrial: 'Full flex, Carry-on' },
  [QIRER]: { picture: 'premium-economy', badge: 'Best Value', badgeOnTrial: 'Full flex, XL seat' },
  [QIREST]: { picture: 'business-class', badge: 'Best Experience', badgeOnTrial: 'Full flex, Velmar' },
};

/** One bundle with its price and benefits. It fills two rows of its list, so that the benefits of neighbouring cards begin level. */
@Component({
  selector: 'shared-fare-family-card',
  imports: [BundleCodePipe, ProductAttribute, Skeleton, StrikethroughPointsPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'row-span-2 grid grid-cols-1 grid-rows-subgrid gap-y-0', '[style.--tier]': 'color()' },
  templateUrl: './fare-family-card.html',
})
export class FareFamilyCard {
  readonly availableFare = input.required<AvailableFare>();
  readonly selected = input(false, { transform: booleanAttribute });
  /** The name of the radio group that the cards share. */
  readonly group = input.required<string>();
  /** Whether the prices are differences from the booked flight. */
  readonly isAdjustingJourney = input(false, { transform: booleanAttribute });
  /** Whether to label the price "per guest". A single traveller doesn't need that. */
  readonly isForOne = input(false, { transform: booleanAttribute });
  readonly hasNonVelmarFrame = input(false, { transform: booleanAttribute });
  readonly hasWifi = input(false, { transform: booleanAttribute });
  readonly loyaltyType = input(LoyaltyFilter.MonetaryOnly);
  readonly displayBundlesAsPoints = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false, { transform: booleanAttribute });
  /** The wording being tested; 0 for none. */
  readonly variant = input(0, { transform: numberAttribute });

  readonly chosen = output();

  /**
   * Unique on the page as long as the group name is, since a list has one card per bundle:
   * `fare-families-0-EZU`, for example.
   */
  protected readonly id = computed(() => `${this.group()}-${this.availableFare().bundleCode}`);
  /**
   * Also true for a card made by `unavailableFare`: it isn't marked as sold out, but its fare key
   * is empty.
   */
  protected readonly disabled = computed(() => !canSeatEverybody(this.availableFare()));
  protected readonly inPoints = computed(() => this.loyaltyType() === LoyaltyFilter.PointsOnly);
  protected readonly color = computed(() => FARE_COLORS[this.disabled() ? 'no-flex' : bundleTheme(this.availableFare().bundleCode)]);
  /**
   * A code that isn't a sold bundle gets the look of Qirest, so the badge and picture can rely on
   * having one.
   */
  private readonly look = computed(() => LOOKS[soldBundleOf(this.availableFare().bundleCode) ?? QIREST]);
  protected readonly badge = computed(() => {
    if (this.isAdjustingJourney() || this.disabled()) return '';
    // Variants 1 and 2 both use the trial badge, although `benefitsOf` changes its rows for 2
    // alone. With variant 1, Qirer therefore combines "Full flex, XL seat" with the usual
    // benefits.
    return this.look()[[1, 2].includes(this.variant()) ? 'badgeOnTrial' : 'badge'];
  });
  protected readonly picture = computed(() => {
    if (this.isAdjustingJourney() || this.hasNonVelmarFrame()) return '';
    return `/assets/images/${this.look().picture}.svg`;
  });

  /** What the price means, if that isn't obvious. */
  protected readonly priceNote = computed(() => {
    // The order decides: a card that can't be chosen has no price to explain, and a difference
    // takes precedence over "per guest".
    if (this.disabled()) return '';
    if (this.isAdjustingJourney()) return 'Difference Per Guest';
    return this.isForOne() && !this.isLoading() ? 'per guest' : '';
  });
  /**
   * With 12,000 points for the fare and 35 dollars for the bundle, this shows 12,000, or 15,500 if
   * bundles are paid in points.
   */
  protected readonly points = computed(() =>
    wholePoints(pricePerGuest(selectedFareOf(this.availableFare()), this.displayBundlesAsPoints()).points),
  );
  protected readonly dollars = computed(() => {
    // When the bundle is paid in points, `points` already includes it. Using `displayAmount` then
    // would count it twice, so only the fare's own dollars are shown: 95 rather than 130 for a
    // bundle of 35.
    const { farePrice, displayAmount, isDifference } = this.availableFare();
    // Next to points, dollars are always shown with a plus.
    return wholeDollars(this.displayBundlesAsPoints() ? farePrice : displayAmount, isDifference || this.inPoints());
  });

  /** Only these bundles have their own limited seats. */
  protected readonly seatsLeft = computed(() => {
    const { lessThanNine, bundleCode, finalAvailableCount: count } = this.availableFare();
    // An unknown code is treated like the bare fare here, so it gets no note.
    if (!lessThanNine || this.disabled() || !BUNDLES[soldBundleOf(bundleCode) ?? NO].seat) return '';
    // The singular is for a count of 1; fares with 0 seats are sold out and have returned above.
    return `${count} ${count > 1 ? 'seats' : 'seat'} left at this price`;
  });
}
