/*
 * Shows a fixed confirmation with one button that leads back to the first page on board. It asks
 * no service whether the device is online, so whoever navigates here must have made sure of that
 * before.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { OnboardExperiencePaths } from '../../core/navigation/paths';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';

/** Tells a traveller who has just bought wifi that the device is online. */
@Component({
  selector: 'booking-mobile-wifi-success',
  imports: [ButtonsPrimary, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="You're Connected" /></app-sky>
        <div class="page-column">
          <section class="card flex flex-col items-center gap-5 py-8 text-center">
            <p class="font-heading text-xl font-semibold text-ink-navy">Enjoy!</p>
            <img class="h-44 w-full" src="assets/icons/wifi-success.svg" alt="WiFi Success" />
            <button type="button" class="w-full sm:w-auto" sharedButtonsPrimary (click)="routeToOnboardHome()">
              Return to Onboard Portal
            </button>
          </section>
        </div>
      </div>
    </ion-content>
  `,
})
export class WifiSuccessPage {
  private readonly router = inject(Router);
  /**
   * Put in front of the path below, because navigateByUrl takes a complete address and doesn't
   * resolve it against the current route.
   */
  private readonly prefix = inject(ROUTE_PREFIX);

  /**
   * Doesn't wait for the navigation, as nothing here depends on its outcome. The landing page runs
   * its own check when it is entered, so no state has to be handed over.
   */
  protected routeToOnboardHome() {
    // Replaces this page, so that Back doesn't show it again.
    void this.router.navigateByUrl(this.prefix + OnboardExperiencePaths.Base, { replaceUrl: true });
  }
}
