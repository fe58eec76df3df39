import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { HotelSortOrder } from '../../../core/model/hotels/hotel-search';
import { mediaQuery } from '../../../platform/device/media-query';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { inSlices } from '../../../ui/in-slices';
import { DialogService } from '../../../ui/modal/dialog-service';
import { LoadFailure } from '../../../ui/page/load-failure';
import { Select } from '../../../ui/select/select';
import { SelectOption } from '../../../ui/select/select-option';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { ExpediaService } from '../expedia-service';
import type { HotelProperty } from '../hotel-property';
import { HotelSearchService } from '../hotel-search-service';
import type { HotelFilterParams } from '../results/filter-params';
import { countAppliedFilters, filtersOf } from '../results/filter-params';
import { HotelFilterForm } from '../results/hotel-filter-form';
import { HotelsAvailabilityCard } from '../results/hotels-availability-card';
import { HotelsAvailabilityFilters } from '../results/hotels-availability-filters';
import { HotelsAvailabilityLoadingCard } from '../results/hotels-availability-loading-card';
import { HotelNoneAvailable } from '../room/none-available';
import { HotelReservationCard } from '../room/reservation-card';
import type { RoomSelectData } from '../room/room-select';
import { HotelRoomSelect } from '../room/room-select';
import type { SearchWarningData } from '../room/search-warning-modal';
import { SearchWarningModal } from '../room/search-warning-modal';
import { HotelsSearchBar } from '../search/hotels-search-bar';
import type { HotelSearchParams } from '../search-params';
import { isSameStay } from '../search-params';
import type { HotelGuestDetailsData } from '../stay/hotel-guest-details-modal';
import { HotelGuestDetailsModalComponent } from '../stay/hotel-guest-details-modal';
import { ReservationDetailsModal } from '../stay/reservation-details-modal';
import { FilterDrawer } from './filter-drawer';

/** Lets the traveller find a hotel for one trip: the search, its results, and the reserved room. */
@Component({
  selector: 'shared-hotels-availability',
  imports: [
    ButtonsSecondary,
    FilterDrawer,
    FormsModule,
    HotelNoneAvailable,
    HotelReservationCard,
    HotelsAvailabilityCard,
    HotelsAvailabilityFilters,
    HotelsAvailabilityLoadingCard,
    HotelsSearchBar,
    LoadFailure,
    Select,
    SelectOption,
    Skeleton,
  ],
  providers: [HotelFilterForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './hotels-availability.html',
})
export class HotelsAvailability {
  protected readonly search = inject(HotelSearchService);
  protected readonly expedia = inject(ExpediaService);
  private readonly dialogs = inject(DialogService);
  private readonly message = failureMessage();
  private readonly lifetime = inject(DestroyRef);

  /** A room has been reserved. */
  readonly onRoomSelected = output();

  protected readonly isWide = mediaQuery('(width >= 64rem)');
  /** Drawn in slices, because big cities have hundreds. */
  protected readonly hotels = inSlices(this.search.sortedHotelsAvailability, 6);
  protected readonly loadingCards = [1, 2, 3, 4, 5];
  protected readonly sortOrders = [
    { value: HotelSortOrder.RECOMMENDED, label: 'Recommended' },
    { value: HotelSortOrder.PRICE_LOW_TO_HIGH, label: 'Price: low to high' },
    { value: HotelSortOrder.PRICE_HIGH_TO_LOW, label: 'Price: high to low' },
    { value: HotelSortOrder.STAR, label: 'Star rating' },
  ];

  /** For the nights and guests of the reserved room, or else for those of the trip. */
  protected readonly initialSearchParams = toSignal(this.readInitialSearchParams(), { requireSync: true })();
  protected readonly resetSearchParams = signal(false);
  protected readonly showMobileFilters = signal(false);
  protected readonly filtersApplied = signal(0);
  protected readonly showFilters = computed(
    () => this.search.sortedHotelsAvailability().length > 0 || this.search.isLoadingAvailability() || this.filtersApplied() > 0,
  );
  /** The neighbourhoods arrive with the first answer, and the other filters are below them. */
  protected readonly isFirstSearch = computed(
    () => this.search.isLoadingAvailability() && !this.search.hotelsAvailability().length && !this.filtersApplied(),
  );
  /** For screen readers, which don't notice that the list has changed. */
  protected readonly status = computed(() => {
    if (this.search.isLoadingAvailability()) return 'Loading hotels';
    return this.search.hasSearchFailed() ? '' : `Hotels found: ${this.search.sortedHotelsAvailability().length}`;
  });
  protected readonly reservation = computed(() => {
    const hotel = this.expedia.selectedHotel();
    return hotel?.selectedRoom ? { hotel, room: hotel.selectedRoom } : undefined;
  });
  protected readonly primaryBooker = computed(() => {
    const { given_name: first, family_name: last } = this.expedia.bookerDetails;
    return `${first} ${last}`.trim() || 'Add a name';
  });

  constructor() {
    this.search.searchParams = this.initialSearchParams;
  }

  /** Asks the traveller first if the search would drop a room reserved for other nights or guests. */
  protected updateSearchParams(params: HotelSearchParams) {
    const searched = this.search.searchParams;
    const wanted = { ...filtersOf(searched), ...params };
    if (this.expedia.selectedHotel() && searched && !isSameStay(searched, wanted)) this.openSearchWarningModal(wanted);
    else this.search.searchParams = wanted;
  }

  protected applyFilters(filters: HotelFilterParams) {
    this.filtersApplied.set(countAppliedFilters(filters));
    const { stationCode, stationCity, dates, occupancy, salesChannel } = this.search.searchParams ?? this.initialSearchParams;
    this.search.searchParams = { stationCode, stationCity, dates, occupancy, salesChannel, ...filters };
  }

  protected toggleMobileFilters() {
    this.showMobileFilters.update((isOpen) => !isOpen);
  }

  protected viewRooms(hotel: HotelProperty) {
    const data: RoomSelectData = { hotel, onRoomSelected: () => this.onRoomSelected.emit() };
    this.dialogs.open(HotelRoomSelect, { title: 'viewHotelRoomModal', data });
  }

  protected viewReservationDetails() {
    const { hotel } = this.reservation() ?? {};
    if (hotel) this.dialogs.open(ReservationDetailsModal, { title: 'viewReservationDetailsModal', data: { hotel } });
  }

  protected viewHotelBookerDetails() {
    const data: HotelGuestDetailsData = {
      booker: this.expedia.bookerDetails,
      onSave: (booker) => (this.expedia.bookerDetails = booker),
    };
    this.dialogs.open(HotelGuestDetailsModalComponent, { title: 'viewHotelBookerDetailsModal', data });
  }

  protected showGuestSelectorError() {
    this.message.tell('Please make sure all children have ages selected', { timeout: 3000 });
  }

  private readInitialSearchParams(): Observable<HotelSearchParams> {
    const hotel = this.expedia.selectedHotel();
    const stay = hotel && { dates: { checkIn: hotel.checkInDate, checkOut: hotel.checkOutDate }, occupancy: hotel.occupancy };
    return this.search.getDefaultSearchParamsFromBooking().pipe(map((params) => ({ ...params, ...stay })));
  }

  private openSearchWarningModal(params: HotelSearchParams) {
    const data: SearchWarningData = {
      onContinue: () => this.clearHotelAndContinue(params),
      onCancel: () => this.dialogs.closeAll(),
    };
    // However the dialog is closed, the search bar goes back to the search of the hotels shown.
    const { closed } = this.dialogs.open(SearchWarningModal, { data });
    closed.pipe(takeUntilDestroyed(this.lifetime)).subscribe(() => this.resetSearchParams.set(true));
  }

  private clearHotelAndContinue(params: HotelSearchParams) {
    this.search.searchParams = params;
    this.expedia.clearSelectedHotel();
    this.dialogs.closeAll();
  }
}
