import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Subject, take, takeUntil } from 'rxjs';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { NetworkService } from '../../platform/network/network-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { NotConnected } from './not-connected';

/** Where a traveller without a network is led: what works all the same, and the way home once the network is back. */
@Component({
  selector: 'booking-mobile-offline',
  imports: [ButtonsPrimary, ButtonsTextLink, IonContent, NotConnected, RouterLink, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './offline-page.html',
})
export class OfflinePage implements ViewWillEnter, ViewWillLeave {
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);
  private readonly left = new Subject<void>();

  ionViewWillEnter() {
    this.network.offlineToOnline$.pipe(take(1), takeUntil(this.left)).subscribe(() => {
      void this.router.navigateByUrl(MobileOtherRoutes.Home);
    });
  }

  /** A network that comes back later leads nobody away from another page. */
  ionViewWillLeave() {
    this.left.next();
  }

  protected retryConnection() {
    void this.network.retryConnection();
  }
}
