/*
 * Frames the flight search with a header, a banner slot and pull to refresh, and decides when
 * flights are read again. Entering the page, or opening the app while the page is shown, calls
 * refresh() on the search, which may leave recent flights alone. Pulling calls searchAgain()
 * instead. The page holds no results of its own.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { filter, merge } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { SkinnyBannerSlot } from '../../widgets/skinny-banner/skinny-banner-slot';
import { TabbedFlightStatus } from './tabbed-flight-status';

/** The page where anybody can look up the status of flights. */
@Component({
  selector: 'app-flight-status-search',
  imports: [IonContent, IonRefresher, IonRefresherContent, SkinnyBannerSlot, Sky, TabbedFlightStatus, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="refreshFlight($event)">
        <ion-refresher-content pullingText="Pull to refresh" refreshingText="Refreshing..." />
      </ion-refresher>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Flight Status" showBackButton defaultHref="/tabs/more" /></app-sky>
        <div class="page-column">
          <app-skinny-banner-slot><shared-tabbed-flight-status /></app-skinny-banner-slot>
        </div>
      </div>
    </ion-content>
  `,
})
export class FlightStatusSearchPage {
  private readonly search = viewChild(TabbedFlightStatus);

  constructor() {
    const { entered$, isShown } = pageVisits();
    // isShown() is asked at each opening of the app, so a page that is hidden at that moment
    // requests nothing.
    const cameBack$ = inject(StoreService).appIsOpen$.pipe(filter((isOpen) => isOpen && isShown()));
    // takeUntilDestroyed() has no argument and so must run in the constructor. The optional call
    // covers a visit before the view exists, when the signal is still undefined.
    merge(entered$, cameBack$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.search()?.refresh());
  }

  protected refreshFlight({ target }: RefresherCustomEvent) {
    this.search()?.searchAgain();
    // The search shows its own progress.
    void target.complete();
  }
}
