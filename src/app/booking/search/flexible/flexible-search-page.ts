/*
 * Hosts the fare calendar as a page and keeps its fares fresh. On entering and on coming back, it
 * asks FlexibleSearchService to renew them; that service decides by their age whether anything is
 * requested.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { merge } from 'rxjs';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { pageVisits } from '../../../ui/page/page-visits';
import { Sky } from '../../../ui/sky/sky';
import { EditSearchService } from '../../results/edit-search-service';
import { ModifySearchContainer } from '../modify/modify-search-container';
import { searchInHeader } from '../modify/search-in-header';
import { FlexibleSearch } from './flexible-search';
import { FlexibleSearchService } from './flexible-search-service';

/** Lets travellers with flexible dates choose days by price before they see the flights. */
@Component({
  selector: 'booking-mobile-flexible-search',
  imports: [FlexibleSearch, IonContent, ModifySearchContainer, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flexible-search-page.html',
})
export class FlexibleSearchPage {
  protected readonly searchForm = inject(EditSearchService);
  /** The address contains the search, which must survive a login. */
  protected readonly router = inject(Router);

  protected readonly base = MobileBookingRoutes.Base;
  protected readonly showModifySearch = searchInHeader();

  /**
   * takeUntilDestroyed() without an argument needs the injection context, so the subscription is
   * made here.
   */
  constructor() {
    const fares = inject(FlexibleSearchService);
    const { entered$, cameBack$ } = pageVisits();
    // Prices may have aged while the traveller was away, so both kinds of visit count. renewFares
    // returns at once if no search is set, no month has been loaded, or the fares aren't too old
    // yet.
    merge(entered$, cameBack$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => fares.renewFares());
  }
}
