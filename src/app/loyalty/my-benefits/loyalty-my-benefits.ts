/*
 * Shows a member's benefits as cards that open and close, with a loading and a failure state
 * around them. Values flow from the subjects of the stores into signals, and the level, colours
 * and cards are computed from those, so a new value in a store updates the page by itself. The
 * constructor starts loading the benefits, and a retry also reads the level again.
 */
import { DatePipe, NgComponentOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { StoreService } from '../../core/state/store-service';
import { Collapse } from '../../ui/collapse/collapse';
import { Chevron } from '../../ui/icons/chevron';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { SelectBenefitsService } from '../select-benefits/select-benefits-service';
import { iconColors, tierThemeColors } from '../tier-colors';
import { benefitCards, includedUpgrades } from './benefit-cards';

/** The benefits of the member's level, and those that the member has chosen. */
@Component({
  selector: 'shared-loyalty-my-benefits',
  imports: [Chevron, Collapse, DatePipe, LoadFailure, NgComponentOutlet, ProfileCard, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './loyalty-my-benefits.html',
  styleUrl: './loyalty-my-benefits.css',
})
export class LoyaltyMyBenefits {
  private readonly loyalty = inject(LoyaltyService);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private readonly selectBenefits = inject(SelectBenefitsService);
  private readonly destroyRef = inject(DestroyRef);

  /** Set by the dashboard, but it makes no difference to the benefits. */
  readonly isMobileApp = input(false, { transform: booleanAttribute });

  /**
   * With requireSync the subject must emit as soon as it is subscribed to, otherwise toSignal
   * throws. In return the signal has a value from the start.
   */
  private readonly tier = toSignal(this.loyaltyStore.loyaltyTierSubject, { requireSync: true });
  private readonly offers = toSignal(this.loyaltyStore.benefitsPerLevelSubject, { requireSync: true });
  private readonly chosen = toSignal(this.loyaltyStore.selectedChoiceBenefitInfoSubject, { requireSync: true });

  protected readonly level = computed(() => this.tier()?.level ?? LoyaltyTier.Member);
  /** The end date of a level above the lowest, if it is known. */
  protected readonly endDate = computed(() => (this.level() > LoyaltyTier.Member && this.tier()?.levelEndDate) || null);
  private readonly knowledge = toSignal(inject(StoreService).accountKnowledgeSubject, { requireSync: true });
  protected readonly state = computed(() => {
    // A level that could not be read looks like the lowest one.
    const { level } = this.knowledge();
    // Checked first, so benefits that can be shown stay on screen even while something is read
    // again.
    if (level === 'known' && this.offers()) return 'ready';
    // A failure counts only once the benefits have finished loading, so the message doesn't flash
    // up too early.
    const hasFailed = this.selectBenefits.dataLoaded() && (level === 'failed' || !this.offers());
    return hasFailed && !this.isReadingAgain() ? 'failed' : 'loading';
  });
  /**
   * The computed state above reads this field, which works because a computed runs only when it is
   * first read, after all fields are set.
   */
  private readonly isReadingAgain = signal(false);

  protected readonly theme = computed(() => tierThemeColors(this.level()));
  protected readonly iconInputs = computed(() => ({ color: iconColors(this.theme()) }));
  /**
   * Missing offers count as no upgrades and missing choices as none, so the list can be built at
   * any time.
   */
  protected readonly cards = computed(() =>
    benefitCards(this.level(), includedUpgrades(this.level(), this.offers() ?? new Map()), this.chosen() ?? []),
  );
  private readonly openBenefitsCards = signal<ReadonlySet<string>>(new Set());

  constructor() {
    this.selectBenefits.loadSelectBenefitData();
  }

  protected again() {
    // Set before the requests start, so the failure message gives way to the loading state at
    // once.
    this.isReadingAgain.set(true);
    this.selectBenefits.loadSelectBenefitData();
    this.loyalty
      .getLoyaltyTier()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.isReadingAgain.set(false));
  }

  protected isBenefitCardOpen(key: string) {
    return this.openBenefitsCards().has(key);
  }

  protected toggleCollapse(key: string) {
    // Builds a new set, because a signal given the same object again wouldn't notify its readers.
    this.openBenefitsCards.update((keys) => new Set(keys.has(key) ? [...keys].filter((each) => each !== key) : [...keys, key]));
  }
}
