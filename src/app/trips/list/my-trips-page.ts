import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, viewChild } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TabName } from '../../core/navigation/tab-name';
import { scrollUpWithTab } from '../../ui/page/scroll-up-with-tab';
import { ChangedTripsNotice } from '../changed-flight/changed-trips-notice';
import { listTrips } from './listed-trips';
import { MyTripsList } from './my-trips-list';

/** The first page of the trips tab. Offline it shows the copies on the device. */
@Component({
  selector: 'app-my-trips',
  imports: [IonContent, IonRefresher, IonRefresherContent, MyTripsList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <ion-refresher slot="fixed" [disabled]="isOffline() || !trips.lists()" (ionRefresh)="refreshBookings($event)">
        <ion-refresher-content pullingIcon="" pullingText="Pull to refresh" refreshingText="Refreshing..." />
      </ion-refresher>
      <shared-my-trips [offline]="isOffline()" [trips]="trips" />
    </ion-content>
  `,
})
export class MyTripsPage {
  readonly isOffline = input(false, { transform: booleanAttribute });

  private readonly notice = inject(ChangedTripsNotice);
  private readonly content = viewChild(IonContent);
  protected readonly trips = listTrips(() => this.isOffline());

  constructor() {
    scrollUpWithTab(TabName.MyTrips, this.content);
  }

  protected refreshBookings({ target }: RefresherCustomEvent) {
    this.notice.forget();
    this.trips.refresh();
    // The list has its own loading indicator.
    void target.complete();
  }
}
