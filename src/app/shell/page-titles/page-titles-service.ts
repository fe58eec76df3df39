import { DOCUMENT, inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import type { PageTitle } from './page-titles';
import { internationalHubTitles } from './page-titles';

interface PageTitles {
  pageTitles: readonly PageTitle[];
}

/** Sets the title of each page, and tells the flag service and analytics where the traveller is and came from. */
@Injectable({ providedIn: 'root' })
export class PageTitlesService {
  private readonly router = inject(Router);
  private readonly flags = inject(FeatureFlagService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly prefix = inject(ROUTE_PREFIX);
  private readonly document = inject(DOCUMENT);

  /** Calls `afterTitle` once the new title is set. */
  trackPageChange(titles: PageTitles, afterTitle: () => void = () => undefined) {
    this.router.events.subscribe((event) => {
      if (event.type !== EventType.NavigationEnd) return;
      const address = this.document.location.href;
      this.flags.setRouteUrl(address);
      this.reportCampaign(address);
      this.setTitle(titles, event.urlAfterRedirects.split('?')[0]!);
      afterTitle();
    });
  }

  setTitle({ pageTitles }: PageTitles, path: string) {
    const page =
      pageTitles.find((each) => each.path === path) ?? internationalHubTitles.find((each) => `${this.prefix}${each.path}` === path);
    this.document.title = page ? `${page.title} | Tavro Airways` : 'Tavro Airways';
  }

  /** Reports the name in a travel agency's link as source, medium and campaign. */
  private reportCampaign(address: string) {
    const source = address.includes('ota') ? /utm_source=([^&]*)/.exec(address)?.[1] : undefined;
    if (source === undefined) return;
    this.analytics.pushTag({ event: 'campaign_details', utm_source: source, utm_medium: source, utm_campaign: source });
  }
}
