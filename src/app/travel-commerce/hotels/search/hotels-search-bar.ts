/*
 * Keeps an editable draft of a hotel search and emits it when it is complete. The place and nights
 * are in one signal, and the adults and ages are linked signals derived from it, so replacing the
 * first also resets the guests. Changes of dates and of guests both lead to the same search
 * method, which refuses while a child has no age. The search service's last parameters serve to
 * restore the draft and to tell whether the guests differ.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NgIcon } from '@ng-icons/core';
import { heroMagnifyingGlass, heroMapPin } from '@ng-icons/heroicons/outline';
import { StoreService } from '../../../core/state/store-service';
import { HotelSearchService } from '../hotel-search-service';
import type { HotelSearchParams } from '../search-params';
import { isSameOccupancy, nightFlightNote } from '../search-params';
import { HotelsDateSelector } from './date-selector';
import type { StayDates } from './dates-modal';
import { HotelsGuestSelector } from './guest-selector';
import { NO_AGE } from './guest-selector-modal';

/** The destination, nights and guests of the hotel search. Changing the nights or guests searches at once. */
@Component({
  selector: 'shared-hotels-availability-search-bar',
  imports: [HotelsDateSelector, HotelsGuestSelector, NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class:
      'card grid grid-cols-[minmax(0,1fr)_auto_auto_auto] items-center gap-x-4 py-1.5! pr-1.5! text-ink max-[22.4375rem]:grid-cols-[1fr_auto_auto] max-[22.4375rem]:*:first:col-span-3 md:grid-cols-[2fr_1.5fr_1fr_auto] md:gap-x-6 md:py-2.5! md:pr-3! large-letters:grid-cols-[1fr_auto] large-letters:*:nth-[-n+2]:col-span-2',
    role: 'search',
    'aria-label': 'Hotels',
  },
  template: `
    <p class="search-field">
      <ng-icon size="20" [svg]="icons.pin" />
      <span class="min-w-0"
        ><span class="search-label">Where to?</span><span class="block truncate">{{ shown().stationCity }}</span></span
      >
    </p>
    <shared-hotels-date-selector
      [stationCode]="shown().stationCode"
      [startDate]="shown().dates.checkIn"
      [endDate]="shown().dates.checkOut"
      (dateRangeChange)="changeDates($event)"
    />
    <shared-hotels-guest-selector
      [(adultCount)]="adultCount"
      [(childAges)]="childAges"
      [indicateGuestSelectorError]="indicateGuestSelectorError()"
      (occupancyChange)="changeGuests()"
    />
    <button
      type="button"
      class="grid size-[44px] place-items-center rounded-full bg-primary text-white"
      aria-label="Search hotels"
      (click)="search()"
    >
      <ng-icon size="20" [svg]="icons.search" />
    </button>
    <p class="col-span-full text-sm empty:hidden" role="status">{{ note() }}</p>
  `,
  styleUrl: './search-field.css',
})
export class HotelsSearchBar {
  private readonly hotels = inject(HotelSearchService);

  readonly initSearchParams = input.required<HotelSearchParams>();
  /** Setting this to true restores the last search, and makes it false again. */
  readonly resetSearchParams = model(false);

  /** The search, without filters. */
  readonly newSearch = output<HotelSearchParams>();
  /** Emits instead of searching when a child has no age yet. */
  readonly guestSelectorError = output();

  protected readonly icons = { pin: heroMapPin, search: heroMagnifyingGlass };
  /**
   * Local changes last until the parent passes another object, which replaces the draft.
   */
  protected readonly shown = linkedSignal(() => this.initSearchParams());
  /**
   * Each new object in shown recomputes this and the ages below, and discards what the guest
   * dialog wrote. Whoever updates shown must therefore carry the current guests along.
   */
  protected readonly adultCount = linkedSignal(() => this.shown().occupancy.adultCount);
  protected readonly childAges = linkedSignal<readonly string[]>(() => this.shown().occupancy.childrenAges.map(String));
  protected readonly indicateGuestSelectorError = signal(false);
  /**
   * With requireSync, toSignal throws unless the stream emits on subscription, and in return the
   * signal has no undefined state before the first value.
   */
  private readonly booking = toSignal(inject(StoreService).bookingNullable$, { requireSync: true });
  protected readonly note = computed(() => nightFlightNote(this.booking(), this.shown().dates.checkIn));

  constructor() {
    // The flag is the sole dependency, as reads inside untracked don't count. Clearing it at the
    // end runs the effect once more, which then returns at once.
    effect(() => {
      if (!this.resetSearchParams()) return;
      untracked(() => {
        // The spread matters: setting the same object again wouldn't notify, and guests edited
        // since then would stay.
        this.shown.set({ ...(this.hotels.searchParams ?? this.initSearchParams()) });
        this.indicateGuestSelectorError.set(false);
        this.resetSearchParams.set(false);
      });
    });
  }

  protected changeDates({ startDate, endDate }: StayDates) {
    const { checkIn, checkOut } = this.shown().dates;
    if (startDate === checkIn && endDate === checkOut) return;
    // The current guests go into the new object, or the linked signals would fall back to the
    // earlier ones. An age not chosen yet survives the trip as well: "-1" becomes -1 and then "-1"
    // again.
    this.shown.update((params) => ({ ...params, dates: { checkIn: startDate, checkOut: endDate }, occupancy: this.occupancy() }));
    this.search();
  }

  protected changeGuests() {
    // The mark goes as soon as the ages are complete, even if the guests equal those of the last
    // search and nothing is emitted.
    if (!this.childAges().includes(NO_AGE)) this.indicateGuestSelectorError.set(false);
    const searched = this.hotels.searchParams?.occupancy;
    if (!searched || !isSameOccupancy(this.occupancy(), searched)) this.search();
  }

  protected search() {
    if (this.childAges().includes(NO_AGE)) {
      this.indicateGuestSelectorError.set(true);
      return this.guestSelectorError.emit();
    }
    // Picking the fields one by one leaves out filters that shown may contain, such as
    // starRatings.
    const { stationCode, stationCity, dates } = this.shown();
    this.newSearch.emit({ stationCode, stationCity, dates, occupancy: this.occupancy(), salesChannel: this.hotels.salesChannel });
  }

  private occupancy() {
    return { adultCount: this.adultCount(), childrenAges: this.childAges().map(Number) };
  }
}
