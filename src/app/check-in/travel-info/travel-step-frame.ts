import { afterRenderEffect, ChangeDetectionStrategy, Component, input, untracked, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TopNavbar } from '../../ui/header/top-navbar';
import { LoadState } from '../../ui/page/load-state';
import { Sky } from '../../ui/sky/sky';
import { InternationalInfoHeader } from './international-info-header';
import type { PaxName } from './travel-info';
import { identifierOf } from './travel-info';
import type { TravelStepPage } from './travel-step';

/** Wraps a step's form with the way back to the hub, the guest's name, and what shows until the form is ready. */
@Component({
  selector: 'app-travel-step-frame',
  imports: [InternationalInfoHeader, IonContent, LoadState, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <!-- In a browser, the login replaces the page and whatever was typed there. -->
          <booking-mobile-top-navbar
            headerTitle="Prepare For International Travel"
            [titleDetail]="page().name"
            showBackButton
            [showLogin]="false"
            (backAction)="page().goToHub()"
          />
        </app-sky>
        <div class="page-column">
          @if (name(); as name) {
            <booking-mobile-international-info-header [name]="name" />
            <ng-content />
          } @else {
            <app-load-state [load]="page().load" heights="480" label="Loading your travel information" />
          }
        </div>
      </div>
    </ion-content>
  `,
})
export class TravelStepFrame {
  private readonly content = viewChild.required(IonContent);
  private readonly header = viewChild(InternationalInfoHeader);

  readonly page = input.required<TravelStepPage>();
  /** Undefined until the form is ready. */
  readonly name = input.required<PaxName | undefined>();

  constructor() {
    let shown: string | undefined;
    let nameShown: PaxName | undefined;
    let isNameAwaited = false;
    // Starts the next guest's step at the top, like a new page, and lets a screen reader say whose it is.
    afterRenderEffect(() => {
      const { paxKey = '', infant } = this.page().query();
      const guest = identifierOf({ paxKey, infant: infant === 'true' });
      if (shown !== undefined && guest !== shown) {
        void untracked(this.content).scrollToTop();
        isNameAwaited = true;
      }
      shown = guest;
      const [name, header] = [this.name(), this.header()];
      // Until the next guest's passport has loaded, its page still shows the last guest's form, and then none.
      if (isNameAwaited && header && name !== nameShown) {
        header.focus();
        isNameAwaited = false;
      }
      nameShown = name;
    });
  }
}
