import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { TabName } from '../../core/navigation/tab-name';

const icons = 'assets/icons/mobile-nav-bar';

/** The five tabs, and above them the page of the one that is shown. */
@Component({
  selector: 'app-tabs',
  imports: [IonTabBar, IonTabButton, IonTabs],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-tabs #tabs>
      <ion-tab-bar slot="bottom">
        @for (button of buttons; track button.tab) {
          <ion-tab-button [tab]="button.tab">
            <img class="outline-icon" [src]="button.icon + '-outline.svg'" alt="" width="24" height="24" />
            <img class="solid-icon" [src]="button.icon + '-solid.svg'" alt="" width="24" height="24" />
            <span>{{ button.label }}</span>
          </ion-tab-button>
        }
      </ion-tab-bar>
    </ion-tabs>
  `,
  styleUrl: './tabs-page.css',
})
export class TabsPage {
  protected readonly buttons = [
    { tab: TabName.Home, label: 'Home', icon: `${icons}/home` },
    { tab: TabName.Booking, label: 'Book', icon: `${icons}/airplane-right` },
    { tab: TabName.MyTrips, label: 'My Trips', icon: `${icons}/boarding-pass` },
    { tab: TabName.Profile, label: 'Account', icon: `${icons}/user-circle` },
    { tab: TabName.More, label: 'More', icon: `${icons}/bars-3` },
  ];
}
