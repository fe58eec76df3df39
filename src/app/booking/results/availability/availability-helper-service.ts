import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, map, of, switchMap, tap, throwError } from 'rxjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { getConvertedPaxTypeCounts, getPassengerSearchCriteria, getPaxCounts } from '../../../core/guests/guest-counts';
import type { Profile } from '../../../core/model/account';
import type { SeatCounts } from '../../../core/model/booking/bundle-seats';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import type { StationInformationMap } from '../../../core/model/resources';
import type { DateLike } from '../../../core/model/time/calendar-day';
import { readDate } from '../../../core/model/time/calendar-day';
import { StoreService } from '../../../core/state/store-service';
import { getStationCodesOfJourneys } from '../../../core/stations/station-codes';
import { StationDataAccessService } from '../../../core/stations/station-data-access-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { isSameSearch } from '../../search/past-searches';
import { addPrices, infantTaxesOf } from '../fares/prices';
import { getSelectedFare } from '../fares/selected-fare';
import { LowFareEstimatesCacheService } from '../low-fares/low-fare-estimates-cache-service';
import { CardholderService } from './cardholder-service';
import type { LoadOptions } from './flight-loads';
import { FlightLoads } from './flight-loads';
import { InvalidGuestAlert } from './invalid-guest-alert';
import type { Results } from './kept-results';
import type { PricedAvailability } from './search-record';
import { SearchRecord } from './search-record';
import type { PreselectedFare } from './trip-direction';
import { hasInfantSeatsAvailable, TripDirection } from './trip-direction';

export interface SearchOptions extends LoadOptions {
  preselectedOutboundFare?: PreselectedFare | null;
  preselectedInboundFare?: PreselectedFare | null;
  /** Leaves out flights that don't fit the one chosen for the other way. */
  validateAgainstOtherJourney?: boolean;
  /** From now on the next search begins in dollars whenever a booking is dropped. */
  watchBookingReset?: boolean;
}

const dayText = (day: DateLike | dayjs.Dayjs) => (dayjs.isDayjs(day) ? day : dayjs(readDate(day))).format(ISO_DATE_FORMAT);
/** They may make the same flights cheaper. */
const codesOf = ({ codes }: AvailabilityRequest) => [codes?.promotionCode, codes?.sourceOrganization].map((code) => code ?? '').join();

/** The flight search in hand: what was asked, what was found, what it costs and what the traveller has chosen of it. */
@Injectable({ providedIn: 'root' })
export class AvailabilityHelperService {
  private readonly record = inject(SearchRecord);
  private readonly loads = inject(FlightLoads);
  private readonly cardholder = inject(CardholderService);
  private readonly estimates = inject(LowFareEstimatesCacheService);
  private readonly stations = inject(StationDataAccessService);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly flags = inject(FeatureFlagService);
  private readonly invalidGuestAlert = inject(InvalidGuestAlert);

  /** With its codes and its currency. */
  readonly availabilityRequest = this.record.request;
  readonly isRoundTrip = computed(() => !!this.availabilityRequest()?.beginDate && !!this.availabilityRequest()?.endDate);
  private readonly departure = signal<string | null>(null);
  private readonly return = signal<string | null>(null);
  /** The days shown, "YYYY-MM-DD". Without a way back there is a year's time for it. */
  readonly departureDate = this.departure.asReadonly();
  readonly returnDate = this.return.asReadonly();
  readonly paxNeedingSeatCount = computed(() =>
    (this.availabilityRequest()?.passengers.types ?? []).reduce((sum, { count }) => sum + count, 0),
  );

  /** The currency of fares. */
  readonly loyaltyType = this.record.currency;
  private readonly bundlePointsEnabled = this.flags.isEnabledSignal(FeatureFlag.BundlePoints);
  readonly displayBundlesAsPoints = computed(() => this.bundlePointsEnabled() && this.loyaltyType() === LoyaltyFilter.PointsOnly);

  readonly availability = computed(() => this.record.found()?.availability ?? null);
  readonly isInternationalAvailability = computed(() =>
    journeysOf(this.availability()).some(({ segments }) => segments.some((each) => each.international)),
  );
  readonly isCardholderDiscount = computed(() => this.cardholder.getIsCardholderDiscount(this.loyaltyType()));
  private readonly described = signal<StationInformationMap>({});
  /** By station code. */
  readonly stationInformation = this.described.asReadonly();
  private readonly openSeats = signal<Partial<Record<string, SeatCounts>>>({});
  /** By journey key; only for planes that stop on the way. */
  readonly openSeatCounts = this.openSeats.asReadonly();

  private readonly terms = {
    guests: this.paxNeedingSeatCount,
    bundlesAsPoints: this.displayBundlesAsPoints,
    cardholder: this.cardholder,
    priceOf: (availability: Availability, journey: AvailabilityJourney, bundleCode?: string) =>
      getSelectedFare(availability, journey, bundleCode, !!this.availabilityRequest()?.codes?.sourceOrganization),
  };
  readonly outbound = new TripDirection(this.terms);
  readonly inbound = new TripDirection(this.terms);
  readonly total = computed(() => addPrices(this.outbound.total(), this.inbound.total()));

  readonly isLoadingAvailability = this.loads.isSearching;
  /** The prices of the other currency are on their way. */
  readonly isLoading = this.loads.isRepricing;
  private validatesWays = true;
  private followsBookingResets = false;

  constructor() {
    this.store.bookingReset$
      .pipe(
        // A search in hand stays what it is, and so do its prices.
        filter(() => this.followsBookingResets && !this.availabilityRequest()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.record.write({ currency: LoyaltyFilter.MonetaryOnly }));
    this.cardholder.pointsChanged$
      .pipe(
        filter(() => !!this.availability() && this.loyaltyType() === LoyaltyFilter.PointsOnly),
        switchMap(() => {
          this.resetLoyaltyData();
          // Without an answer the flights are sold at the prices that are still shown.
          return this.syncLoyaltyAvailability().pipe(catchError(() => EMPTY));
        }),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  direction(isOutbound: boolean) {
    return isOutbound ? this.outbound : this.inbound;
  }

  /** Begins a search, and searches as `getData` does. Without a currency of its own it is in that of the search before. */
  setUp(request: AvailabilityRequest, options: SearchOptions = {}): Observable<Availability> {
    return defer(() => {
      this.loads.options = options;
      this.validatesWays = options.validateAgainstOtherJourney ?? true;
      this.followsBookingResets ||= options.watchBookingReset ?? true;
      this.outbound.preselectedFare = options.preselectedOutboundFare ?? null;
      this.inbound.preselectedFare = options.preselectedInboundFare ?? null;
      const [origin, destination] = [request.origin.toUpperCase(), request.destination.toUpperCase()];
      const types = request.passengers.types.map(({ type, count }) => ({ type, count: Number(count) }));
      this.record.begin({ ...request, origin, destination, passengers: { ...request.passengers, types } }, !options.passengerKeys?.length);
      this.departure.set(dayText(request.beginDate));
      this.return.set(dayText(this.isRoundTrip() ? request.endDate : dayjs().add(1, 'year')));
      this.describeStations([origin, destination]);
      return this.getData();
    });
  }

  /**
   * Searches the flights. Emits when they are there and completes when the prices of the days around are there too; without any flight it
   * only completes. A newer search ends an older one, and so does leaving the stream early.
   */
  getData(loadLowFares = true): Observable<Availability> {
    return this.shown(this.loads.search(loadLowFares));
  }

  /** Searches another day for one way. Delivers nothing when the guests are too many infants by then: an alert tells. */
  dateChanged(day: DateLike, isOutbound = true, loadLowFares = false): Observable<Availability> {
    return this.shown(this.loads.search(loadLowFares, () => this.moveTo(day, isOutbound)));
  }

  /** Neither way may overtake the other. */
  updateFlightDates(day: DateLike, isOutbound: boolean) {
    const [date, departure, back] = [dayText(day), this.departureDate() ?? '', this.returnDate() ?? ''];
    const isLimited = this.validatesWays && this.isRoundTrip();
    if (isOutbound) this.departure.set(isLimited && date > back ? back : date);
    else this.return.set(isLimited && date < departure ? departure : date);
  }

  /**
   * Shows fares in dollars or in points from now on. With `refresh` the stream returned brings the flights at those prices; when that
   * fails, the old prices stand, and so does their currency. Without it, flights found at other prices are forgotten.
   */
  changeLoyalty(loyalty: LoyaltyFilter, refresh = false, loadLowFares = false): Observable<Availability> {
    const before = this.loyaltyType();
    this.record.write({ currency: loyalty });
    if (!refresh) {
      if (!this.isPricedIn(loyalty)) this.forgetFlights();
      return EMPTY;
    }
    return this.syncLoyaltyAvailability(loadLowFares).pipe(
      catchError((error: unknown) => {
        this.record.write({ currency: before });
        this.loads.showLowFares();
        return throwError(() => error);
      }),
    );
  }

  /** Shows the results kept in the current currency, or searches them. */
  syncLoyaltyAvailability(loadLowFares = true): Observable<Availability> {
    return this.shown(this.loads.reprice(loadLowFares));
  }

  /** Keeps what guests without the airline's credit card would pay, for the payment page. */
  persistOriginalPointsPrice() {
    const inbound = this.inbound.selectedJourney() ? this.inbound.originalFare() : undefined;
    this.cardholder.persistOriginalPointsPrice(
      this.paxNeedingSeatCount(),
      this.displayBundlesAsPoints(),
      this.outbound.originalFare(),
      inbound,
    );
  }

  /** The last results in a currency. */
  resultsIn(loyalty: LoyaltyFilter): Results {
    return this.loads.in(loyalty);
  }

  /** Takes the seats that are free all the way on a plane that stops. */
  keepOpenSeats(journeyKey: string, counts: SeatCounts) {
    this.openSeats.update((known) => ({ ...known, [journeyKey]: counts }));
  }

  resetValues() {
    this.resetValuesForNewAvailability();
    this.resetDirection(true);
    this.resetDirection(false);
    this.resetLoyaltyData();
  }

  /**
   * Begins the choice of one way. What was found for the same search before stays on offer until the new flights are there, and so do the
   * choices: a page on its way out may still show them.
   */
  beginChoice(request: AvailabilityRequest, isOutbound: boolean) {
    const [before, availability] = [this.record.ownRequest(), this.availability()];
    if (!before) return this.resetValues();
    const isSame = isSameSearch(before, request) && codesOf(before) === codesOf(request);
    if (!isSame || !availability || !this.isPricedIn(request.filters?.loyalty ?? this.loyaltyType()))
      return this.resetValuesForJourney(isOutbound);
    // The way back may have been chosen for another way out.
    if (isOutbound) this.inbound.choose(null);
    this.offer(availability);
    this.resetLoyaltyData();
  }

  /** Begins the choice of one way anew; the way out stays chosen while the way back is. */
  resetValuesForJourney(isOutbound: boolean) {
    if (isOutbound) return this.resetValues();
    this.resetValuesForNewAvailability();
    this.resetDirection(false);
  }

  resetValuesForNewAvailability() {
    this.loads.stop();
    this.record.write({ request: null, found: null });
    this.estimates.resetCache();
  }

  /** Forgets the results kept in both currencies. */
  resetLoyaltyData() {
    this.loads.clear();
  }

  private resetDirection(isOutbound: boolean) {
    const direction = this.direction(isOutbound);
    direction.clear();
    direction.preselectedFare = null;
    (isOutbound ? this.departure : this.return).set(null);
  }

  private isPricedIn(loyalty: LoyaltyFilter) {
    const found = this.record.found();
    return !!found && (found.currency === LoyaltyFilter.PointsOnly) === (loyalty === LoyaltyFilter.PointsOnly);
  }

  private forgetFlights() {
    this.record.write({ found: null });
    this.outbound.clear();
    this.inbound.clear();
  }

  /** Counts the guests by their age on the new day. Delivers nothing when the infants among them are too many. */
  private moveTo(day: DateLike, isOutbound: boolean): Observable<unknown> {
    // The flights of the day before must not be bought for this one.
    this.direction(isOutbound).clear();
    this.updateFlightDates(day, isOutbound);
    this.resetLoyaltyData();
    const request = this.availabilityRequest();
    if (!request) return EMPTY;
    const [beginDate, endDate] = [this.departureDate() ?? dayText(dayjs()), this.isRoundTrip() ? this.returnDate() : null];
    if (this.loads.options.passengerKeys?.length) {
      // The guests of a booked trip are known: the companions on the device are those of the next one.
      this.record.write({ request: { ...request, beginDate, endDate } });
      return of(null);
    }
    return this.storage.getItem<Profile[]>(AppStorageKey.SelectedCompanions).pipe(
      switchMap((companions) => {
        const guests = getConvertedPaxTypeCounts(getPaxCounts(request, companions, endDate ?? beginDate));
        const { adultCount, adultWithChildCount, childCount, infantCount = 0 } = guests;
        if (infantCount > adultCount + adultWithChildCount) {
          void this.invalidGuestAlert.open();
          return EMPTY;
        }
        const types = getPassengerSearchCriteria(adultCount, adultWithChildCount, childCount);
        this.record.write({ request: { ...request, beginDate, endDate, infantCount, passengers: { ...request.passengers, types } } });
        return of(null);
      }),
    );
  }

  /** Shows whatever is found, and delivers flights that are sold. */
  private shown(found$: Observable<PricedAvailability>): Observable<Availability> {
    return found$.pipe(
      map(({ availability }) => availability),
      tap((availability) => this.show(availability)),
      filter(({ faresAvailable }) => !!faresAvailable?.length),
    );
  }

  private show(availability: Availability) {
    if (this.flags.isEnabledSync(FeatureFlag.InfantTaxes)) {
      const [outbound, inbound] = infantTaxesOf(availability, this.availabilityRequest()!.infantCount ?? 0);
      this.outbound.addInfantTaxes(outbound);
      this.inbound.addInfantTaxes(this.isRoundTrip() ? inbound : 0);
    }
    this.offer(availability);
  }

  /** Lists the flights that the traveller can take. */
  private offer(availability: Availability) {
    const request = this.availabilityRequest()!;
    const [out = [], back = []] = (availability.results ?? []).map((result) =>
      journeysOf({ results: [result] }).filter((journey) => journey.fares.length && hasInfantSeatsAvailable(request, journey)),
    );
    const fit = (first: AvailabilityJourney | undefined, second: AvailabilityJourney | undefined) =>
      !this.validatesWays || !first || !second || first.designator.arrival < second.designator.departure;
    this.outbound.show(availability, out, (journey) => fit(journey, this.inbound.selectedJourney()));
    this.inbound.show(availability, back, (journey) => fit(this.outbound.selectedJourney(), journey));
    this.persistOriginalPointsPrice();
    this.describeStations(getStationCodesOfJourneys([...out, ...back]));
  }

  /** Looks up the stations that are still nameless. Until then, and without an answer, their codes stand for them. */
  private describeStations(codes: readonly string[]) {
    const unknown = codes.filter((code) => !this.stationInformation()[code]);
    if (!unknown.length) return;
    this.stations.getStationInformation(unknown).subscribe({
      next: (found) => this.described.update((known) => ({ ...known, ...found })),
      error: () => {
        // It was reported on its way.
      },
    });
  }
}
