import { computed, inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, of, Subject, switchMap, tap } from 'rxjs';
import type { HotelAvailability, HotelRegion } from '../../core/model/hotels/hotel-record';
import { HotelSearchType, HotelSortOrder } from '../../core/model/hotels/hotel-search';
import { StoreService } from '../../core/state/store-service';
import { StationClock } from '../../core/stations/station-clock';
import { PlatformService } from '../../platform/device/platform-service';
import { ExpediaApiService } from './expedia-api-service';
import { sortHotels } from './hotel-order';
import { HotelProperty } from './hotel-property';
import type { HotelSearchParams, SalesChannel } from './search-params';
import { defaultSearchParams, isSameStay } from './search-params';

/** Searches for hotels at the trip's destination. Only the newest search counts. */
@Injectable({ providedIn: 'root' })
export class HotelSearchService {
  private readonly api = inject(ExpediaApiService);
  private readonly store = inject(StoreService);
  private readonly platform = inject(PlatformService);
  private readonly clock = inject(StationClock);

  private readonly params = signal<HotelSearchParams | undefined>(undefined);
  private readonly searches = new Subject<HotelSearchParams | undefined>();
  /** The search that found the hotels shown. */
  private shownParams?: HotelSearchParams;

  private readonly hotels = signal<readonly HotelProperty[]>([]);
  /** In the partner's ranking. */
  readonly hotelsAvailability = this.hotels.asReadonly();
  private readonly order = signal(HotelSortOrder.RECOMMENDED);
  readonly sortedHotelsAvailability = computed(() => sortHotels(this.hotels(), this.order()));

  private readonly regions = signal<{ neighborhoods: readonly HotelRegion[]; destinations: readonly HotelRegion[] }>({
    neighborhoods: [],
    destinations: [],
  });
  readonly neighborhoodFilters = computed(() => this.regions().neighborhoods);
  readonly popularDestinationFilters = computed(() => this.regions().destinations);

  private readonly isLoading = signal(false);
  readonly isLoadingAvailability = this.isLoading.asReadonly();
  private readonly hasFailed = signal(false);
  /** Whether the last search failed. An empty list then doesn't mean that there are no hotels. */
  readonly hasSearchFailed = this.hasFailed.asReadonly();

  constructor() {
    this.searches.pipe(switchMap((params) => (params ? this.search(params) : EMPTY))).subscribe();
    this.store.bookingReset$.subscribe(() => {
      this.searchParams = undefined;
      this.show({});
    });
  }

  get searchParams(): HotelSearchParams | undefined {
    return this.params();
  }

  /** Searches at once, and cancels a search that is still running. */
  set searchParams(params: HotelSearchParams | undefined) {
    this.params.set(params);
    this.searches.next(params);
  }

  refreshHotelsAvailability() {
    this.searches.next(this.params());
  }

  /** Kept from one visit to the next. */
  get hotelSortOrder() {
    return this.order();
  }

  set hotelSortOrder(order: HotelSortOrder) {
    this.order.set(order);
  }

  get salesChannel(): SalesChannel {
    if (this.platform.isMobile()) return 'mobile_app';
    return this.platform.platform === 'mobile_web' ? 'mobile_web' : 'website';
  }

  /** A search for the booking in hand: its destination, nights and guests. */
  getDefaultSearchParamsFromBooking(): Observable<HotelSearchParams> {
    return defer(() => {
      const { booking, primaryResources } = this.store.snapshot();
      return of(defaultSearchParams(booking, primaryResources, this.salesChannel, this.clock.today));
    });
  }

  getHotelAvailabilitySearchType(property: string | undefined) {
    return !property || property === 'all' ? HotelSearchType.AIRPORT : HotelSearchType.REGION;
  }

  private search(params: HotelSearchParams): Observable<unknown> {
    this.isLoading.set(true);
    this.hasFailed.set(false);
    const isNearAirport = this.getHotelAvailabilitySearchType(params.property) === HotelSearchType.AIRPORT;
    const answer$ = isNearAirport ? this.api.fetchHotelAvailability(params) : this.api.fetchHotelRegionAvailability(params);
    return answer$.pipe(
      tap((answer) => this.show(answer, params)),
      catchError(() => {
        this.hasFailed.set(true);
        // A room reserved from the old results would be for other nights, or other guests.
        if (this.shownParams && !isSameStay(this.shownParams, params)) this.show({});
        return EMPTY;
      }),
      finalize(() => this.isLoading.set(false)),
    );
  }

  private show({ availability, neighborhoods, popularDestinations }: HotelAvailability, params?: HotelSearchParams) {
    this.shownParams = params;
    this.hotels.set(
      params
        ? (availability ?? []).map((hotel) => new HotelProperty(hotel, params.dates.checkIn, params.dates.checkOut, params.occupancy))
        : [],
    );
    this.regions.set({ neighborhoods: neighborhoods ?? [], destinations: popularDestinations ?? [] });
  }
}
