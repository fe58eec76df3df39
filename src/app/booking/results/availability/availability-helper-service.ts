import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, map, of, switchMap, tap, throwError } from 'rxjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import type { SeatCounts } from '../../../core/model/booking/bundle-seats';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { roundAmount } from '../../../core/model/money/amounts';
import type { StationInformationMap } from '../../../core/model/resources';
import type { DateLike } from '../../../core/model/time/calendar-day';
import { readDate } from '../../../core/model/time/calendar-day';
import { StoreService } from '../../../core/state/store-service';
import { getStationCodesOfJourneys } from '../../../core/stations/station-codes';
import { StationDataAccessService } from '../../../core/stations/station-data-access-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { StorageService } from '../../../platform/storage/storage-service';
import { moveSearch } from '../../search/guests/move-search';
import { isSameSearch } from '../../search/past-searches';
import { addPrices, infantTaxesByDirection } from '../fares/prices';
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
  /** Leaves out flights that don't fit the chosen flight in the other direction. */
  validateAgainstOtherJourney?: boolean;
  /** From now on, dropping a booking makes the next search start in dollars. */
  watchBookingReset?: boolean;
}

const dayText = (day: DateLike | dayjs.Dayjs) => (dayjs.isDayjs(day) ? day : dayjs(readDate(day))).format(ISO_DATE_FORMAT);
/** Codes can make the same flights cheaper. */
const codesOf = ({ codes }: AvailabilityRequest) => [codes?.promotionCode, codes?.sourceOrganization].map((code) => code ?? '').join();

/** The current flight search: the request, the results, their prices and the traveller's choices. */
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

  /** Includes the codes and the currency. */
  readonly availabilityRequest = this.record.request;
  readonly isRoundTrip = computed(() => !!this.availabilityRequest()?.beginDate && !!this.availabilityRequest()?.endDate);
  private readonly departure = signal<string | null>(null);
  private readonly return = signal<string | null>(null);
  /** The days shown, as "YYYY-MM-DD". Without a return flight, the return date is a year from today. */
  readonly departureDate = this.departure.asReadonly();
  readonly returnDate = this.return.asReadonly();
  readonly paxNeedingSeatCount = computed(() =>
    (this.availabilityRequest()?.passengers.types ?? []).reduce((sum, { count }) => sum + count, 0),
  );
  /** Whether the trip costs more than the price for one guest. A lap infant only pays taxes, which that price doesn't include. */
  readonly hasSeveralPayers = computed(() => this.paxNeedingSeatCount() + (this.availabilityRequest()?.infantCount ?? 0) > 1);

  /** The currency of the fares. */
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
  /** By journey key, only for flights with a stop on the same plane. */
  readonly openSeatCounts = this.openSeats.asReadonly();
  private readonly includesInfantTaxes = this.flags.isEnabledSignal(FeatureFlag.InfantTaxes);
  /** What each lap infant pays, by journey key. */
  private readonly quotedInfantTaxes = signal<Partial<Record<string, number>>>({});

  private readonly terms = {
    guests: this.paxNeedingSeatCount,
    currency: this.loyaltyType,
    bundlesAsPoints: this.displayBundlesAsPoints,
    openSeats: this.openSeatCounts,
    cardholder: this.cardholder,
  };
  readonly outbound = new TripDirection({ ...this.terms, infantTaxesOn: (journeyKey) => this.infantTaxesOn(journeyKey, true) });
  readonly inbound = new TripDirection({ ...this.terms, infantTaxesOn: (journeyKey) => this.infantTaxesOn(journeyKey, false) });
  readonly total = computed(() => addPrices(this.outbound.total(), this.inbound.total()));

  readonly isLoadingAvailability = this.loads.isSearching;
  /** Whether the prices in the other currency are loading. */
  readonly isLoading = this.loads.isRepricing;
  private validatesWays = true;
  private followsBookingResets = false;

  constructor() {
    this.store.bookingReset$
      .pipe(
        // A current search keeps its currency and prices.
        filter(() => this.followsBookingResets && !this.availabilityRequest()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.record.write({ currency: LoyaltyFilter.MonetaryOnly }));
    this.cardholder.pointsChanged$
      .pipe(
        filter(() => !!this.availability() && this.loyaltyType() === LoyaltyFilter.PointsOnly),
        switchMap(() => {
          this.resetLoyaltyData();
          // If this fails, the displayed prices still apply.
          return this.syncLoyaltyAvailability().pipe(catchError(() => EMPTY));
        }),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  direction(isOutbound: boolean) {
    return isOutbound ? this.outbound : this.inbound;
  }

  /** Starts a search and loads it like `getData`. If the request has no currency, the one of the previous search is kept. */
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
   * Searches for flights. Emits when they arrive and completes when the prices of nearby days have arrived too; without any flights it only
   * completes. A newer search cancels this one, and so does unsubscribing.
   */
  getData(loadLowFares = true): Observable<Availability> {
    return this.shown(this.loads.search(loadLowFares));
  }

  /** Searches another day for one direction. Completes without a value, after an alert, if there would then be too many infants. */
  dateChanged(day: DateLike, isOutbound = true, loadLowFares = false): Observable<Availability> {
    return this.shown(this.loads.search(loadLowFares, () => this.moveTo(day, isOutbound)));
  }

  /** Never lets the return precede the departure. */
  updateFlightDates(day: DateLike, isOutbound: boolean) {
    const [date, departure, back] = [dayText(day), this.departureDate() ?? '', this.returnDate() ?? ''];
    const isLimited = this.validatesWays && this.isRoundTrip();
    if (isOutbound) this.departure.set(isLimited && date > back ? back : date);
    else this.return.set(isLimited && date < departure ? departure : date);
  }

  /**
   * Switches fares to dollars or points. With `refresh`, the returned stream loads the flights at the new prices; if that fails, the old
   * currency and prices remain. Without it, flights with prices in another currency are dropped.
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

  /** Shows the stored results in the current currency, or searches for them. */
  syncLoyaltyAvailability(loadLowFares = true): Observable<Availability> {
    return this.shown(this.loads.reprice(loadLowFares));
  }

  /** Stores the prices without the airline's credit card for the payment page. */
  persistOriginalPointsPrice() {
    const inbound = this.inbound.selectedJourney() ? this.inbound.originalFare() : undefined;
    this.cardholder.persistOriginalPointsPrice(
      this.paxNeedingSeatCount(),
      this.displayBundlesAsPoints(),
      this.outbound.originalFare(),
      inbound,
    );
  }

  resultsIn(loyalty: LoyaltyFilter): Results {
    return this.loads.in(loyalty);
  }

  /** Stores how many seats are free on every leg of a flight with stops. */
  keepOpenSeats(journeyKey: string, counts: SeatCounts) {
    this.openSeats.update((known) => ({ ...known, [journeyKey]: counts }));
  }

  /** Stores what each lap infant pays in taxes on a flight. */
  keepInfantTaxes(journeyKey: string, amount: number) {
    this.quotedInfantTaxes.update((known) => ({ ...known, [journeyKey]: amount }));
  }

  resetValues() {
    this.resetValuesForNewAvailability();
    this.resetDirection(true);
    this.resetDirection(false);
    this.resetLoyaltyData();
  }

  /**
   * Starts the choice for one direction. If the search is unchanged, its previous results stay on offer until new ones arrive, and so do
   * the choices, because a page that is sliding away may still show them.
   */
  beginChoice(request: AvailabilityRequest, isOutbound: boolean) {
    const [before, availability] = [this.record.ownRequest(), this.availability()];
    if (!before) return this.resetValues();
    const isSame = isSameSearch(before, request) && codesOf(before) === codesOf(request);
    if (!isSame || !availability || !this.isPricedIn(request.filters?.loyalty ?? this.loyaltyType()))
      return this.resetValuesForJourney(isOutbound);
    // The return flight may have been chosen to fit a different outbound flight.
    if (isOutbound) this.inbound.choose(null);
    this.offer(availability);
    this.resetLoyaltyData();
  }

  /** Restarts the choice for one direction. Restarting the return choice keeps the outbound one. */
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

  /** Drops the stored results in both currencies. */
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

  /** Recounts the guests by their ages on the new day. Completes without a value if there are too many infants. */
  private moveTo(day: DateLike, isOutbound: boolean): Observable<unknown> {
    // The previous day's flights must not be sold for this one.
    this.direction(isOutbound).clear();
    this.updateFlightDates(day, isOutbound);
    this.resetLoyaltyData();
    const request = this.availabilityRequest();
    if (!request) return EMPTY;
    const [beginDate, endDate] = [this.departureDate() ?? dayText(dayjs()), this.isRoundTrip() ? this.returnDate() : null];
    if (this.loads.options.passengerKeys?.length) {
      // The guests of a booked trip are fixed. The companions on the device belong to the next trip.
      this.record.write({ request: { ...request, beginDate, endDate } });
      return of(null);
    }
    const moved = moveSearch(request, { beginDate, endDate });
    if (!moved) {
      void this.invalidGuestAlert.open();
      return EMPTY;
    }
    this.record.write({ request: moved });
    return of(null);
  }

  /** Shows all results, but emits only if there are fares. */
  private shown(found$: Observable<PricedAvailability>): Observable<Availability> {
    return found$.pipe(
      map(({ availability }) => availability),
      tap((availability) => this.offer(availability)),
      filter(({ faresAvailable }) => !!faresAvailable?.length),
    );
  }

  /** The search results include the taxes on all lap infants, or there is a quote for each flight. */
  private infantTaxesOn(journeyKey: string | undefined, isOutbound: boolean): number | null {
    const [availability, infants] = [this.availability(), this.availabilityRequest()?.infantCount ?? 0];
    if (!infants || (!isOutbound && !this.isRoundTrip())) return 0;
    if (!availability) return null;
    if (this.includesInfantTaxes()) return infantTaxesByDirection(availability, infants)[isOutbound ? 0 : 1];
    if (!journeyKey || !this.isInternationalAvailability()) return 0;
    const amount = this.quotedInfantTaxes()[journeyKey];
    return amount === undefined ? null : roundAmount(amount * infants);
  }

  /** Lists the flights the traveller can choose. */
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

  /** Looks up the stations whose names aren't known yet. Their codes are shown until then, or if this fails. */
  private describeStations(codes: readonly string[]) {
    const unknown = codes.filter((code) => !this.stationInformation()[code]);
    if (!unknown.length) return;
    this.stations.getStationInformation(unknown).subscribe({
      next: (found) => this.described.update((known) => ({ ...known, ...found })),
      error: () => {
        // The failure has already been reported.
      },
    });
  }
}
