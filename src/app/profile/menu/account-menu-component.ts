/*
 * Prepares the account menu's two kinds of rows: pages inside the app and pages of the web site.
 * The page rows are fixed lists, and the dashboard's row also asks the benefits service whether
 * something is left to choose. The site rows are computed from the sign-in state and a feature
 * flag, and pressing one opens its address with campaign tags.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { FeatureFlag } from '../../core/model/feature-flag';
import { MobileProfileRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { SelectBenefitsIndicatorService } from '../../loyalty/select-benefits/select-benefits-indicator-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { RaisedMarks } from '../../ui/format/raised-marks';
import { Chevron } from '../../ui/icons/chevron';
import { MyRewards } from '../../ui/icons/my-rewards';
import { OpenInANewTab } from '../../ui/icons/open-in-a-new-tab';
import { UserIcon } from '../../ui/icons/user-icon';
import { TrackClick } from '../../ui/track-click/track-click';
import type { PageRow, SiteRow } from './menu-rows';
import { accountRows, buyPointsRow, memberRows, rewardsRows } from './menu-rows';

/**
 * Widened to a plain string, the type of the `path` it is compared with.
 */
const dashboard: string = MobileProfileRoutes.LoyaltyDashboard;

/** The first page of the account, with links to its other pages and to the rewards pages of the web site. */
@Component({
  selector: 'booking-mobile-account-menu, shared-profile-sidebar-nav',
  imports: [Chevron, MyRewards, OpenInANewTab, RaisedMarks, RouterLink, TrackClick, UserIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-1 gap-4' },
  templateUrl: './account-menu-component.html',
  styleUrl: './account-menu-component.css',
})
export class AccountMenuComponent {
  private readonly browser = inject(BrowserService);
  /**
   * Undefined until the store emits, which counts as signed out below.
   */
  private readonly isSignedIn = toSignal(inject(StoreService).authenticated$);
  private readonly sellsPoints = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BuyTavroPoints);

  private readonly benefits = inject(SelectBenefitsIndicatorService);

  /**
   * The template can only reach members of the class, so the imported lists are repeated as
   * fields.
   */
  protected readonly accountRows = accountRows;
  protected readonly memberRows = memberRows;
  /**
   * Both conditions must hold for the points row, which then comes first: three rows instead of
   * two.
   */
  protected readonly siteRows = computed(() => (this.isSignedIn() && this.sellsPoints() ? [buyPointsRow, ...rewardsRows] : rewardsRows));

  constructor() {
    // Requests the data behind `isActionRequired` as soon as the menu is built.
    this.benefits.ensureLoaded();
  }

  /** True if the traveller still has benefits to choose on the row's page. */
  protected isActionRequired({ path }: PageRow) {
    // Only the dashboard's row can be marked. For any other path the benefits aren't even asked.
    return path === dashboard && this.benefits.hasUnselectedBenefits();
  }

  protected open({ address, content }: SiteRow) {
    const utmTags = [
      { tag: 'utm_campaign', value: 'app_menu' },
      { tag: 'utm_content', value: content },
    ];
    // Nothing here waits for the page to open.
    void this.browser.openPage(address, { utmTags });
  }
}
