import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Params } from '@angular/router';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, forkJoin, map, merge, of, Subject, switchMap, takeUntil, tap } from 'rxjs';
import { SearchEvents } from '../../../core/analytics/search/search-events';
import { ViewEvents } from '../../../core/analytics/views/view-events';
import { PromoCodeService } from '../../../core/api/promo-code-service';
import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import type { AvailabilityJourney } from '../../../core/model/availability';
import type { AvailabilityRequest } from '../../../core/model/availability-request';
import { LoyaltyFilter } from '../../../core/model/request-codes';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { ErrorService } from '../../../platform/errors/error-service';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { Sky } from '../../../ui/sky/sky';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { buildWithParams } from '../availability/build-with-params';
import { NewBookingDateCarousel } from '../day-strip/new-booking-date-carousel';
import { InternationalService } from '../international-service';
import { AvailabilityJourneyCard } from '../journey-card/availability-journey-card';
import { JourneyCardSkeleton } from '../journey-card/journey-card-skeleton';
import { LowFareEstimatesCacheService } from '../low-fares/low-fare-estimates-cache-service';
import { BagPricingDisclaimer } from '../notices/bag-pricing-disclaimer';
import { LoyaltyToggle } from '../points/loyalty-toggle';

/** The flights of one way, and the days around. A flight chosen leads to its bundles. */
@Component({
  selector: 'app-availability',
  imports: [
    AvailabilityJourneyCard,
    BagPricingDisclaimer,
    IonContent,
    JourneyCardSkeleton,
    LoyaltyToggle,
    NewBookingDateCarousel,
    Sky,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './availability-page.html',
})
export class AvailabilityPage implements ViewWillEnter, ViewWillLeave {
  protected readonly search = inject(AvailabilityHelperService);
  private readonly estimates = inject(LowFareEstimatesCacheService);
  protected readonly international = inject(InternationalService);
  private readonly storage = inject(StorageService);
  private readonly errors = inject(ErrorService);
  private readonly views = inject(ViewEvents);
  private readonly searchEvents = inject(SearchEvents);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);

  /** Each way has a page of its own. */
  protected readonly isOutbound = this.router.url.startsWith(MobileBookingRoutes.Outbound);
  protected readonly way = this.search.direction(this.isOutbound);
  protected readonly routes = MobileBookingRoutes;
  protected readonly lowFares = this.isOutbound ? this.estimates.outboundEstimates : this.estimates.inboundEstimates;
  protected readonly promotion = toSignal(inject(PromoCodeService).promoCodeBannerData$);
  protected readonly hasFailed = signal(false);
  protected readonly heading = `Select Your ${this.isOutbound ? 'Outbound' : 'Return'} Flight`;
  protected readonly stations = computed(() => {
    const { origin, destination } = this.search.availabilityRequest() ?? {};
    return !origin ? '' : this.isOutbound ? `${origin} → ${destination}` : `${destination} → ${origin}`;
  });
  protected readonly isSearching = computed(() => this.search.isLoadingAvailability() && !this.way.journeys().length);

  private readonly dayChosen = new Subject<string>();
  private readonly left = new Subject<void>();

  ionViewWillEnter() {
    this.views.cachedSentFareKeys.clear();
    const fromAddress = this.route.queryParams.pipe(
      // Another day chosen empties the address.
      filter((params, i) => !i || Object.keys(params).length > 0),
      map((params) => this.readTrip(params)),
    );
    const onAnotherDay = this.dayChosen.pipe(map((day) => this.changeDay(day)));
    merge(fromAddress, onAnotherDay)
      .pipe(
        switchMap((trip) =>
          trip.pipe(
            switchMap((request) => this.findFlights(request)),
            catchError((error: unknown) => this.fail(error)),
          ),
        ),
        takeUntil(this.left),
      )
      .subscribe();
  }

  ionViewWillLeave() {
    this.left.next();
  }

  protected showDay(day: string) {
    this.dayChosen.next(day);
  }

  protected selectJourney(journey: AvailabilityJourney) {
    this.way.choose(journey);
    const bundles = this.isOutbound ? MobileBookingRoutes.OutboundBundle : MobileBookingRoutes.ReturnBundle;
    void this.router.navigate([bundles], { queryParamsHandling: 'preserve' });
  }

  private readTrip(params: Params): Observable<AvailabilityRequest> {
    return defer(() => {
      if (Object.keys(params).length) return of(buildWithParams(params));
      return this.storage.getItem<AvailabilityRequest>(AppStorageKey.AvailabilityRequest).pipe(
        map((stored) => {
          if (!stored) throw new Error('No search to show flights for');
          return stored;
        }),
      );
    });
  }

  /** The search as it is in hand, for another day. From then on the device holds it, no longer the address. */
  private changeDay(day: string): Observable<AvailabilityRequest> {
    return defer(() => {
      const request = { ...this.search.availabilityRequest()!, [this.isOutbound ? 'beginDate' : 'endDate']: day };
      if (request.endDate && request.endDate < request.beginDate) request.endDate = request.beginDate;
      void this.storage
        .setItem(AppStorageKey.AvailabilityRequest, request)
        .subscribe(() => void this.router.navigate([], { relativeTo: this.route, queryParams: {}, replaceUrl: true }));
      return of(request);
    });
  }

  private findFlights(request: AvailabilityRequest) {
    this.hasFailed.set(false);
    this.search.resetValuesForJourney(this.isOutbound);
    this.search.resetLoyaltyData();
    return this.chosenForTheWayOut().pipe(
      switchMap((preselectedOutboundFare) => this.search.setUp(request, { preselectedOutboundFare, watchBookingReset: this.isOutbound })),
      tap({
        next: (availability) => this.international.syncGovtApprovalFromAvailability(availability),
        complete: () => this.reportEmptiness(),
      }),
    );
  }

  /** After a restart only the device knows what was chosen before. */
  private chosenForTheWayOut() {
    if (this.isOutbound) return of(null);
    return forkJoin([
      this.storage.getItem<JourneyFareKey>(AppStorageKey.OutboundFlightKey),
      this.storage.getItem<string>(AppStorageKey.OutboundBundleKey),
    ]).pipe(map(([flight, bundleCode]) => flight && { journeyKey: flight.journeyKey, bundleCode }));
  }

  private reportEmptiness() {
    this.searchEvents.sendFlightsUnavailableEvent({
      availabilityRequest: this.search.availabilityRequest(),
      isRoundTrip: this.search.isRoundTrip(),
      outboundEmpty: !this.search.outbound.unfilteredJourneys().length,
      inboundEmpty: !this.search.inbound.unfilteredJourneys().length,
      bookingWithPoints: this.search.loyaltyType() === LoyaltyFilter.PointsOnly,
    });
  }

  private fail(error: unknown) {
    this.hasFailed.set(true);
    this.errors.processError(new Error('Setup error'), { error });
    return EMPTY;
  }
}
