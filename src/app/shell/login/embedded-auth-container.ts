/*
 * Lays out a login page as a sky with a navigation bar and a narrow card below it. Content marked
 * with containerText goes under the logo in the card's header, and all other content follows in
 * the card's body. The host has the class "contents", so it adds no box of its own between the
 * parent and ion-content.
 */
import { NgOptimizedImage } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';

/** The layout of the login pages: one card with the airline's logo, under the sky. */
@Component({
  selector: 'shared-embedded-auth-container',
  imports: [IonContent, NgOptimizedImage, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <ion-content>
      <div class="page">
        <app-sky
          ><booking-mobile-top-navbar showBackButton defaultHref="/tabs/home" [headerTitle]="heading()" [showLogin]="false"
        /></app-sky>
        <div class="page-column sm:max-w-[432px]">
          <div class="card px-5 py-6">
            <div class="mb-5 text-center text-sm text-pretty text-muted">
              <img ngSrc="assets/images/Logo.svg" width="126" height="40" priority alt="Tavro Airways" class="mx-auto mb-3" />
              <ng-content select="[containerText]" />
            </div>
            <ng-content />
          </div>
        </div>
      </div>
    </ion-content>
  `,
})
export class EmbeddedAuthContainer {
  /**
   * Shown as the title in the navigation bar, not inside the card.
   */
  readonly heading = input.required<string>();
}
