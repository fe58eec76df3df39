import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { Sky } from '../../../ui/sky/sky';
import { EditSearchService } from '../../results/edit-search-service';
import { ModifySearchContainer } from '../modify/modify-search-container';
import { searchInHeader } from '../modify/search-in-header';
import { FlexibleSearch } from './flexible-search';
import { FlexibleSearchService } from './flexible-search-service';

/** Where whoever is flexible picks the days by their prices, before the flights. */
@Component({
  selector: 'booking-mobile-flexible-search',
  imports: [FlexibleSearch, IonContent, ModifySearchContainer, NgTemplateOutlet, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flexible-search-page.html',
})
export class FlexibleSearchPage {
  protected readonly searchForm = inject(EditSearchService);
  /** Its address holds the search, which signing in must not lose. */
  protected readonly router = inject(Router);

  protected readonly title = 'Flexible Date Calendar';
  protected readonly base = MobileBookingRoutes.Base;
  protected readonly headerRedesignEnabled = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HeaderRedesign);
  protected readonly showModifySearch = searchInHeader();
  /** Two calendars stand side by side. */
  protected readonly isWide = inject(FlexibleSearchService).isRoundTrip;
}
