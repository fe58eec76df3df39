/*
 * Holds a flight search in signals and turns it into a request once it is complete. The form is
 * filled from a request passed in, as soon as the stations are loaded, or by hand. Choosing a
 * station drops the dates, and computed signals derive from the remaining state whether a search
 * can start and which message appears at the dates. Submitting checks completeness first, then
 * whether the departure has passed, then a pending warning about the guests; after that the
 * request is emitted and the passenger selection stores its companions.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NgIcon } from '@ng-icons/core';
import { heroArrowsUpDown } from '@ng-icons/heroicons/outline';
import { SearchEvents } from '../../core/analytics/search/search-events';
import { getConvertedPaxTypeCounts, getPassengerSearchCriteria, getPaxCounts } from '../../core/guests/guest-counts';
import { LoyaltyFilter } from '../../core/model/booking/request-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { inCurrency, SEARCH_SETTINGS } from '../../core/model/flights/availability-request';
import type { Station } from '../../core/model/resources';
import { dayOf } from '../../core/model/time/calendar-day';
import { StoreService } from '../../core/state/store-service';
import { StationClock } from '../../core/stations/station-clock';
import { getDestinationsForOrigin, getStationsByStationCodes } from '../../core/stations/station-helper';
import { mediaQuery } from '../../platform/device/media-query';
import { PlatformService } from '../../platform/device/platform-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import type { DateRange } from '../../ui/calendar/range-select';
import { FieldLabel } from '../../ui/form-field/field-label';
import { AvailabilityHelperService } from '../results/availability/availability-helper-service';
import { InvalidGuestAlert } from '../results/availability/invalid-guest-alert';
import { briefNotice } from './brief-notice';
import { AvailabilityDatePicker } from './dates/availability-date-picker';
import { AvailabilityDatePickerDrawer } from './dates/availability-date-picker-drawer';
import type { DatePicker } from './dates/date-picker';
import { DatePickerState } from './dates/date-picker-state';
import { DatesSelectionV3 } from './dates/dates-selection-v3';
import { FlexibleSearchService } from './flexible/flexible-search-service';
import type { GuestCounts } from './guests/guest-selection';
import { withinLimits } from './guests/guest-selection';
import { PassengerSelection } from './guests/passenger-selection';
import type { PastSearchEntry } from './past-searches';
import { RecentSearches } from './recent-searches';
import type { SearchTripType } from './route-search-tabs';
import { RouteSearchTabs } from './route-search-tabs';
import { preferredOrigin } from './stations/preferred-origin';
import { StationPicker } from './stations/station-picker';

/** A search that may be only half filled in. */
export interface SearchDraft extends AvailabilityRequest {
  /** A round trip may still lack its return date. */
  tripType?: SearchTripType;
}

const ONE_ADULT: GuestCounts = { adultCount: 1, childCount: 0, infantCount: 0 };

/** The flight search form: route, trip type, dates and guests. */
@Component({
  selector: 'booking-mobile-flight-search',
  imports: [
    AvailabilityDatePicker,
    AvailabilityDatePickerDrawer,
    ButtonsLoading,
    ButtonsPrimary,
    DatesSelectionV3,
    FieldLabel,
    NgIcon,
    NgTemplateOutlet,
    PassengerSelection,
    RecentSearches,
    RouteSearchTabs,
    StationPicker,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flight-search.html',
  styleUrls: ['../../ui/buttons/swap-button.css', './flight-search.css'],
})
export class FlightSearch {
  private readonly store = inject(StoreService);
  private readonly analytics = inject(SearchEvents);
  private readonly availability = inject(AvailabilityHelperService);
  private readonly flexibleSearch = inject(FlexibleSearchService);
  private readonly invalidGuests = inject(InvalidGuestAlert);
  private readonly errors = inject(ErrorService);
  private readonly platform = inject(PlatformService);
  private readonly clock = inject(StationClock);

  /** Prefills the form, once for each new request. */
  readonly initialRequest = input<SearchDraft | null>();
  readonly pastSearches = input<readonly PastSearchEntry[]>([]);
  /** Whether the search of the trip in hand is being changed, and its companions stay picked. */
  readonly keepsCompanions = input(false, { transform: booleanAttribute });
  /** Distinguishes the fields of two forms on one screen. */
  readonly instanceId = input('');

  /** While flights are loading, no other search can be started. */
  readonly isSearching = input(false);

  readonly searchSubmit = output<AvailabilityRequest>();
  readonly pastSearchSubmit = output<AvailabilityRequest>();

  private readonly calendar = viewChild<DatePicker>('calendar');
  /**
   * In template order. openCalendar() relies on the origin picker being at index 0 and the
   * destination picker at index 1.
   */
  private readonly stationPickers = viewChildren(StationPicker);
  /**
   * A required query throws if it is read before the view exists. The first prefill doesn't read
   * it; later prefills and submitted searches do.
   */
  private readonly guests = viewChild.required(PassengerSelection);

  private readonly resources = toSignal(this.store.primaryResourcesNullable$);
  private readonly user = toSignal(this.store.userNullable$);

  protected readonly tripType = signal<SearchTripType>('roundTrip');
  protected readonly origin = signal<Station | null>(null);
  protected readonly destination = signal<Station | null>(null);
  /** The departure and, for a round trip, the return, as "YYYY-MM-DD". */
  protected readonly dates = signal<DateRange>([]);
  /** The dates chosen before the route was changed. */
  protected readonly lastDates = signal<DateRange>([]);
  protected readonly passengerCount = signal(ONE_ADULT);
  /** Whether a new date has left a lap infant without an adult. */
  protected readonly paxChangeError = signal(false);
  protected readonly flexibleDatesSelected = toSignal(this.flexibleSearch.flexibleDatesSelected$);
  /**
   * Starts with the currency of the trip whose search is changed, or else of the current search. Doesn't change that until the traveller
   * searches, because its prices are displayed behind this form.
   */
  protected readonly tavroPointsSelected = linkedSignal(
    () => (this.initialRequest()?.filters?.loyalty ?? this.availability.loyaltyType()) === LoyaltyFilter.PointsOnly,
  );
  /**
   * Whatever isn't points only is requested as money only, so other loyalty filters don't survive
   * here.
   */
  private readonly loyalty = computed(() => (this.tavroPointsSelected() ? LoyaltyFilter.PointsOnly : LoyaltyFilter.MonetaryOnly));

  /** The destinations on offer depend on the origin. All origins are on offer; one that doesn't fit clears the destination. */
  protected readonly destinationStations = computed(() => {
    const [resources, origin] = [this.resources(), this.origin()];
    return resources && origin ? getDestinationsForOrigin(origin.stationCode, resources) : resources?.stations.values;
  });
  /**
   * Guards the calendar and the search as well as the guests, because they need both ends of the
   * route.
   */
  protected readonly canSelectPassengerCounts = computed(() => !!this.origin() && !!this.destination());
  protected readonly passengers = computed(() => {
    const { adultCount, adultWithChildCount, childCount } = getConvertedPaxTypeCounts(this.passengerCount());
    return { types: getPassengerSearchCriteria(adultCount, adultWithChildCount, childCount) };
  });
  /** The first and last day; null until all dates are chosen. */
  protected readonly tripDays = computed(() => {
    const [departure, back] = this.dates();
    // A round trip with just a departure has no last day yet, so the result stays null. With the
    // dates 2027-06-11 and 2027-06-18, a round trip gives both days, but a one-way trip gives
    // 2027-06-11 twice and ignores the leftover return.
    const last = this.tripType() === 'roundTrip' ? back : departure;
    return departure && last ? ([departure, last] as const) : null;
  });
  protected readonly isComplete = computed(() => this.canSelectPassengerCounts() && !this.hasNoFlights() && !!this.tripDays());

  private readonly isCalendarRestyled = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.RestyleCalendar);
  private readonly isWide = mediaQuery('(width >= 48rem)');
  /** Phones always use the drawer. */
  protected readonly hasDrawer = computed(() => this.isCalendarRestyled() || !this.isWide());
  /** The date that the next tap in the open calendar sets. */
  protected readonly openDate = computed(() => {
    const calendar = this.calendar();
    if (!calendar?.isOpen()) return null;
    return calendar.selectingDepart() ? 'departure' : 'return';
  });
  private readonly datePickerState = signal(DatePickerState.Closed);
  private readonly hasNoFlights = computed(() => this.datePickerState() === DatePickerState.NoFlights);
  private readonly datesNotice = briefNotice();
  /** Whether the chosen day passed while the form was open. Stays true until the traveller opens the calendar. */
  private readonly hasDayPassed = signal(false);
  protected readonly datesMessage = computed(() => {
    // The order sets the priority: a route without flights hides the message about a passed day,
    // which hides the brief notice.
    if (this.hasNoFlights()) return 'Seasonal flights return soon';
    if (this.hasDayPassed()) return 'This day has passed. Please choose another.';
    return this.datesNotice.isShown() ? 'Select an origin and destination' : '';
  });

  protected readonly swapIcon = heroArrowsUpDown;
  protected readonly swaps = signal(0);

  constructor() {
    let filledIn: AvailabilityRequest | undefined;
    effect(() => {
      const request = this.initialRequest();
      // Waits for the resources, because station codes can't be turned into stations without them.
      // If the resources change later, the identity check keeps the same request from overwriting
      // what the traveller has entered since.
      if (!request || !this.resources() || request === filledIn) return;
      const startsOver = !!filledIn;
      filledIn = request;
      // Prefilling reads the origin, among others. Tracked, it would become a dependency and rerun
      // the effect whenever it changes.
      untracked(() => {
        this.prefillFromRequest(request);
        if (startsOver) this.guests().startOver();
      });
    });
  }

  /** What the form holds. */
  draft(): SearchDraft {
    // The trip type is added because endDate alone can't express it. A round trip from 2027-06-11
    // that lacks its return has endDate null, which prefillFromRequest() would otherwise read as a
    // one-way trip.
    return { ...this.request(), tripType: this.tripType() };
  }

  /** Called when the page is left, because the outlet keeps the page alive and its calendar would stay open. */
  closeCalendar() {
    this.calendar()?.close();
  }

  protected openCalendar(selectingDepart: boolean) {
    // Cleared first, since the message about a passed day would take precedence over the notice
    // shown below.
    this.hasDayPassed.set(false);
    if (this.canSelectPassengerCounts()) return this.calendar()?.show(selectingDepart);
    this.datesNotice.show();
    this.stationPickers()[this.origin() ? 1 : 0]?.focusInput();
  }

  /**
   * Leaves the dates alone. After a change to one-way a return may remain, which tripDays and
   * request() disregard, and it counts again after a change back.
   */
  protected updateTripType(tripType: SearchTripType) {
    this.tripType.set(tripType);
  }

  protected originSelected(station: Station | null) {
    this.origin.set(station);
    this.clearDates();
    const destination = this.destination()?.stationCode;
    // The list already belongs to the new origin, because destinationStations is computed from the
    // signal set above. A destination missing from it is cleared, and so is any destination while
    // there are no resources.
    if (!this.destinationStations()?.some(({ stationCode }) => stationCode === destination)) this.destination.set(null);
  }

  protected destinationSelected(station: Station | null) {
    this.destination.set(station);
    this.clearDates();
  }

  /**
   * Stores the state for isComplete and the message. A route without flights is also reported to
   * the error service, with its station codes and the device.
   */
  protected setDatePickerState(state: DatePickerState) {
    this.datePickerState.set(state);
    if (state !== DatePickerState.NoFlights) return;
    const { operatingSystemName: os, browserName: browser } = this.platform;
    const [origin, destination] = [this.origin()?.stationCode, this.destination()?.stationCode];
    this.errors.processError(new Error(`Seasonal flights return soon from ${origin} to ${destination}`), {
      platform: 'mobile',
      component: 'flight-search',
      os,
      browser,
    });
  }

  protected clickSwapStations() {
    const [origin, destination] = [this.origin(), this.destination()];
    this.swaps.update((count) => count + 1);
    // Must come before originSelected(), which compares the current destination with the new
    // origin's list. In the opposite order it would test the old destination, and the new one
    // would be set unchecked.
    this.destination.set(origin);
    this.originSelected(destination);
    this.analytics.sendFlightSearchUi('reverse airports');
  }

  protected search() {
    const [beginDate] = this.dates();
    if (!this.isComplete() || !beginDate) return;
    // The app may have been open for days.
    if (this.isOver(beginDate, this.origin())) return this.dropPassedDates();
    if (this.paxChangeError()) return this.warnOfAgeChange();
    this.searchSubmit.emit(this.request());
    // The search may have ended the former trip, and deleted its companions.
    this.guests().storeCompanions();
  }

  /**
   * Emits the past request itself, with the currency now chosen in the form, and not what
   * request() would build. Prefilling brings the fields into line with it.
   */
  protected onPastSearchSelected(request: AvailabilityRequest) {
    this.prefillFromRequest(request);
    this.pastSearchSubmit.emit(inCurrency(request, this.loyalty()));
    this.guests().storeCompanions();
  }

  protected toggleFlexibleDates() {
    this.flexibleSearch.updateFlexibleDatesSelected();
  }

  protected toggleBookWithTavroPoints() {
    this.tavroPointsSelected.update((isSelected) => !isSelected);
  }

  private request(): AvailabilityRequest {
    const [beginDate, endDate] = this.dates();
    // No signal of this class holds the codes, so they are carried over from the initial request.
    // Without codes the key is left out.
    const codes = this.initialRequest()?.codes;
    // Serves draft() too, so missing stations and a missing departure become empty strings;
    // search() rules these out beforehand. For a one-way trip, a leftover return is sent as null.
    const request = {
      origin: this.origin()?.stationCode ?? '',
      destination: this.destination()?.stationCode ?? '',
      beginDate: beginDate ?? '',
      endDate: (this.tripType() === 'roundTrip' && endDate) || null,
      passengers: this.passengers(),
      infantCount: this.passengerCount().infantCount,
      searchDestinationMacs: false,
      searchOriginMacs: false,
      ...SEARCH_SETTINGS,
      ...(codes && { codes }),
    };
    return inCurrency(request, this.loyalty());
  }

  /** Warns only once; the next press searches. */
  private warnOfAgeChange() {
    this.paxChangeError.set(false);
    void this.invalidGuests.warn();
  }

  private dropPassedDates() {
    // Without dates isComplete is false, so pressing search again does nothing until new dates are
    // chosen.
    this.dates.set([]);
    this.hasDayPassed.set(true);
  }

  private isOver(day: string, origin: Station | null) {
    // Strictly earlier, so today can still be searched. If it is 2027-06-11 at the origin,
    // 2027-06-10 is over but 2027-06-11 isn't.
    return dayOf(day) < dayOf(this.clock.today(origin?.stationCode));
  }

  private clearDates() {
    this.hasDayPassed.set(false);
    // Changing the origin and then the destination clears twice. Without this test the second call
    // would replace the remembered dates with an empty range.
    if (this.dates()[0]) this.lastDates.set(this.dates());
    this.dates.set([]);
  }

  /**
   * Sets the signals directly rather than through originSelected() and destinationSelected(),
   * which would clear dates. The origin has to be set before the dates, because isOver() needs it
   * to know the current day there.
   */
  private prefillFromRequest(request: SearchDraft) {
    const find = (code: string) => getStationsByStationCodes(this.resources(), [code])[0] ?? null;
    // Without an explicit trip type the dates decide: a departure without a return means one-way,
    // and no departure at all means a round trip.
    const { beginDate, endDate, tripType = beginDate && !endDate ? 'oneWay' : 'roundTrip' } = request;
    const destination = find(request.destination);
    // The preferred origin replaces an empty code. A code that matches no station leaves the
    // origin null instead.
    this.origin.set(request.origin ? find(request.origin) : (preferredOrigin(this.user(), this.resources(), destination) ?? null));
    this.destination.set(destination);
    this.tripType.set(tripType);
    // A link may contain days in the past.
    this.dates.set(this.isOver(beginDate, this.origin()) ? [] : [beginDate, endDate].filter(Boolean));
    this.lastDates.set(this.dates());
    const { infantCount = 0, ...counts } = getPaxCounts(request, null, beginDate);
    // Counts from outside may exceed what the counters allow: 12 adults and 30 children become 9
    // and 9.
    this.passengerCount.set(request.passengers.types.length ? withinLimits({ ...counts, infantCount }) : ONE_ADULT);
    this.paxChangeError.set(false);
    this.hasDayPassed.set(false);
  }
}
