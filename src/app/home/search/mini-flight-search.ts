/*
 * Holds the chosen origin and destination and hands them to the full search as query parameters.
 * The destinations on offer are computed from the origin and the airline's resources, and any
 * change of origin goes through one method that drops a destination no longer on offer. Swapping
 * uses that method too, so it depends on the order in which the two ends are set.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { NgIcon } from '@ng-icons/core';
import { heroArrowsUpDown } from '@ng-icons/heroicons/outline';
import { StationPicker } from '../../booking/search/stations/station-picker';
import { SearchEvents } from '../../core/analytics/search/search-events';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { firstNameOf } from '../../core/model/first-name';
import type { Station } from '../../core/model/resources';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { getDestinationsForOrigin } from '../../core/stations/station-helper';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { PointsBalance } from '../welcome/points-balance';

/** A short form for origin and destination, which opens the full search with both filled in. */
@Component({
  selector: 'app-mini-flight-search',
  imports: [ButtonsPrimary, NgIcon, PointsBalance, StationPicker],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './mini-flight-search.html',
  styleUrls: ['../../ui/buttons/swap-button.css', './mini-flight-search.css'],
})
export class MiniFlightSearch {
  private readonly store = inject(StoreService);
  private readonly events = inject(SearchEvents);
  private readonly router = inject(Router);

  /**
   * Undefined until the store has the resources, and then no stations are offered either.
   */
  private readonly resources = toSignal(this.store.primaryResourcesNullable$);
  protected readonly user = toSignal(this.store.userNullable$);
  protected readonly firstName = computed(() => firstNameOf(this.user()?.profile));
  /**
   * With requireSync the stream must have a value on subscription; otherwise creating the
   * component throws. In return, the signal is never undefined.
   */
  protected readonly isCardHolder = toSignal(this.store.isCardHolder$, { requireSync: true });

  protected readonly selectedOrigin = signal<Station | null>(null);
  protected readonly selectedDestination = signal<Station | null>(null);
  /** The destinations on offer depend on the origin. All origins are on offer; one that doesn't fit clears the destination. */
  protected readonly destinationStations = computed(() => {
    const [resources, origin] = [this.resources(), this.selectedOrigin()];
    // With BOS as origin and markets from there to DEN and LAS, those two are offered. Without an
    // origin it is the full list of stations.
    return resources && origin ? getDestinationsForOrigin(origin.stationCode, resources) : resources?.stations.values;
  });
  protected readonly canSearch = computed(() => !!this.selectedOrigin() && !!this.selectedDestination());

  protected readonly swapIcon = heroArrowsUpDown;
  protected readonly swaps = signal(0);
  protected readonly pointsName = LOYALTY_REWARD_NAME;

  /**
   * The origin is set first, since destinationStations is computed from it and the check below
   * needs the new list. Clearing the origin keeps the destination, as the full list is on offer
   * again.
   */
  protected originSelected(station: Station | null) {
    this.selectedOrigin.set(station);
    const destination = this.selectedDestination()?.stationCode;
    if (!this.destinationStations()?.some(({ stationCode }) => stationCode === destination)) this.selectedDestination.set(null);
  }

  protected swapStations() {
    // Both ends are read before either is set, or the second would already be overwritten.
    const origin = this.selectedOrigin();
    const destination = this.selectedDestination();
    this.swaps.update((count) => count + 1);
    // Must come before originSelected, which checks the destination held at that moment. From BOS
    // to DEN, BOS becomes the destination first, then DEN the origin, and BOS stays if DEN has a
    // market to it.
    this.selectedDestination.set(origin);
    // If there is no flight back, this clears the destination.
    this.originSelected(destination);
  }

  protected searchFlights() {
    const [origin, destination] = [this.selectedOrigin()?.stationCode, this.selectedDestination()?.stationCode];
    // Also tells the compiler that both codes are present for the calls below.
    if (!origin || !destination) return;
    this.events.sendPartialFlightSearch({ origin, destination });
    void this.router.navigate([MobileBookingRoutes.Base], { queryParams: { origin, destination } });
  }
}
