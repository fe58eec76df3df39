import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, filter, finalize, map, merge, of, switchMap, tap } from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { firstNameOf } from '../../core/model/first-name';
import { StoreService } from '../../core/state/store-service';
import { LoyaltyBenefitsService } from '../../loyalty/loyalty-benefits-service';
import { ClipboardService } from '../../platform/device/clipboard-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationType } from '../../platform/notifications/notification-service';
import { Copy } from '../../ui/icons/copy';
import { TooltipInfoFilled } from '../../ui/icons/tooltip-info-filled';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Tooltip } from '../../ui/tooltip/tooltip';
import { TrackClick } from '../../ui/track-click/track-click';
import { headerLookOf } from './header-look';
import { scrolledPast } from './scrolled-past';

/** Shows the member's name, level, points and upgrades above the account's menu, and only level and points above its other pages. */
@Component({
  selector: 'shared-profile-loyalty-header',
  imports: [Copy, DecimalPipe, Skeleton, Tooltip, TooltipInfoFilled, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.in-line]': 'isLine()' },
  templateUrl: './profile-loyalty-header.html',
  styleUrl: './profile-loyalty-header.css',
})
export class ProfileLoyaltyHeader {
  private readonly store = inject(StoreService);
  private readonly loyalty = inject(LoyaltyService);
  private readonly benefits = inject(LoyaltyBenefitsService);
  private readonly clipboard = inject(ClipboardService);

  /** Counts the visits to the page around it. The outlet keeps that page alive, so the header reloads its data when this changes. */
  readonly visit = input(0);
  readonly isLine = input(false);

  private readonly user = toSignal(this.store.userNullable$);
  protected readonly name = computed(() => {
    const profile = this.user()?.profile;
    return `${firstNameOf(profile)} ${profile?.lastName ?? ''}`;
  });
  protected readonly customerProgramNumber = computed(() => this.user()?.customerProgramNumber ?? '');

  // Includes the empty value, so that the next member to sign in doesn't see the level of the one before.
  private readonly tier = toSignal(this.store.loyaltyTierSubject);
  protected readonly loyaltyTierLoading = computed(() => !this.tier());
  private readonly knowledge = toSignal(this.store.accountKnowledgeSubject, { requireSync: true });
  /** A level that could not be read looks like the lowest one in the store. */
  protected readonly knowsLevel = computed(() => this.knowledge().level !== 'failed');
  protected readonly look = computed(() => headerLookOf(this.tier()?.level));
  protected readonly ground = computed(() => `linear-gradient(90deg, ${this.look().colors[0]} 55%, ${this.look().colors[1]})`);

  protected readonly balance = toSignal(this.store.loyaltyPoints$, { requireSync: true });
  private readonly isReadingPoints = signal(false);
  protected readonly knowsPoints = computed(() => this.balance() >= 0);
  protected readonly isLoadingPoints = computed(() => !this.knowsPoints() && this.isReadingPoints());
  protected readonly pointsName = LOYALTY_REWARD_NAME;

  protected readonly aboutUpgrades =
    'Each Bundle Upgrade unlocks more legroom and additional bags on an upcoming flight. You can apply Bundle Upgrades in My Trips.';
  protected readonly bundleUpgradeLoading = signal(true);
  /** Null if the upgrades can't be read. */
  protected readonly bundleUpgradeCount = signal<number | null>(null);

  private readonly platform = inject(PlatformService);
  /** On an iPhone the page's bar is translucent, so this hides the name once it has scrolled under the bar. */
  protected readonly hideTextContent =
    this.platform.isIos() && this.platform.isMobile()
      ? scrolledPast(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement)
      : signal(false).asReadonly();

  constructor() {
    toObservable(this.visit)
      .pipe(
        // The page may be built shortly before the first visit.
        filter((visit) => visit > 0),
        switchMap(() => merge(this.readPoints(), this.countUpgrades(), this.loyalty.getLoyaltyTier())),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  protected copyNumber() {
    this.clipboard.copy(this.customerProgramNumber(), 'You copied your Tavry Rewards Account Number.', NotificationType.Success);
  }

  private readPoints() {
    this.isReadingPoints.set(true);
    return this.loyalty.getRedeemablePoints().pipe(finalize(() => this.isReadingPoints.set(false)));
  }

  private countUpgrades() {
    return this.benefits.getBundleUpgrades().pipe(
      map(({ bundleUpgrades }) => bundleUpgrades?.length ?? 0),
      catchError(() => of(null)),
      tap((count) => this.bundleUpgradeCount.set(count)),
      finalize(() => this.bundleUpgradeLoading.set(false)),
    );
  }
}
