/*
 * Shows the flight details page and decides when its body is asked to read the flight again. A
 * pull on the refresher asks for a read directly, while entering the page or coming back to the
 * app leaves it to the body to judge whether its data is old. The page holds no flight data itself
 * and reaches the body through a view query.
 */
import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { merge } from 'rxjs';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { SkinnyBannerSlot } from '../../widgets/skinny-banner/skinny-banner-slot';
import { FlightStatusDetailsBody } from './flight-status-details-body';

/** One flight on one day. */
@Component({
  selector: 'app-flight-status-details',
  imports: [FlightStatusDetailsBody, IonContent, IonRefresher, IonRefresherContent, SkinnyBannerSlot, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="refreshFlight($event)">
        <ion-refresher-content pullingText="Pull to refresh" refreshingText="Refreshing..." />
      </ion-refresher>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Flight Details" showBackButton defaultHref="/tabs/flight-status" /></app-sky>
        <div class="page-column page-column-wide">
          <app-skinny-banner-slot><shared-flight-status-details-page /></app-skinny-banner-slot>
        </div>
      </div>
    </ion-content>
  `,
})
export class FlightStatusDetailsPage {
  /**
   * Undefined until the template has been rendered, so both callers use optional chaining and a
   * visit before that does nothing here.
   */
  private readonly body = viewChild(FlightStatusDetailsBody);

  constructor() {
    const { entered$, cameBack$ } = pageVisits();
    // Without an argument takeUntilDestroyed needs an injection context, so this pipe has to be
    // built in the constructor.
    merge(entered$, cameBack$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.body()?.refreshIfOld());
  }

  protected refreshFlight({ target }: RefresherCustomEvent) {
    // The page's own spinner shows that it is loading.
    void target.complete();
    this.body()?.refresh();
  }
}
