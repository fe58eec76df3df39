import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { filter, map, switchMap, timer } from 'rxjs';
import type { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import type { Cobrand5050 } from '../../core/cms/cms-content';
import { LoyaltyMyBenefits } from '../my-benefits/loyalty-my-benefits';
import { MyProgress } from '../progress/my-progress';
import { SelectBenefitsReminderService } from '../select-benefits/select-benefits-reminder-service';
import { CobrandFiftyFifty } from './cobrand-fifty-fifty';
import { SelectBenefitsCta } from './select-benefits-cta';
import { openWebLink } from './web-link';

/** After this time, the page has reached its full height. */
const SETTLED_MILLIS = 600;

/** An overview of a member's progress and benefits in Tavry Rewards. */
@Component({
  selector: 'booking-mobile-loyalty-dashboard',
  imports: [CobrandFiftyFifty, LoyaltyMyBenefits, MyProgress, SelectBenefitsCta],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-4' },
  template: `
    <shared-select-benefits-cta isMobileApp />
    <shared-my-progress />
    <shared-loyalty-my-benefits id="rewards-my-benefits-main" isMobileApp />
    <cobrand-fifty-fifty [clickCallback]="clickFiftyFiftyCTA" />
  `,
})
export class LoyaltyDashboardComponent {
  constructor() {
    inject(SelectBenefitsReminderService).showIfEligible(true);
    inject(ActivatedRoute)
      .queryParamMap.pipe(
        map((parameters) => parameters.get('scrollTo')),
        filter(Boolean),
        switchMap((id) => timer(SETTLED_MILLIS).pipe(map(() => id))),
        takeUntilDestroyed(),
      )
      .subscribe((id) => document.getElementById(id)?.scrollIntoView({ behavior: 'smooth', block: 'start' }));
  }

  protected clickFiftyFiftyCTA(this: void, { buttonLink }: Cobrand5050, analytics: GoogleAnalyticsSendService) {
    analytics.sendClickEvent('Apply Now', 'barclay card ad');
    openWebLink(buttonLink);
  }
}
