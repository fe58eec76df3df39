/*
 * Draws points as a half ring between the limits of a level and animates it when the values
 * change. The inputs give a percentage, which sets both the dashes of the ring and the duration of
 * the animation. An effect holds the percentage at 0 until loading is over and a short delay has
 * passed, and then releases it.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, linkedSignal, signal } from '@angular/core';
import { SharedLinks } from '../../core/config/shared-links';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { BrowserService } from '../../platform/browser/browser-service';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { TooltipInfoFilled } from '../../ui/icons/tooltip-info-filled';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { gaugeColors } from '../tier-colors';
import { inThousands, progressPercentage, ringDashes } from './earn-band';

/**
 * Shared by all gauges on the page and only ever counted up, so an id isn't used twice.
 */
let gauges = 0;

/** Shows the points earned towards the next level as a half ring that fills up. */
@Component({
  selector: 'shared-earn-tracker',
  imports: [DecimalPipe, Hyperlink, Skeleton, TooltipInfoFilled, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './earn-tracker.html',
})
export class EarnTracker {
  private readonly browser = inject(BrowserService);

  readonly isLoading = input<boolean>();
  readonly currentLevelMin = input<number>();
  readonly nextLevelMin = input<number>();
  readonly currentPoints = input<number>();
  /**
   * A level given as text, such as '3', becomes a number, because the comparison with a tier below
   * is strict.
   */
  readonly level = input(LoyaltyTier.Member, { transform: (tier: LoyaltyTier | string | undefined) => Number(tier) as LoyaltyTier });

  /**
   * Compares with undefined, because 0 is a valid value for the points and for the lower limit.
   */
  protected readonly loading = computed(
    () => this.isLoading() || [this.currentLevelMin(), this.nextLevelMin(), this.currentPoints()].some((value) => value === undefined),
  );
  protected readonly isTavryClub = computed(() => this.level() === LoyaltyTier.TavryClub);
  protected readonly colors = computed(() => gaugeColors(this.level()));
  protected readonly levelMinAbbreviation = computed(() => inThousands(this.currentLevelMin()));
  protected readonly nextLevelMinAbbreviation = computed(() => inThousands(this.nextLevelMin()));
  /**
   * Longer numbers get a smaller font to fit inside the ring: 999,999 has the largest size,
   * 1,000,000 the middle one and 10,000,000 the smallest.
   */
  protected readonly pointsSizeClass = computed(() => {
    const points = this.currentPoints() ?? 0;
    return points >= 10_000_000
      ? 'text-[min(1.9375rem,10vw)]'
      : points >= 1_000_000
        ? 'text-[min(2.1875rem,11vw)]'
        : 'text-[min(2.6875rem,14vw)]';
  });
  protected readonly pointsName = LOYALTY_REWARD_NAME;
  protected readonly terms = SharedLinks.TavryRewardsLink;
  /** Each gauge needs a gradient with an id of its own. */
  protected readonly gradientId = `progressGradient_${gauges++}`;

  /** The ring starts out empty, so that the member sees it fill up. */
  private readonly isInitialized = signal(false);
  private readonly percentage = computed(() =>
    this.isInitialized() ? progressPercentage(this.currentPoints(), this.currentLevelMin(), this.nextLevelMin()) : 0,
  );
  protected readonly strokeDasharray = computed(() => ringDashes(this.percentage()));
  /** In seconds. A greater change takes longer. */
  protected readonly animationDuration = linkedSignal<number, number>({
    source: this.percentage,
    // Going from 0 to 50 percent takes 0.5 + 0.5 = 1 second, and from 50 to 75 takes 0.75. Without
    // a previous value the change is measured from 0.
    computation: (percentage, previous) => 0.5 + Math.abs(percentage - (previous?.source ?? 0)) / 100,
  });

  constructor() {
    effect((onCleanup) => {
      // The effect depends only on the loading state, so it runs again when that changes but not
      // when the points do.
      if (this.loading()) return;
      this.isInitialized.set(false);
      // The delay gives the browser time to paint the empty ring. If the value were set at once,
      // there would be no change to animate.
      const start = setTimeout(() => this.isInitialized.set(true), 50);
      // Stops a pending start when loading begins again or the component is destroyed.
      onCleanup(() => clearTimeout(start));
    });
  }

  protected openTerms(event: Event) {
    // Keeps the link from navigating by itself, since the browser service opens the page.
    event.preventDefault();
    void this.browser.openPage(this.terms);
  }
}
