import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';

/** The root of a tab whose own page is still to come: its name, nothing more. */
@Component({
  selector: 'app-plain-page',
  imports: [IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-sky><booking-mobile-top-navbar [headerTitle]="name()" /></app-sky>
    </ion-content>
  `,
})
export class PlainPage {
  /** Given by the route's data. */
  readonly name = input('');
}
