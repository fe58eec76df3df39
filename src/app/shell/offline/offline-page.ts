import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { injectNetworkConnected } from '../start-up/network-connected';
import { NotConnected } from './not-connected';

/** Shows travellers without a network what still works, and goes home as soon as there is a connection. */
@Component({
  selector: 'booking-mobile-offline',
  imports: [ButtonsPrimary, ButtonsTextLink, IonContent, NotConnected, RouterLink, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './offline-page.html',
})
export class OfflinePage implements ViewWillEnter, ViewWillLeave {
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);
  private readonly hasNetwork = injectNetworkConnected(false);

  /** A network that returns later must not take the traveller away from another page. */
  private readonly isShown = signal(false);
  private readonly leadsHome = computed(
    () => this.isShown() && this.hasNetwork() && this.network.connectivityState() === ConnectivityState.Connected,
  );
  /** Whether the last retry still found no network. */
  protected readonly isStillOffline = signal(false);

  constructor() {
    effect(() => {
      if (this.leadsHome()) void this.router.navigateByUrl(MobileOtherRoutes.Home);
    });
  }

  ionViewWillEnter() {
    this.isStillOffline.set(false);
    this.isShown.set(true);
  }

  ionViewWillLeave() {
    this.isShown.set(false);
  }

  protected async retryConnection() {
    this.isStillOffline.set(false);
    await this.network.retryConnection();
    this.isStillOffline.set(this.network.connectivityState() === ConnectivityState.NoNetwork);
  }
}
