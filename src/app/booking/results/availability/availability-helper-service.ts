import type { WritableSignal } from '@angular/core';
import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, ignoreElements, merge, of, Subject, switchMap, takeUntil, tap, throwError } from 'rxjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { getConvertedPaxTypeCounts, getPassengerSearchCriteria, getPaxCounts } from '../../../core/guests/guest-counts';
import type { Profile } from '../../../core/model/account';
import type { SeatCounts } from '../../../core/model/booking/bundle-seats';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import type { BuddyDiscount } from '../../../core/model/money/buddy-discount';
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
import { addPrices, infantTaxesOf, withBuddyDiscount } from '../fares/prices';
import { getSelectedFare } from '../fares/selected-fare';
import { LowFareEstimatesCacheService } from '../low-fares/low-fare-estimates-cache-service';
import type { PricedAvailability } from './cardholder-service';
import { CardholderService } from './cardholder-service';
import { InvalidGuestAlert } from './invalid-guest-alert';
import type { Results } from './kept-results';
import { KeptResults } from './kept-results';
import type { PreselectedFare } from './trip-direction';
import { hasInfantSeatsAvailable, TripDirection } from './trip-direction';

export interface SearchOptions {
  preselectedOutboundFare?: PreselectedFare | null;
  preselectedInboundFare?: PreselectedFare | null;
  /** Leaves out flights that don't fit the one chosen for the other way. */
  validateAgainstOtherJourney?: boolean;
  /** The guests of a booking that is being changed. */
  passengerKeys?: readonly string[];
  buddyDiscount?: Pick<BuddyDiscount, 'discountPercentage'> | null;
  /** From now on the search goes back to dollars whenever a booking is dropped. */
  watchBookingReset?: boolean;
  /** Finds nothing, rather than going over to dollars, on days without a fare in points. */
  keepsCurrency?: boolean;
}

const dayText = (day: DateLike | dayjs.Dayjs) => (dayjs.isDayjs(day) ? day : dayjs(readDate(day))).format(ISO_DATE_FORMAT);
/** They may make the same flights cheaper. */
const codesOf = ({ codes }: AvailabilityRequest) => [codes?.promotionCode, codes?.sourceOrganization].map((code) => code ?? '').join();
const NO_POINTS_FARES = new Error('Nothing is sold in points.');

/** The flight search in hand: what was asked, what was found, what it costs and what the traveller has chosen of it. */
@Injectable({ providedIn: 'root' })
export class AvailabilityHelperService {
  private readonly cardholder = inject(CardholderService);
  private readonly estimates = inject(LowFareEstimatesCacheService);
  private readonly stations = inject(StationDataAccessService);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly flags = inject(FeatureFlagService);
  private readonly invalidGuestAlert = inject(InvalidGuestAlert);
  private readonly router = inject(Router);

  readonly availabilityRequest = signal<AvailabilityRequest | null>(null);
  readonly isRoundTrip = computed(() => !!this.availabilityRequest()?.beginDate && !!this.availabilityRequest()?.endDate);
  /** The days shown, "YYYY-MM-DD". Without a way back there is a year's time for it. */
  readonly departureDate = signal<string | null>(null);
  readonly returnDate = signal<string | null>(null);
  readonly paxNeedingSeatCount = computed(() =>
    (this.availabilityRequest()?.passengers.types ?? []).reduce((sum, { count }) => sum + count, 0),
  );

  /** The currency of fares. */
  readonly loyaltyType = signal(LoyaltyFilter.MonetaryOnly);
  readonly loyaltyType$ = toObservable(this.loyaltyType);
  private readonly bundlePointsEnabled = this.flags.isEnabledSignal(FeatureFlag.BundlePoints);
  readonly displayBundlesAsPoints = computed(() => this.bundlePointsEnabled() && this.loyaltyType() === LoyaltyFilter.PointsOnly);

  private readonly found = signal<Availability | null>(null);
  readonly availability = this.found.asReadonly();
  private foundIn = LoyaltyFilter.MonetaryOnly;
  readonly isInternationalAvailability = computed(() =>
    journeysOf(this.found()).some(({ segments }) => segments.some((each) => each.international)),
  );
  readonly isCardholderDiscount = computed(() => this.cardholder.getIsCardholderDiscount(this.loyaltyType()));
  /** By station code. */
  readonly stationInformation = signal<StationInformationMap>({});
  /** By journey key; only for planes that stop on the way. */
  readonly openSeatCounts = signal<Partial<Record<string, SeatCounts>>>({});

  private readonly terms = {
    guests: this.paxNeedingSeatCount,
    bundlesAsPoints: this.displayBundlesAsPoints,
    cardholder: this.cardholder,
    priceOf: (availability: Availability, journey: AvailabilityJourney, bundleCode?: string) =>
      getSelectedFare(availability, journey, bundleCode, this.router.parseUrl(this.router.url).queryParamMap.has('travelPro')),
  };
  readonly outbound = new TripDirection(this.terms);
  readonly inbound = new TripDirection(this.terms);
  readonly total = computed(() => addPrices(this.outbound.total(), this.inbound.total()));

  readonly isLoadingAvailability = signal(false);
  /** The prices of the other currency are on their way. */
  readonly isLoading = signal(false);
  /** Ends the load before: what the traveller asked last counts. */
  private readonly newerLoad = new Subject<void>();
  private readonly kept = new KeptResults();
  private options: SearchOptions = {};
  private followsBookingResets = false;

  constructor() {
    this.store.bookingReset$.pipe(takeUntilDestroyed()).subscribe(() => {
      if (this.followsBookingResets) this.loyaltyType.set(LoyaltyFilter.MonetaryOnly);
    });
  }

  direction(isOutbound: boolean) {
    return isOutbound ? this.outbound : this.inbound;
  }

  /** Begins a search, and searches as `getData` does. */
  setUp(request: AvailabilityRequest, options: SearchOptions = {}): Observable<Availability> {
    return defer(() => {
      this.options = { validateAgainstOtherJourney: true, ...options };
      this.followsBookingResets ||= options.watchBookingReset ?? true;
      this.outbound.preselectedFare = options.preselectedOutboundFare ?? null;
      this.inbound.preselectedFare = options.preselectedInboundFare ?? null;
      const [origin, destination] = [request.origin.toUpperCase(), request.destination.toUpperCase()];
      const types = request.passengers.types.map(({ type, count }) => ({ type, count: Number(count) }));
      this.availabilityRequest.set({ ...request, origin, destination, passengers: { ...request.passengers, types } });
      this.departureDate.set(dayText(request.beginDate));
      this.returnDate.set(dayText(this.isRoundTrip() ? request.endDate : dayjs().add(1, 'year')));
      this.describeStations([origin, destination]);
      return this.getData();
    });
  }

  /**
   * Searches the flights. Emits when they are there and completes when the prices of the days around are there too; without any flight it
   * only completes. A newer search ends an older one, and so does leaving the stream early.
   */
  getData(loadLowFares = true): Observable<Availability> {
    return this.asNewest(this.isLoadingAvailability, () => this.load(this.isLoadingAvailability, loadLowFares));
  }

  /** Searches another day for one way. Delivers nothing when the guests are too many infants by then: an alert tells. */
  dateChanged(day: DateLike, isOutbound = true, loadLowFares = false): Observable<Availability> {
    return this.asNewest(this.isLoadingAvailability, () => {
      // The flights of the day before must not be bought for this one.
      this.direction(isOutbound).clear();
      this.updateFlightDates(day, isOutbound);
      this.resetLoyaltyData();
      const request = this.availabilityRequest();
      if (!request) return EMPTY;
      const [beginDate, endDate] = [this.departureDate() ?? dayText(dayjs()), this.isRoundTrip() ? this.returnDate() : null];
      return this.storage.getItem<Profile[]>(AppStorageKey.SelectedCompanions).pipe(
        switchMap((companions) => {
          const guests = getConvertedPaxTypeCounts(getPaxCounts(request, companions, endDate ?? beginDate));
          const { adultCount, adultWithChildCount, childCount, infantCount = 0 } = guests;
          if (infantCount > adultCount + adultWithChildCount) {
            void this.invalidGuestAlert.open();
            return EMPTY;
          }
          const types = getPassengerSearchCriteria(adultCount, adultWithChildCount, childCount);
          this.availabilityRequest.set({ ...request, beginDate, endDate, infantCount, passengers: { ...request.passengers, types } });
          return this.load(this.isLoadingAvailability, loadLowFares);
        }),
      );
    });
  }

  /** Neither way may overtake the other. */
  updateFlightDates(day: DateLike, isOutbound: boolean) {
    const [date, departure, back] = [dayText(day), this.departureDate() ?? '', this.returnDate() ?? ''];
    const isLimited = this.options.validateAgainstOtherJourney && this.isRoundTrip();
    if (isOutbound) this.departureDate.set(isLimited && date > back ? back : date);
    else this.returnDate.set(isLimited && date < departure ? departure : date);
  }

  /**
   * Shows fares in dollars or in points from now on. With `refresh` the stream returned brings the flights at those prices; when that
   * fails, the old prices stand, and so does their currency.
   */
  changeLoyalty(loyalty: LoyaltyFilter, refresh = false, loadLowFares = false): Observable<Availability> {
    const before = this.loyaltyType();
    this.loyaltyType.set(loyalty);
    if (!refresh) return EMPTY;
    return this.syncLoyaltyAvailability(loadLowFares).pipe(
      catchError((error: unknown) => {
        this.loyaltyType.set(before);
        this.showLowFares();
        return throwError(() => error);
      }),
    );
  }

  /** Shows the results kept in the current currency, or searches them. */
  syncLoyaltyAvailability(loadLowFares = true): Observable<Availability> {
    return this.asNewest(this.isLoading, () => {
      const kept = this.kept.in(this.loyaltyType());
      const { availability, preDiscountAvailability = null, outboundLowFares = [], inboundLowFares = [] } = kept;
      if (!availability || !outboundLowFares.length || (this.isRoundTrip() && !inboundLowFares.length))
        return this.load(this.isLoading, loadLowFares);
      this.store.availabilitySubject.next(availability);
      this.show({ availability, preDiscountAvailability });
      this.showLowFares();
      return EMPTY;
    });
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
    return this.kept.in(loyalty);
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
    const [before, availability] = [this.availabilityRequest(), this.found()];
    const isSame = before && isSameSearch(before, request) && codesOf(before) === codesOf(request);
    const isFound = isSame && availability && this.foundIn === this.loyaltyType();
    if (!isFound) return this.resetValuesForJourney(isOutbound);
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
    this.newerLoad.next();
    this.found.set(null);
    this.availabilityRequest.set(null);
    this.estimates.resetCache();
    this.cardholder.preDiscountAvailability.set(null);
  }

  /** Forgets the results kept in both currencies. */
  resetLoyaltyData() {
    this.kept.clear();
  }

  private resetDirection(isOutbound: boolean) {
    const direction = this.direction(isOutbound);
    direction.clear();
    direction.preselectedFare = null;
    (isOutbound ? this.departureDate : this.returnDate).set(null);
  }

  private asNewest<T>(isLoading: WritableSignal<boolean>, work: () => Observable<T>): Observable<T> {
    return defer(() => {
      this.newerLoad.next();
      isLoading.set(true);
      return work().pipe(
        takeUntil(this.newerLoad),
        finalize(() => isLoading.set(false)),
      );
    });
  }

  private load(isLoading: WritableSignal<boolean>, loadLowFares: boolean): Observable<Availability> {
    const request = this.availabilityRequest();
    if (!request) return throwError(() => new Error('this.availabilityRequest was not populated'));
    const loyalty = this.loyaltyType();
    isLoading.set(true);
    const flights = this.loadFlights({ ...request, filters: { ...request.filters, loyalty } }, loyalty).pipe(
      // The days around may take longer.
      finalize(() => isLoading.set(false)),
    );
    return merge(flights, loadLowFares ? this.loadLowFares(request, loyalty) : EMPTY).pipe(
      catchError((error: unknown) => {
        if (error !== NO_POINTS_FARES) return throwError(() => error);
        this.loyaltyType.set(LoyaltyFilter.MonetaryOnly);
        return this.load(isLoading, loadLowFares);
      }),
    );
  }

  private loadFlights(request: AvailabilityRequest, loyalty: LoyaltyFilter): Observable<Availability> {
    const { passengerKeys = [], buddyDiscount, keepsCurrency } = this.options;
    const { codes } = request;
    return this.cardholder.getAvailability(request, passengerKeys).pipe(
      switchMap((found) => {
        // A search that fails is made again without its codes. The trip must be sold as it was found.
        if (request.codes !== codes) this.availabilityRequest.update((inHand) => inHand && { ...inHand, codes: request.codes });
        const hasFares = !!found.availability.faresAvailable?.length;
        if (!hasFares && loyalty === LoyaltyFilter.PointsOnly && !keepsCurrency) return throwError(() => NO_POINTS_FARES);
        if (buddyDiscount) {
          found.availability = withBuddyDiscount(found.availability, buddyDiscount.discountPercentage, this.paxNeedingSeatCount());
          this.store.availabilitySubject.next(found.availability);
        }
        this.kept.keep(loyalty, found);
        this.show(found);
        return hasFares ? of(found.availability) : EMPTY;
      }),
    );
  }

  private show({ availability, preDiscountAvailability }: PricedAvailability) {
    const request = this.availabilityRequest()!;
    this.cardholder.preDiscountAvailability.set(preDiscountAvailability);
    this.found.set(availability);
    this.foundIn = this.loyaltyType();
    if (this.flags.isEnabledSync(FeatureFlag.InfantTaxes)) {
      const [outbound, inbound] = infantTaxesOf(availability, request.infantCount ?? 0);
      this.outbound.infantTaxesAmount.set(outbound);
      this.inbound.infantTaxesAmount.set(this.isRoundTrip() ? inbound : 0);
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
      !this.options.validateAgainstOtherJourney || !first || !second || first.designator.arrival < second.designator.departure;
    this.outbound.show(availability, out, (journey) => fit(journey, this.inbound.selectedJourney()));
    this.inbound.show(availability, back, (journey) => fit(this.outbound.selectedJourney(), journey));
    this.persistOriginalPointsPrice();
    this.describeStations(getStationCodesOfJourneys([...out, ...back]));
  }

  private loadLowFares(request: AvailabilityRequest, loyalty: LoyaltyFilter): Observable<never> {
    return this.estimates.load(request, loyalty === LoyaltyFilter.PointsOnly).pipe(
      tap((found) => this.kept.keep(loyalty, found)),
      ignoreElements(),
    );
  }

  private showLowFares() {
    this.estimates.show(this.kept.in(this.loyaltyType()), this.loyaltyType() === LoyaltyFilter.PointsOnly);
  }

  /** Looks up the stations that are still nameless. Until then, and without an answer, their codes stand for them. */
  private describeStations(codes: readonly string[]) {
    const unknown = codes.filter((code) => !this.stationInformation()[code]);
    if (!unknown.length) return;
    this.stations.getStationInformation(unknown).subscribe({
      next: (found) => this.stationInformation.update((known) => ({ ...known, ...found })),
      error: () => {
        // It was reported on its way.
      },
    });
  }
}
