import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NgIcon } from '@ng-icons/core';
import { heroArrowsUpDown } from '@ng-icons/heroicons/outline';
import { SearchEvents } from '../../core/analytics/search/search-events';
import { getConvertedPaxTypeCounts, getPassengerSearchCriteria, getPaxCounts } from '../../core/guests/guest-counts';
import type { AvailabilityRequest } from '../../core/model/availability-request';
import { SEARCH_SETTINGS } from '../../core/model/availability-request';
import type { Station } from '../../core/model/resources';
import { StoreService } from '../../core/state/store-service';
import { getDestinationsForOrigin, getOriginsForDestination, getStationsByStationCodes } from '../../core/stations/station-helper';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import type { GuestCounts } from './guests/guest-selection';
import { PassengerSelection } from './guests/passenger-selection';
import type { PastSearchEntry } from './past-searches';
import { RecentSearches } from './recent-searches';
import type { TripType } from './route-search-tabs';
import { RouteSearchTabs } from './route-search-tabs';
import { StationPicker } from './stations/station-picker';

const ONE_ADULT: GuestCounts = { adultCount: 1, childCount: 0, infantCount: 0 };

/** Where from, where to, when and who: the form that describes a search for flights. */
@Component({
  selector: 'booking-mobile-flight-search',
  imports: [ButtonsLoading, ButtonsPrimary, NgIcon, PassengerSelection, RecentSearches, RouteSearchTabs, StationPicker],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flight-search.html',
  styleUrl: './flight-search.css',
})
export class FlightSearch {
  private readonly store = inject(StoreService);
  private readonly analytics = inject(SearchEvents);

  /** Fills the form in, once for each request given. */
  readonly initialRequest = input<AvailabilityRequest | null>();
  readonly pastSearches = input<readonly PastSearchEntry[]>([]);
  /** Tells the fields of two forms on one screen apart. */
  readonly instanceId = input('');

  /** While the flights are on their way, nothing else is searched for. */
  readonly isSearching = input(false);

  readonly searchSubmit = output<AvailabilityRequest>();
  readonly pastSearchSubmit = output<AvailabilityRequest>();

  private readonly resources = toSignal(this.store.primaryResourcesNullable$);
  private readonly user = toSignal(this.store.userNullable$);

  protected readonly tripType = signal<TripType>('roundTrip');
  protected readonly origin = signal<Station | null>(null);
  protected readonly destination = signal<Station | null>(null);
  /** The departure, and the return of a round trip, as "YYYY-MM-DD". */
  protected readonly dates = signal<readonly string[]>([]);
  protected readonly passengerCount = signal(ONE_ADULT);
  protected readonly paxChangeError = signal(false);

  /** Each end of the route offers what the airline flies to or from the other. */
  protected readonly originStations = computed(() => {
    const [resources, destination] = [this.resources(), this.destination()];
    return resources && destination ? getOriginsForDestination(destination.stationCode, resources) : resources?.stations.values;
  });
  protected readonly destinationStations = computed(() => {
    const [resources, origin] = [this.resources(), this.origin()];
    return resources && origin ? getDestinationsForOrigin(origin.stationCode, resources) : resources?.stations.values;
  });
  protected readonly canSelectPassengerCounts = computed(() => !!this.origin() && !!this.destination());
  protected readonly isComplete = computed(() => {
    const [departure, back] = this.dates();
    return this.canSelectPassengerCounts() && !!departure && (this.tripType() === 'oneWay' || !!back);
  });

  protected readonly swapIcon = heroArrowsUpDown;
  protected readonly swaps = signal(0);

  constructor() {
    let filledIn: AvailabilityRequest | undefined;
    effect(() => {
      const request = this.initialRequest();
      if (!request || !this.resources() || request === filledIn) return;
      filledIn = request;
      untracked(() => this.prefillFromRequest(request));
    });
  }

  protected updateTripType(tripType: TripType) {
    this.tripType.set(tripType);
  }

  protected originSelected(station: Station | null) {
    this.origin.set(station);
    this.dates.set([]);
    const destination = this.destination()?.stationCode;
    if (!this.destinationStations()?.some(({ stationCode }) => stationCode === destination)) this.destination.set(null);
  }

  protected destinationSelected(station: Station | null) {
    this.destination.set(station);
    this.dates.set([]);
  }

  protected clickSwapStations() {
    const [origin, destination] = [this.origin(), this.destination()];
    this.swaps.update((count) => count + 1);
    this.destination.set(origin);
    this.originSelected(destination);
    this.analytics.sendFlightSearchUi('reverse airports');
  }

  protected search() {
    const [origin, destination] = [this.origin(), this.destination()];
    const [beginDate, endDate] = this.dates();
    if (!this.isComplete() || !origin || !destination || !beginDate) return;
    const { adultCount, adultWithChildCount, childCount, infantCount } = getConvertedPaxTypeCounts(this.passengerCount());
    this.searchSubmit.emit({
      origin: origin.stationCode,
      destination: destination.stationCode,
      beginDate,
      endDate: this.tripType() === 'roundTrip' ? endDate! : null,
      passengers: { types: getPassengerSearchCriteria(adultCount, adultWithChildCount, childCount) },
      infantCount,
      searchDestinationMacs: false,
      searchOriginMacs: false,
      ...SEARCH_SETTINGS,
    });
  }

  protected onPastSearchSelected(request: AvailabilityRequest) {
    this.prefillFromRequest(request);
    this.pastSearchSubmit.emit(request);
  }

  private prefillFromRequest(request: AvailabilityRequest) {
    const find = (code: string) => getStationsByStationCodes(this.resources(), [code])[0] ?? null;
    const { beginDate, endDate } = request;
    this.origin.set(find(request.origin));
    this.destination.set(find(request.destination));
    this.tripType.set(beginDate && !endDate ? 'oneWay' : 'roundTrip');
    this.dates.set([beginDate, endDate].filter((date) => !!date) as string[]);
    const { infantCount = 0, ...counts } = getPaxCounts(request, null, beginDate);
    this.passengerCount.set(request.passengers.types.length ? { ...counts, infantCount } : ONE_ADULT);
  }
}
