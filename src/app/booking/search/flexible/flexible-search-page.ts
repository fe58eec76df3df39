import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { Sky } from '../../../ui/sky/sky';
import { FlexibleSearch } from './flexible-search';

/** Where whoever is flexible picks the days by their prices, before the flights. */
@Component({
  selector: 'booking-mobile-flexible-search',
  imports: [FlexibleSearch, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="flex min-h-full flex-col">
        <app-sky [heading]="headerRedesignEnabled() ? '' : title">
          <booking-mobile-top-navbar
            theme="transparent"
            showBackButton
            [headerTitle]="headerRedesignEnabled() ? title : ''"
            [defaultHref]="searchRoute"
            [redirectUri]="router.url"
          />
        </app-sky>
        <shared-flexible-search />
      </div>
    </ion-content>
  `,
})
export class FlexibleSearchPage {
  protected readonly title = 'Flexible Date Calendar';
  protected readonly headerRedesignEnabled = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HeaderRedesign);
  protected readonly searchRoute = MobileBookingRoutes.Base;
  /** Its address holds the search, which signing in must not lose. */
  protected readonly router = inject(Router);
}
