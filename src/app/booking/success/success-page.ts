import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { catchError, finalize, forkJoin, of, switchMap, takeUntil, tap } from 'rxjs';
import type { CommittedTrip, PaidLine } from '../../core/booking/committed-booking';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { NewTrip } from '../../core/booking/new-trip';
import { priceIfBought } from '../../core/booking/purchase-record';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { addAmounts } from '../../core/model/money/amounts';
import type { StationInformationMap } from '../../core/model/resources';
import { AddOnType } from '../../core/model/wire-enums';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { PlatformService } from '../../platform/device/platform-service';
import { ErrorService } from '../../platform/errors/error-service';
import { CarRentalSummary } from '../../travel-commerce/cars/booked/car-rental-summary';
import { findActiveBookingAddOn } from '../../travel-commerce/cars/car-items';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { ConfirmationHero } from './confirmation-hero';
import { EarnedPoints } from './earned-points';
import { BookedStay } from './hotel/booked-stay';
import { ConfirmationError } from './hotel/confirmation-error';
import { HotelConfirmationCard } from './hotel/hotel-confirmation-card';
import { paidLines } from './paid-lines';
import { PurchaseEnd } from './purchase-end';
import { SuccessJourneyCard } from './success-journey-card';
import type { BagOffer } from './upsell/bag-offer';
import { shouldOfferMoreBags } from './upsell/bag-offer';
import { UpsellCard } from './upsell/upsell-card';
import { UpsellService } from './upsell/upsell-service';

/**
 * Confirms a new booking and cleans up after its purchase. Shows its own copies of the data, because the rest of the app has already
 * cleared the trip.
 */
@Component({
  selector: 'app-success',
  imports: [
    ButtonsPrimary,
    ButtonsSecondary,
    CarRentalSummary,
    ConfirmationError,
    ConfirmationHero,
    EarnedPoints,
    HotelConfirmationCard,
    IonContent,
    LoadState,
    Sky,
    SuccessJourneyCard,
    TopNavbar,
    UpsellCard,
  ],
  providers: [BookedStay],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './success-page.html',
})
export class SuccessPage {
  private readonly committed = inject(CommittedBooking);
  private readonly newTrip = inject(NewTrip);
  private readonly store = inject(StoreService);
  private readonly stations = inject(StationDataAccessService);
  private readonly points = inject(MonetaryCardholderService);
  private readonly purchase = inject(PurchaseEnd);
  private readonly nextTrip = inject(NextTripService, { optional: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly upsell = inject(UpsellService);
  private readonly platform = inject(PlatformService);
  private readonly errors = inject(ErrorService);
  private readonly config = inject(KVQ_CONFIG);
  protected readonly stay = inject(BookedStay);
  private readonly left$ = pageVisits().left$;
  protected readonly writes = pageWrites();

  /** Null if there is nothing to confirm; undefined until the page is entered. */
  protected readonly trip = signal<CommittedTrip | null | undefined>(undefined);
  protected readonly booking = signal<Booking | null>(null);
  protected readonly stationInformation = signal<StationInformationMap>({});
  private readonly knownPoints = signal<number | null | undefined>(undefined);
  protected readonly isAdjustingJourney = signal(false);
  /** Whether the session has been released. Further offers may need it, and until then it has the paid trip. */
  protected readonly isWoundUp = signal(false);

  protected readonly load = loadEachVisit(() => this.visit());
  protected readonly confirmationEmail = computed(() => this.booking()?.contacts?.[0]?.value.emailAddress || this.trip()?.purchase?.email);
  /** Undefined while loading; null if unknown. */
  protected readonly tavroPointsEarn = computed(() => this.knownPoints() ?? (this.load.state() === 'loading' ? undefined : null));
  protected readonly car = computed(() => findActiveBookingAddOn(this.booking()?.addOns, AddOnType.Car));
  /** Null while loading. A changed trip also has the payments from before. */
  protected readonly paid = computed((): readonly PaidLine[] | null => {
    const booking = this.booking();
    if (!booking || this.isAdjustingJourney()) return this.isAdjustingJourney() || this.load.state() === 'failed' ? [] : null;
    return paidLines(booking, addAmounts(this.stay.paid(), priceIfBought(this.trip()?.purchase?.protection)));
  });
  /** When the booking expires, if it is to be paid later. Until then, extras would be sold together with the whole unpaid trip. */
  protected readonly heldUntil = computed(() => {
    const booking = this.booking();
    return booking ? booking.hold?.expiration : this.trip()?.heldUntil;
  });
  protected readonly isHeld = computed(() => typeof this.heldUntil() === 'string');
  protected readonly shouldShowMyTripsButton = computed(() => {
    const booking = this.booking();
    return !!booking && shouldOfferMoreBags(booking);
  });

  constructor() {
    this.left$.pipe(takeUntilDestroyed()).subscribe(() => this.stay.stopWatching());
  }

  protected addBag(bag: BagOffer) {
    const booking = this.booking();
    if (!booking) return;
    // A traveller who leaves no longer wants to pay for the bag.
    this.writes.run(this.upsell.addBag(booking, bag).pipe(takeUntil(this.left$)), {
      done: () => undefined,
      failed: 'Could not add additional bag at this time',
    });
  }

  /** Opens the trip itself, which requires a guest's name, or else the list of trips. */
  protected toMyTrips() {
    const trip = this.trip();
    void (trip ? this.openTrip(trip) : this.router.navigateByUrl(MobileMyTripsRoutes.Base));
  }

  private visit(): Observable<unknown> {
    const { recordLocator, flow } = this.router.parseUrl(this.router.url).queryParams as Partial<Record<string, string>>;
    const kept = this.committed.trip;
    // An old address may be opened again after another trip was bought.
    const trip = !recordLocator || kept?.recordLocator === recordLocator ? kept : null;
    this.isAdjustingJourney.set(flow === Flows.AdjustJourney);
    if (!trip || trip.recordLocator !== this.trip()?.recordLocator) this.begin(trip);
    if (!trip) return of(null);
    return this.committed.read(trip).pipe(
      tap((booking) => this.show(booking)),
      switchMap((booking) => forkJoin([this.describeStations(booking), this.estimatePoints(booking)])),
    );
  }

  /** Immediately shows what is known about the trip. */
  private begin(trip: CommittedTrip | null) {
    const { booking, stationInformation } = this.store.snapshot();
    this.trip.set(trip);
    this.booking.set(null);
    this.stationInformation.set(stationInformation ?? {});
    this.knownPoints.set(undefined);
    this.stay.show(trip);
    this.isWoundUp.set(!trip?.isInHand);
    if (!trip?.isInHand) return;
    if (!trip.isEnded && !this.isAdjustingJourney()) this.newTrip.end();
    this.reportPurchase();
    if (booking?.recordLocator === trip.recordLocator) this.show(booking);
    this.windUp();
  }

  /** Reports the devices on which trips are bought. Leaves out the record locator, since it opens the trip together with a guest's name. */
  private reportPurchase() {
    const { operatingSystemName: os, browserName: browser } = this.platform;
    this.errors.reportMessage('LOGGED_INFO', 'info', { platform: 'mobile', os, browser, version: this.config.version });
  }

  private show(booking: Booking) {
    this.booking.set(booking);
    if (booking.bookingKey) this.stay.watch(booking);
  }

  private describeStations(booking: Booking): Observable<unknown> {
    if (Object.keys(this.stationInformation()).length) return of(null);
    return this.stations.getBookingStationInformation(booking, false).pipe(
      tap((stations) => this.stationInformation.set(stations)),
      // The trip can be shown without the names of its stations.
      catchError(() => of(null)),
    );
  }

  private estimatePoints(booking: Booking): Observable<unknown> {
    if (typeof this.knownPoints() === 'number') return of(null);
    return this.points.getTotalAccrualEstimate(booking, this.points.getPointsAppliedFromBooking(booking)).pipe(
      tap((total) => this.knownPoints.set(total)),
      catchError(() => of(null)),
      // Otherwise the next trip would show these points.
      finalize(() => this.points.clearTavroPointCache()),
    );
  }

  private windUp() {
    // The home page may now show this trip as the next one.
    this.nextTrip?.findNextTrip();
    // Reads the points from the payment before they are cleared with the trip.
    this.points
      .getTotalPointsFromCache()
      .pipe(
        tap((total) => this.knownPoints.set(total ?? undefined)),
        switchMap(() => this.purchase.windUp()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.isWoundUp.set(true));
  }
}
