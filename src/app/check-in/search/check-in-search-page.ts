import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { CheckInForm } from './check-in-form';

/** Where a check-in begins without a trip at hand. */
@Component({
  selector: 'app-check-in-search',
  imports: [CheckInForm, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Check In" showBackButton defaultHref="/tabs/more" /></app-sky>
        <div class="page-column"><shared-check-in-form /></div>
      </div>
    </ion-content>
  `,
})
export class CheckInSearchPage {}
