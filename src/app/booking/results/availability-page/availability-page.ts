import { Location, NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Params } from '@angular/router';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, EMPTY, filter, map, merge, Subject, switchMap, take, takeUntil, tap } from 'rxjs';
import { EmptySearchEvents } from '../../../core/analytics/search/empty-search-events';
import { ViewEvents } from '../../../core/analytics/views/view-events';
import { PromoCodeService } from '../../../core/booking/promo-code-service';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { formatFlightTimes } from '../../../core/model/time/station-time';
import { counted } from '../../../core/model/wording';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import type { SeatMap } from '../../../core/seats/seat-map';
import { FlightDetails } from '../../../flight-status/flight-details/flight-details';
import { ErrorService } from '../../../platform/errors/error-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { ReadAge } from '../../../platform/loading/read-age';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { afterPaint } from '../../../ui/after-paint';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { SimpleCalendarIcon } from '../../../ui/icons/simple-calendar-icon';
import { inSlices } from '../../../ui/in-slices';
import type { ModalSettings } from '../../../ui/modal/modal-service';
import { ModalService } from '../../../ui/modal/modal-service';
import { LoadFailure } from '../../../ui/page/load-failure';
import { pageVisits } from '../../../ui/page/page-visits';
import { InternationalGovBanner } from '../../../widgets/hero/international-gov-banner';
import { namesOfOutgrown } from '../../search/guests/guest-selection';
import { guestsOfSearch, tripDaysOf } from '../../search/guests/move-search';
import { PromoCodeBanner } from '../../search/promo-code/promo-code-banner';
import { SearchService } from '../../search/search-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { InvalidGuestAlert } from '../availability/invalid-guest-alert';
import type { PreselectedFare } from '../availability/trip-direction';
import { BundleTotal } from '../bundle-selection/bundle-total';
import { InfantTaxQuote } from '../bundle-selection/infant-tax-quote';
import { DaysBeside } from '../day-strip/days-beside';
import { NewBookingDateCarousel } from '../day-strip/new-booking-date-carousel';
import { EditSearchService } from '../edit-search-service';
import { isSubjectToGovtApproval } from '../international-service';
import { AvailabilityJourneyCard } from '../journey-card/availability-journey-card';
import { JourneyCardSkeleton } from '../journey-card/journey-card-skeleton';
import { LowFareEstimatesCacheService } from '../low-fares/low-fare-estimates-cache-service';
import { BagPricingDisclaimer } from '../notices/bag-pricing-disclaimer';
import { FLIGHT_GONE, tellPriceRise } from '../notices/changed-choice';
import { hasFreeFare } from '../notices/has-free-fare';
import { TavroBirthdayModal } from '../notices/tavro-birthday-modal';
import { CardholderDiscountBanner } from '../points/cardholder-discount-banner';
import { ResultsHeader } from './results-header';
import { SearchedTrip } from './searched-trip';

/** How long, in milliseconds, results stay when the traveller comes back to the app. Otherwise the list would change each time. */
const LASTS = 1_800_000;

/** Shows the flights for one direction, and the days around. Choosing a flight leads to its bundles. */
@Component({
  selector: 'app-availability',
  imports: [
    AvailabilityJourneyCard,
    BagPricingDisclaimer,
    BundleTotal,
    ButtonsPrimary,
    ButtonsTextLink,
    CardholderDiscountBanner,
    DaysBeside,
    InternationalGovBanner,
    IonContent,
    JourneyCardSkeleton,
    LoadFailure,
    NewBookingDateCarousel,
    NgTemplateOutlet,
    PromoCodeBanner,
    ResultsHeader,
    SimpleCalendarIcon,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './availability-page.html',
})
export class AvailabilityPage implements ViewWillEnter, ViewWillLeave {
  protected readonly search = inject(AvailabilityHelperService);
  private readonly trip = inject(SearchedTrip);
  private readonly searches = inject(SearchService);
  protected readonly searchForm = inject(EditSearchService);
  private readonly estimates = inject(LowFareEstimatesCacheService);
  private readonly infantTaxes = inject(InfantTaxQuote);
  private readonly invalidGuests = inject(InvalidGuestAlert);
  private readonly flags = inject(FeatureFlagService);
  private readonly errors = inject(ErrorService);
  private readonly modals = inject(ModalService);
  private readonly message = failureMessage();
  private readonly views = inject(ViewEvents);
  private readonly emptySearches = inject(EmptySearchEvents);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  private readonly dayStrip = viewChild.required(NewBookingDateCarousel);

  /** Each direction has its own page. */
  protected readonly isOutbound = this.router.url.startsWith(MobileBookingRoutes.Outbound);
  protected readonly way = this.search.direction(this.isOutbound);
  protected readonly lowFares = this.isOutbound ? this.estimates.outboundEstimates : this.estimates.inboundEstimates;
  protected readonly isLoadingLowFares = this.isOutbound ? this.estimates.isLoadingOutbound : this.estimates.isLoadingInbound;
  /** Rendering sixty flights at once would delay the response to the next tap. */
  protected readonly journeys = inSlices(this.way.journeys, 4);
  protected readonly awaitsApproval = computed(() => isSubjectToGovtApproval(this.way.journeys()));
  /** Says on the return page that the chosen outbound flight has become dearer. */
  protected readonly priceRise = computed(() => {
    const rise = this.isOutbound ? null : this.search.outbound.priceRise();
    return rise && tellPriceRise(rise);
  });
  protected readonly outgrown = computed(() => {
    const search = this.search.availabilityRequest();
    return search ? namesOfOutgrown(guestsOfSearch(search).selectedCompanions, tripDaysOf(search)) : [];
  });
  /** The chosen outbound flight, where the return flight is chosen. Its bundle and times are unknown while a reloaded page searches. */
  protected readonly outbound = computed(() => {
    const { selectedFare, selectedJourney } = this.search.outbound;
    const [bundleCode, journey] = [selectedFare()?.bundleCode, selectedJourney()];
    if (this.isOutbound || (!bundleCode && !this.isSearching())) return null;
    return { bundleCode, times: journey ? formatFlightTimes(journey.designator) : '' };
  });
  private readonly visits = pageVisits();
  private readonly promoCodes = inject(PromoCodeService);
  private readonly advertised = toSignal(
    merge(this.visits.entered$, this.visits.cameBack$).pipe(switchMap(() => this.promoCodes.promoCodeBannerData$)),
  );
  /** The airline advertises discounts on fares in dollars. */
  protected readonly promotion = computed(() => (this.isInPoints() ? undefined : this.advertised()));

  private readonly state = signal<'asking' | 'asked' | 'failed'>('asking');
  protected readonly isSearching = computed(() => {
    const isBusy = this.state() === 'asking' || this.search.isLoadingAvailability() || this.search.isLoading();
    return isBusy && !this.way.journeys().length;
  });
  /** For screen readers. If there are no flights, the page says so itself. */
  protected readonly count = computed(() => {
    const { length } = this.way.journeys();
    return this.isSearching() || !length ? '' : counted(length, 'Available Result');
  });
  protected readonly hasFailed = computed(() => this.state() === 'failed');
  protected readonly isSoldOut = computed(() => !this.hasFailed() && !this.way.unfilteredJourneys().length);

  private readonly lastSearch = new ReadAge(LASTS);
  private readonly left = new Subject<void>();
  /** The day whose free fare has already been announced. */
  private celebratedDay?: string | null;

  /** The outlet keeps the page alive after it is left, so every visit searches again. */
  ionViewWillEnter() {
    this.left.next();
    this.views.cachedSentFareKeys.clear();
    const searches$ = this.route.queryParams.pipe(
      // Repeating a search clears the address's parameters for a moment, which must not start another one.
      filter((params, i) => !i || Object.keys(params).length > 0),
      tap(() => this.state.set('asking')),
      map((params, i) =>
        this.trip.read(params).pipe(
          tap((request) => {
            this.nameSearchInAddress(request);
            this.beginChoice(request, !i);
          }),
          switchMap((request) => this.findFlights(request)),
          catchError((error: unknown) => this.fail(error)),
        ),
      ),
    );
    const renewals$ = this.visits.cameBack$.pipe(
      filter(() => this.isOutOfDate()),
      map(() => this.renewFlights()),
    );
    merge(searches$, renewals$)
      .pipe(
        // The latest request wins.
        switchMap((search) => search),
        takeUntil(this.left),
      )
      .subscribe();
  }

  ionViewWillLeave() {
    // While the page slides away, a cancelled search must not look like a day without flights.
    if (this.isSearching()) this.state.set('asking');
    this.left.next();
  }

  protected tryAgain() {
    // Without a search in the address or on the device, there is nothing to repeat.
    if (this.search.availabilityRequest()) this.ionViewWillEnter();
    else this.searchForm.editSearchCriteria();
  }

  protected showDay(day: string) {
    afterPaint(() => this.changeDay(day));
  }

  protected selectJourney(journey: AvailabilityJourney) {
    const bundles = this.isOutbound ? MobileBookingRoutes.OutboundBundle : MobileBookingRoutes.ReturnBundle;
    afterPaint(() => {
      this.way.choose(journey);
      void this.router.navigate([bundles], { queryParamsHandling: 'preserve' });
    });
  }

  protected showDetails(details: { journey: AvailabilityJourney; seatMaps$: Observable<SeatMap[]> }) {
    const componentProps = { ...details, showSeatMaps: true, stationInformation: this.search.stationInformation() };
    afterPaint(() => this.openModal({ component: FlightDetails, componentProps, modalName: 'flight-details-modal' }));
  }

  protected showFlexibleCalendar() {
    const request = this.search.availabilityRequest();
    if (!request) return this.searchForm.editSearchCriteria();
    const queryParams = this.searches.getAvailability(request);
    const open = () => void this.router.navigate([MobileBookingRoutes.FlexibleSearch], { queryParams });
    // Also continues if the search couldn't be stored, because the address contains everything.
    this.searches.persistSearchRequest(request).pipe(takeUntil(this.left)).subscribe({ next: open, error: open });
  }

  /** Each day is a step in the history, so that Back returns to the day shown before. The page searches when its address changes. */
  private changeDay(day: string) {
    const changed = this.trip.changeDay(day, this.isOutbound);
    if (!changed) {
      this.dayStrip().showSelectedDay();
      return void this.invalidGuests.warn();
    }
    const { request, kept } = changed;
    this.state.set('asking');
    this.way.clear();
    const queryParams = { endDate: null, ...this.searches.getAvailability(request) };
    const open = () => void this.router.navigate([], { relativeTo: this.route, queryParams, queryParamsHandling: 'merge' });
    kept.pipe(takeUntil(this.left)).subscribe({
      next: open,
      error: (error: unknown) => {
        this.errors.processError(new Error('Date changed storageService error'), { error });
        open();
      },
    });
  }

  /** After a login, the address has no search to come back to. */
  private nameSearchInAddress(request: AvailabilityRequest) {
    const addressWith = (queryParams: Params) =>
      this.router.serializeUrl(this.router.createUrlTree([], { relativeTo: this.route, queryParams }));
    if (!this.location.isCurrentPathEqualTo(addressWith({}))) return;
    this.location.replaceState(addressWith(this.searches.getAvailability(request)), '', this.location.getState());
  }

  private beginChoice(request: AvailabilityRequest, isNewVisit: boolean) {
    if (isNewVisit || !this.trip.isOnOtherDays(request)) return this.search.beginChoice(request, this.isOutbound);
    this.searches.keepFittingCompanions(request);
    // The days around stay on screen.
    this.way.clear();
    this.search.resetLoyaltyData();
  }

  private findFlights(request: AvailabilityRequest): Observable<Availability | null> {
    if (this.isOutbound) return this.searchFor(request);
    return this.trip.readWayOut().pipe(
      // Somebody who has opened a copied link hasn't chosen an outbound flight yet.
      switchMap((wayOut) => (wayOut || this.search.outbound.fare() ? this.searchFor(request, wayOut) : this.openOutbound())),
    );
  }

  private searchFor(request: AvailabilityRequest, preselectedOutboundFare: PreselectedFare | null = null) {
    this.state.set('asked');
    return this.search.setUp(request, { preselectedOutboundFare, watchBookingReset: this.isOutbound }).pipe(
      defaultIfEmpty(null),
      tap((availability) => {
        this.lastSearch.renew();
        if (availability) this.celebrateFreeFare(availability);
        this.reportMissingFlights();
        this.checkOutbound();
      }),
    );
  }

  private isOutOfDate() {
    const isSettled = this.state() === 'asked' && !this.search.isLoadingAvailability();
    return isSettled && this.way.journeys().length > 0 && this.lastSearch.isTooOld();
  }

  /**
   * Flights may have left or sold out in the meantime. The old ones stay visible until the answer arrives, and also if there is none,
   * unless their day has passed.
   */
  private renewFlights(): Observable<unknown> {
    const day = this.search.availabilityRequest()?.beginDate;
    // Ionic's outlet leaves the route's snapshot as it was when the page was entered.
    return this.route.queryParams.pipe(
      take(1),
      switchMap((params) => this.trip.read(params)),
      switchMap((request) => {
        if (request.beginDate === day) return this.searchBehindFlights();
        this.search.beginChoice(request, this.isOutbound);
        return this.findFlights(request);
      }),
      catchError((error: unknown) => this.fail(error)),
    );
  }

  private searchBehindFlights(): Observable<unknown> {
    return this.search.getData().pipe(
      tap({
        complete: () => {
          this.lastSearch.renew();
          this.checkOutbound();
        },
      }),
      catchError(() => EMPTY),
    );
  }

  /** The chosen outbound flight may be missing from newer results. After a restart, the taxes on its lap infants are missing. */
  private checkOutbound() {
    if (this.isOutbound) return;
    if (!this.search.outbound.isGone()) return this.infantTaxes.update();
    this.message.tell(FLIGHT_GONE, { timeout: 5000 });
    this.openOutbound();
  }

  private openOutbound() {
    void this.router.navigate([MobileBookingRoutes.Outbound], { queryParamsHandling: 'preserve', replaceUrl: true });
    return EMPTY;
  }

  private fail(error: unknown) {
    this.way.clear();
    this.state.set('failed');
    this.errors.processError(new Error('Setup error'), { error });
    return EMPTY;
  }

  private celebrateFreeFare(availability: Availability) {
    const day = this.isOutbound ? this.search.departureDate() : this.search.returnDate();
    if (!this.flags.isEnabledSync(FeatureFlag.TavroBirthday) || this.isInPoints() || day === this.celebratedDay) return;
    if (!hasFreeFare(availability, this.way.journeys())) return;
    this.celebratedDay = day;
    this.openModal({ component: TavroBirthdayModal, modalName: 'tavroBirthdayModal' });
  }

  private openModal(settings: ModalSettings) {
    void this.modals.createModalWithAnalyticsEvent(settings).then((modal) => modal.present());
  }

  private reportMissingFlights() {
    const { outbound, inbound } = this.search;
    this.emptySearches.sendFlightsUnavailableEvent({
      availabilityRequest: this.search.availabilityRequest(),
      isRoundTrip: this.search.isRoundTrip(),
      outboundEmpty: !outbound.unfilteredJourneys().length,
      inboundEmpty: !inbound.unfilteredJourneys().length,
      bookingWithPoints: this.isInPoints(),
    });
  }

  protected isInPoints() {
    return this.search.loyaltyType() === LoyaltyFilter.PointsOnly;
  }
}
