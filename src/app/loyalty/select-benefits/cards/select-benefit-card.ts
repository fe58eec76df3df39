/*
 * Presents one benefit for a level and lets the member choose or remove it. The offer's metadata
 * feeds the title, the description and the comparison with the member's existing discount. The
 * card doesn't store the choice: it emits it, and the parent must pass the result back through the
 * selected input. When disabled, it explains which level's discount stands in the way instead of
 * describing the benefit.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { ChoiceBenefitCode } from '../../../core/model/select-benefits';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { CheckIcon } from '../../../ui/icons/check-icon';
import { ChevronV2 } from '../../../ui/icons/chevron-v2';
import { BuddyDiscountIconPlain } from '../../icons/buddy-discount-icon-plain';
import { TavroPointsIconPlain } from '../../icons/tavro-points-icon-plain';
import { VelmarSeatIcon } from '../../icons/velmar-seat-icon';
import { benefitName } from '../benefit-names';
import { offeredDiscount } from '../buddy-discounts';
import { offerMetadata } from '../offer-metadata';
import { SelectBenefitsService } from '../select-benefits-service';
import { findOffer } from '../selected-benefit-info';
import { benefitDetails, moreInfo } from './benefit-texts';
import { levelColors } from './level-theme';

/**
 * Replaces the level's colours on a disabled card, so it has to offer the same colour fields that
 * the icons read from levelColors.
 */
const disabledColors = { fill: '#E5E7EB', secondaryFill: '#6B7280', stroke: '#9CA3AF' };

/** One of the benefits that a member can choose for a level. */
@Component({
  selector: 'select-benefit-card',
  imports: [BuddyDiscountIconPlain, ButtonsPrimary, CheckIcon, ChevronV2, TavroPointsIconPlain, VelmarSeatIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col items-start gap-3 rounded-card p-4', '[class]': 'look()' },
  templateUrl: './select-benefit-card.html',
})
export class SelectBenefitCard {
  private readonly selectBenefits = inject(SelectBenefitsService);
  private readonly analytics = inject(AnalyticsService);

  readonly benefitType = input.required<ChoiceBenefitCode>();
  /** The level that the choice is for. */
  readonly tier = input.required<number>();
  readonly expiration = input('');
  readonly selected = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** The highest discount that the member has or has picked, in percent. */
  readonly existingBuddyDiscount = input(0);

  /** Emits undefined if the member removes the choice. */
  readonly cardSelected = output<ChoiceBenefitCode | undefined>();

  private readonly metadata = computed(() =>
    offerMetadata(findOffer(this.selectBenefits.benefitsPerLevel(), this.tier(), this.benefitType())),
  );
  protected readonly benefitTitle = computed(() => benefitName(this.benefitType(), this.metadata()));
  /**
   * The disabled text always speaks of a buddy discount, so a parent should disable the card only
   * for that reason and pass the matching existingBuddyDiscount.
   */
  protected readonly benefitDetails = computed(() => {
    if (!this.disabled()) return benefitDetails(this.benefitType(), this.metadata());
    return `You have already selected the Multi-use ${this.existingBuddyDiscount()}% Buddy Discount as your ${this.discountLevel()} benefit. Please choose a different benefit for this level.`;
  });
  /** A lower discount of the member's that this one would make useless. */
  protected readonly replacedDiscount = computed(() => {
    // Strictly lower: an existing 50% isn't replaced by another 50%. A missing percentage counts
    // as 0, so nothing is replaced.
    const isHigher = this.existingBuddyDiscount() < (this.metadata().percentage ?? 0);
    // 0 stands for "nothing to replace", which covers other benefits, equal or higher discounts,
    // and a member without a discount.
    return this.benefitType() === ChoiceBenefitCode.BDDY && isHigher ? this.existingBuddyDiscount() : 0;
  });
  protected readonly moreDetails = computed(() => moreInfo[this.benefitType()]);
  protected readonly showMore = signal(false);

  protected readonly codes = ChoiceBenefitCode;
  protected readonly colors = computed(() => (this.disabled() ? disabledColors : levelColors(this.tier())));
  protected readonly look = computed(() => {
    if (this.disabled()) return 'bg-gray-100';
    return this.selected() ? 'bg-white ring-3 ring-navy' : 'bg-white shadow-card';
  });

  protected toggle() {
    // Tracks the choice but not its removal. The selected input still holds the state from before
    // the press here.
    if (!this.selected()) this.analytics.sendClickEvent('select-benefit', this.benefitType());
    // If the parent ignores this event, selected stays the same and the next press emits the same
    // value again.
    this.cardSelected.emit(this.selected() ? undefined : this.benefitType());
  }

  /** The level that offers the member's current discount. */
  private discountLevel() {
    const offers = this.selectBenefits.benefitsPerLevel();
    const { levels } = this.selectBenefits.allLevels();
    // Level ids are one above the level that offeredDiscount expects. With an existing 100% and
    // ids 4 and 5, it looks up levels 3 and 4, finds 50 and 100, and returns id 5. If no level
    // matches, id 3 is used, which reads "Tavry 2".
    const levelId = levels.find((level) => offeredDiscount(offers, level.levelId - 1) === this.existingBuddyDiscount())?.levelId ?? 3;
    // Id 5 has a name of its own; the others show the level number, so id 4 becomes "Tavry 3".
    return levelId === 5 ? 'Tavry Club' : `Tavry ${levelId - 1}`;
  }
}
