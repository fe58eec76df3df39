import { NgOptimizedImage } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';

/** The frame of the login pages: one card under the sky, with the airline's logo and the page's heading on it. */
@Component({
  selector: 'shared-embedded-auth-container',
  imports: [IonContent, NgOptimizedImage, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <ion-content>
      <app-sky><booking-mobile-top-navbar showBackButton defaultHref="/tabs/home" [showLogin]="false" /></app-sky>
      <div class="page-column sm:max-w-[432px]">
        <main class="card px-5 py-6">
          <header class="mb-5 text-center">
            <img ngSrc="assets/images/Logo.svg" width="126" height="40" priority alt="Tavro Airways" class="mx-auto mb-4" />
            <ng-content select="[containerHeading]" />
          </header>
          <ng-content />
        </main>
      </div>
    </ion-content>
  `,
})
export class EmbeddedAuthContainer {}
