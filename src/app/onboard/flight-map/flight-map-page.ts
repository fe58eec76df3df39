/*
 * Brings together two independent sources: the route from a FlightMapService that belongs to this
 * page, and the aircraft's figures from the shared WifiStore. Entering the page starts the polling
 * of the onboard network and leaving it stops it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { FlightMap } from '../../flight-status/flight-map/flight-map';
import { Spinner } from '../../ui/buttons/spinner';
import { PageHistory } from '../../ui/header/page-history';
import { pageVisits } from '../../ui/page/page-visits';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { WifiStore } from '../portal/wifi-store';
import { FlightMapService } from './flight-map-service';
import { FlightStats } from './flight-stats';

/** Shows the flight's route on a map, with the aircraft's own figures over it. */
@Component({
  selector: 'booking-mobile-flight-map',
  imports: [FlightMap, FlightStats, IonContent, Spinner],
  providers: [FlightMapService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flight-map-page.html',
})
export class FlightMapPage {
  private readonly portal = inject(OnboardNetworkService);
  private readonly history = inject(PageHistory);
  private readonly navigation = inject(NavController);
  protected readonly mapService = inject(FlightMapService);

  /** After a lost answer, the last figures stay. */
  protected readonly flight = toSignal(inject(WifiStore).onboardFlightInfo$);
  protected readonly base = MobileOnboardExperienceRoutes.Base;

  /**
   * Ionic can keep a page alive after it is left, so waiting for its destruction would let the
   * polling run on behind other pages. takeUntilDestroyed without an argument needs the injection
   * context that the constructor offers.
   */
  constructor() {
    const { entered$, left$ } = pageVisits();
    entered$.pipe(takeUntilDestroyed()).subscribe(() => this.portal.startOnboardProgressPolling());
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.portal.stopOnboardProgressPolling());
  }

  /**
   * The default action is stopped first, so that the tap doesn't navigate a second time. If the
   * base page isn't behind this one, for example after a direct start here, it opens with a
   * backward transition and replaces the map's address.
   */
  protected goBack(event: Event) {
    event.preventDefault();
    if (this.history.isBehind(this.base)) this.navigation.back();
    else void this.navigation.navigateBack(this.base, { replaceUrl: true });
  }
}
