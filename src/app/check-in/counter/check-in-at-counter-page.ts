import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';

/** For guests who can only check in at the airport. */
@Component({
  selector: 'app-check-in-at-counter',
  imports: [IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Check In" showBackButton defaultHref="/tabs/more" /></app-sky>
        <div class="page-column">
          <section class="card flex flex-col items-center gap-3 text-center">
            <img class="w-full max-w-80" src="/assets/images/agent_at_counter.svg" width="480" height="320" alt="" />
            <p class="font-heading text-lg font-semibold text-ink-navy">This reservation is not eligible for online check in.</p>
            <p>Please proceed to the airport ticket counter for assistance.</p>
          </section>
        </div>
      </div>
    </ion-content>
  `,
})
export class CheckInAtCounterPage {}
