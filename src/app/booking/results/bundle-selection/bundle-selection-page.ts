import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { AvailabilityService } from '../../../core/api/availability-service';
import { errorCodeOf } from '../../../core/api/failure';
import { getFlightDurationFromJourney } from '../../../core/flight-status/flight-durations';
import { ApiErrors } from '../../../core/model/api-errors';
import { BundleCode } from '../../../core/model/booking-codes';
import { EquipmentType, isNonVelmarA220 } from '../../../core/model/equipment';
import { LoyaltyFilter } from '../../../core/model/request-codes';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondaryDark } from '../../../ui/buttons/buttons-secondary-dark';
import { Loading } from '../../../ui/buttons/loading';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { ModalService } from '../../../ui/modal/modal-service';
import { Sky } from '../../../ui/sky/sky';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { CardholderService } from '../availability/cardholder-service';
import { ChosenTripService } from '../availability/chosen-trip-service';
import { FareFamilyCardList } from '../fare-cards/fare-family-card-list';
import type { AvailableFare } from '../fares/available-fares';
import { createAvailableFares, selectedFareOf, setRelativeBundleAmounts, unavailableFare } from '../fares/available-fares';
import { LoyaltyToggle } from '../points/loyalty-toggle';
import { AvailabilitySelectionService } from '../sale/availability-selection-service';
import { BundleTotal } from './bundle-total';
import { CompareBundlesModal } from './comparison/compare-bundles-modal';
import { FlightChangeDisclaimer } from './flight-change-disclaimer';
import { FlightDetailsBanner } from './flight-details-banner';

/** Lets the traveller choose the bundle of one flight. After the last flight of the trip it sells the trip. */
@Component({
  selector: 'booking-mobile-bundle-selection',
  imports: [
    BundleTotal,
    ButtonsPrimary,
    ButtonsSecondaryDark,
    FareFamilyCardList,
    FlightChangeDisclaimer,
    FlightDetailsBanner,
    IonContent,
    IonFooter,
    Loading,
    LoyaltyToggle,
    Sky,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './bundle-selection-page.html',
})
export class BundleSelectionPage implements ViewWillEnter {
  protected readonly search = inject(AvailabilityHelperService);
  private readonly chosenTrip = inject(ChosenTripService);
  private readonly sale = inject(AvailabilitySelectionService);
  private readonly cardholder = inject(CardholderService);
  private readonly availability = inject(AvailabilityService);
  private readonly modals = inject(ModalService);
  private readonly notifications = inject(NotificationService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  private readonly content = viewChild.required(IonContent);

  /** The way out and the way back have a page each. */
  protected readonly isOutbound = this.router.url.includes(MobileBookingRoutes.Outbound);
  protected readonly direction = this.search.direction(this.isOutbound);
  protected readonly resultsRoute = this.isOutbound ? MobileBookingRoutes.Outbound : MobileBookingRoutes.Return;
  protected readonly searchRoute = MobileBookingRoutes.Base;
  protected readonly isSelling = signal(false);

  protected readonly journey = this.direction.selectedJourney;
  protected readonly stations = computed(() => {
    const { origin, destination } = this.journey()?.designator ?? { origin: '', destination: '' };
    return [origin, destination].map((code) => this.search.stationInformation()[code] ?? { iataStationCode: code, locationName: code });
  });
  protected readonly duration = computed(() => (this.journey() ? getFlightDurationFromJourney(this.journey()!, true) : ''));
  protected readonly hasA220Segment = computed(() =>
    this.journey()?.segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220)),
  );
  protected readonly hasNonVelmarFrame = computed(() => isNonVelmarA220(this.journey()));

  protected readonly fares = computed((): AvailableFare[] => {
    const [availability, journey] = [this.search.availability(), this.journey()];
    if (!availability || !journey) return [];
    const openSeats = this.search.openSeatCounts()[journey.journeyKey];
    const fares = createAvailableFares({ availability, journey, guests: this.search.paxNeedingSeatCount(), openSeats });
    const shown = this.search.loyaltyType() === LoyaltyFilter.PointsOnly ? fares : setRelativeBundleAmounts(fares);
    const priced = this.cardholder.enrichFaresWithOriginalPrices(shown, journey, this.search.displayBundlesAsPoints());
    // Where the aircraft has no Qirest, its card says so.
    return priced.length === 3 ? [...priced, unavailableFare(journey.journeyKey, BundleCode.QIREST)] : priced;
  });
  protected readonly chosen = computed(() =>
    this.fares().find(
      ({ bundleCode, fareKey, soldOut }) => bundleCode === this.direction.selectedFare()?.bundleCode && fareKey && !soldOut,
    ),
  );

  ionViewWillEnter() {
    this.isSelling.set(false);
    if (!this.sale.hasRequiredDataForBundleSelection(this.isOutbound)) this.goToResults(true);
  }

  protected bundleSelected(fare: AvailableFare) {
    this.direction.choose(this.journey(), selectedFareOf(fare));
  }

  protected async openCompareModal() {
    const modal = await this.modals.createModalWithAnalyticsEvent({ component: CompareBundlesModal, modalName: 'compareBundlesModal' });
    await modal.present();
  }

  protected continue() {
    if (this.isOutbound && this.search.isRoundTrip()) void this.go(MobileBookingRoutes.Return);
    else this.sellTripAndContinue();
  }

  private sellTripAndContinue() {
    this.isSelling.set(true);
    void this.content().scrollToTop();
    this.sale
      .sellTrip(true)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: () => {
          this.sale.clearSelections();
          void this.router.navigate([MobileBookingRoutes.Seats]);
          this.chosenTrip.resetUpsellData();
        },
        error: (failure: unknown) => {
          this.availability.clearAvailabilityCache();
          this.tellFailure(failure);
          this.goToResults();
        },
      });
  }

  private tellFailure(failure: unknown) {
    if (ApiErrors.ERROR_MAP[errorCodeOf(failure)]) return;
    void this.notifications.showNotification("We couldn't book your flights. Please try again.", { type: NotificationType.Error });
  }

  private goToResults(replaceUrl = false) {
    void this.go(MobileBookingRoutes.Outbound, replaceUrl);
  }

  private go(route: MobileBookingRoutes, replaceUrl = false) {
    return this.router.navigate([route], { queryParamsHandling: 'preserve', replaceUrl });
  }
}
