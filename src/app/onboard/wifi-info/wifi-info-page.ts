/*
 * Shows a fixed introduction, a list of illustrated steps and below them a landing page with the
 * slug connect-to-wifi. The steps are built once, when the component is created, with the
 * network's name from the configuration filled in, and the template loops over them. Links clicked
 * in the landing page are handed to ContentLinks. The class itself holds nothing that changes
 * later.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ContentLinks } from '../../core/cms/content-links';
import { VIASAT_CONFIG } from '../../core/config/config-tokens';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { LandingPageView } from '../../widgets/editorial/landing/landing-page-view';

/** Explains how to join the aircraft's network, for travellers whose device can't reach it. */
@Component({
  selector: 'booking-mobile-wifi-info',
  imports: [IonContent, LandingPageView, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Inflight WiFi" showBackButton defaultHref="/tabs/more" /></app-sky>
        <div class="page-column page-column-wide flex flex-col gap-3">
          <section class="card">
            <h2 class="text-xl">Stay Connected & Entertained</h2>
            <p class="mt-2">
              Follow these simple steps to access high-speed WiFi and enjoy our Inflight Entertainment. Please note, our high-speed WiFi is
              currently available on A220-operated flights.
            </p>
          </section>
          <ol class="grid gap-3 md:grid-cols-3">
            @for (step of steps; track step.title) {
              <li class="card flex flex-col gap-3 overflow-hidden p-0!">
                <img class="w-full" width="424" height="283" [src]="step.picture" [alt]="step.alt" />
                <div class="px-4 pb-4">
                  <h3 class="text-base">{{ step.title }}</h3>
                  <p>{{ step.text }}</p>
                </div>
              </li>
            }
          </ol>
          <shared-landing-page class="block overflow-hidden rounded-card" slug="connect-to-wifi" (linkClicked)="links.open($event)" />
        </div>
      </div>
    </ion-content>
  `,
})
export class WifiInfoPage {
  /**
   * Protected rather than private, because the template calls it for clicks in the landing page.
   */
  protected readonly links = inject(ContentLinks);
  /**
   * Has to stay above the steps: fields are initialised from top to bottom, and the texts there
   * read the name at once.
   */
  private readonly network = inject(VIASAT_CONFIG).networkName;

  /**
   * The list is numbered, so the order here is the order in which to follow the steps. Titles must
   * differ, because the template tracks by them. The network's name serves both as the network to
   * select and as the address to visit, so the configured value has to make sense in both
   * sentences.
   */
  protected readonly steps = [
    {
      picture: '/assets/images/Settings_Page.svg',
      alt: 'Mobile Settings',
      title: 'Turn on airplane mode',
      text: 'Go to your device settings and enable airplane mode.',
    },
    {
      picture: '/assets/images/WiFi_Page.svg',
      alt: 'WiFi Settings',
      title: 'Connect to WiFi',
      text: `Turn on WiFi and select the ${this.network} network.`,
    },
    {
      picture: '/assets/images/Tavro_App_WiFi.svg',
      alt: 'Tavro App',
      title: 'Get started',
      text: `Open the Tavro app or visit ${this.network} in your browser.`,
    },
  ];
}
