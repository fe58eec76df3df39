import { booleanAttribute, computed, Directive, inject, input, output } from '@angular/core';
import { LOYALTY_REWARD_NAME } from '../../../../core/config/shared-texts';
import { FeatureFlag } from '../../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../../platform/flags/feature-flag-service';

/** The base of the offers for a better bundle. They only report the traveller's answer. */
@Directive()
export abstract class UpgradeOffer {
  private readonly displayBundleAsPoints = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BundlePoints);

  /** For one guest, in whole dollars or points. */
  readonly upgradePrice = input(0);
  readonly isPointsLoyalty = input(false, { transform: booleanAttribute });
  readonly perGuest = input(false, { transform: booleanAttribute });
  readonly shouldShowOnewayPricing = input(false, { transform: booleanAttribute });
  readonly shouldShowOnewayPricingAverage = input(false, { transform: booleanAttribute });
  /** Whether the aircraft has different cabins from those in the picture. */
  readonly hasNonVelmarFrame = input(false, { transform: booleanAttribute });

  readonly acceptClicked = output();
  readonly upgradeClicked = output();

  protected readonly isPricedInPoints = computed(() => this.isPointsLoyalty() && this.displayBundleAsPoints());
  protected readonly isAverage = computed(() => this.shouldShowOnewayPricing() && this.shouldShowOnewayPricingAverage());
  /** The text after the price. */
  protected readonly upgradeVerbage = computed(() => {
    const eachWay = this.shouldShowOnewayPricing() && (this.isAverage() ? 'Each Way*' : 'Each Way');
    return [this.isPricedInPoints() && LOYALTY_REWARD_NAME, eachWay, this.perGuest() && 'per guest'].filter(Boolean).join(' ');
  });
}
