/*
 * Shows the offline page and lets travellers try the connection again. A retry waits for the
 * network service, then reads the service's connectivity state to decide whether to say that there
 * is still no network. Nothing here leaves the page after a success.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { NotConnected } from './not-connected';

/** Shows travellers without a network what still works. See `leadBackOnline` for what follows. */
@Component({
  selector: 'booking-mobile-offline',
  imports: [ButtonsPrimary, ButtonsTextLink, IonContent, NotConnected, RouterLink, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './offline-page.html',
})
export class OfflinePage implements ViewWillEnter {
  private readonly network = inject(NetworkService);

  /** Whether the last retry still found no network. */
  protected readonly isStillOffline = signal(false);

  /**
   * Ionic can show the same instance again, so a failure from an earlier visit has to be cleared
   * on entry, not just at construction.
   */
  ionViewWillEnter() {
    this.isStillOffline.set(false);
  }

  protected async retryConnection() {
    this.isStillOffline.set(false);
    await this.network.retryConnection();
    // Any state but `NoNetwork` leaves this false, so false doesn't prove that the airline can be
    // reached. If the retry rejects, this line is skipped and the flag stays false too.
    this.isStillOffline.set(this.network.connectivityState() === ConnectivityState.NoNetwork);
  }
}
