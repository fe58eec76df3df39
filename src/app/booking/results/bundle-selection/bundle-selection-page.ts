import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { catchError, lastValueFrom, of, takeUntil, tap, throwError } from 'rxjs';
import { LoyaltyService } from '../../../core/account/loyalty-service';
import { AvailabilityService } from '../../../core/availability/availability-service';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { StoreService } from '../../../core/state/store-service';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Loading } from '../../../ui/buttons/loading';
import { ModalService } from '../../../ui/modal/modal-service';
import { pageVisits } from '../../../ui/page/page-visits';
import { pageWrites } from '../../../ui/page/page-writes';
import { Sky } from '../../../ui/sky/sky';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { ChosenTripService, PointsEligibility } from '../availability/chosen-trip-service';
import { EditSearchService } from '../edit-search-service';
import { FareFamilyCardList } from '../fare-cards/fare-family-card-list';
import type { AvailableFare } from '../fares/available-fares';
import { selectedFareOf } from '../fares/available-fares';
import { addPrices } from '../fares/prices';
import { FLIGHT_GONE, notSoldIn, tellDearerSale } from '../notices/changed-choice';
import { CardholderDiscountBanner } from '../points/cardholder-discount-banner';
import { AvailabilitySelectionService } from '../sale/availability-selection-service';
import { TAKES_ANOTHER } from '../sale/bundle-refusal';
import { BundleHeader } from './bundle-header';
import { BundleTotal } from './bundle-total';
import { ChosenFlight } from './chosen-flight';
import { CompareBundlesModal } from './comparison/compare-bundles-modal';
import { FlightChangeDisclaimer } from './flight-change-disclaimer';
import { InfantTaxQuote } from './infant-tax-quote';
import { KeptTrip } from './kept-trip';
import { PointsLogin } from './points/points-login';
import type { PointsAnswer } from './points/points-questions';
import { PointsQuestions } from './points/points-questions';
import { BundlePromotion } from './promotion/bundle-promotion';
import { UpgradeOffers } from './upgrade-offer/upgrade-offers';

/** Lets the traveller choose a bundle for one flight. After the last flight it sells the trip. */
@Component({
  selector: 'booking-mobile-bundle-selection',
  imports: [
    BundleHeader,
    BundlePromotion,
    BundleTotal,
    ButtonsPrimary,
    CardholderDiscountBanner,
    FareFamilyCardList,
    FlightChangeDisclaimer,
    IonContent,
    Loading,
    Sky,
  ],
  providers: [ChosenFlight],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './bundle-selection-page.html',
})
export class BundleSelectionPage {
  protected readonly search = inject(AvailabilityHelperService);
  protected readonly flight = inject(ChosenFlight);
  private readonly infantTaxes = inject(InfantTaxQuote);
  protected readonly searchForm = inject(EditSearchService);
  private readonly chosenTrip = inject(ChosenTripService);
  private readonly selection = inject(AvailabilitySelectionService);
  private readonly availability = inject(AvailabilityService);
  private readonly upgradeOffers = inject(UpgradeOffers);
  private readonly pointsQuestions = inject(PointsQuestions);
  private readonly pointsLogin = inject(PointsLogin);
  private readonly loyalty = inject(LoyaltyService);
  private readonly store = inject(StoreService);
  private readonly keptTrip = inject(KeptTrip);
  private readonly modals = inject(ModalService);
  private readonly message = failureMessage();
  private readonly router = inject(Router);
  private readonly visits = pageVisits();
  private readonly sale = pageWrites();

  private readonly content = viewChild.required(IonContent);

  private readonly isSignedIn = toSignal(this.store.authenticated$, { requireSync: true });
  protected readonly isSignedOut = computed(() => this.isSignedIn() === false);
  /** Whether the page knows the flight that needs a bundle. */
  private readonly isReady = signal(false);
  protected readonly isSelling = this.sale.isBusy;
  protected readonly isLoading = computed(() => this.isSelling() || !this.flight.fares().length);
  /** Stays on from the press until the page has moved on, because there may be questions in between. */
  private isContinuing = false;

  constructor() {
    effect(() => {
      // The flight may be missing from a newer answer, or no flights were loaded.
      const isLost = !this.flight.fares().length || (!this.flight.isOutbound && this.search.outbound.isGone());
      const isLoading = this.search.isLoadingAvailability() || this.search.isLoading();
      if (isLost && !isLoading && this.isReady() && !this.isSelling()) untracked(() => this.leaveLostFlight());
    });
    effect(() => {
      if (this.isReady() && this.flight.journey() && !this.isSelling()) this.keptTrip.keep();
    });
    this.visits.entered$.pipe(takeUntilDestroyed()).subscribe(() => this.enter());
    this.visits.left$.pipe(takeUntilDestroyed()).subscribe(() => this.isReady.set(false));
  }

  protected bundleSelected(fare: AvailableFare) {
    this.flight.direction.choose(this.flight.journey(), selectedFareOf(fare));
    this.infantTaxes.update();
  }

  protected async openCompareModal() {
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: CompareBundlesModal,
      componentProps: { hasNonVelmarFrame: this.flight.hasNonVelmarFrame() },
      modalName: 'compareBundlesModal',
    });
    await modal.present();
  }

  protected async continue() {
    if (this.isContinuing || this.isSelling() || !this.flight.fare()) return;
    this.isContinuing = true;
    // The return flight is chosen next. An earlier choice must not count against the traveller's points.
    if (this.flight.isOutbound) this.search.inbound.choose(null);
    try {
      if ((await this.isPayable()) && (await this.isSettled())) this.goOn();
    } finally {
      this.isContinuing = false;
    }
  }

  private enter() {
    // A traveller who returns from another tab during the sale must not sell the trip again.
    if (this.isSelling()) return;
    if (this.selection.hasRequiredDataForBundleSelection(this.flight.isOutbound)) this.show();
    else this.takeUpKeptTrip();
  }

  private show() {
    this.isReady.set(true);
    this.flight.reportView();
    // The choice may have been restored without its taxes.
    this.infantTaxes.update();
  }

  /** A reload clears the app's memory, and so does a login in the browser, after which the purchase continues. */
  private takeUpKeptTrip() {
    const wasLoggingIn = this.pointsLogin.wasCutOff();
    const found$ = this.keptTrip.searchAgain();
    if (!found$) return void this.goToResults(true);
    found$.pipe(takeUntil(this.visits.left$)).subscribe({
      error: () => void this.goToResults(true),
      complete: () => {
        // Also completes when the traveller leaves the page, and then nothing must be sold.
        if (!this.visits.isShown()) return;
        this.show();
        if (wasLoggingIn) this.continueAfter(this.pointsLogin.signedIn());
      },
    });
  }

  private continueAfter(login$: Observable<unknown>) {
    login$.pipe(takeUntil(this.visits.left$)).subscribe(() => void this.continue());
  }

  private async isPayable(): Promise<boolean> {
    // An unknown balance counts as too few points, so it is loaded again first.
    if (this.lacksBalance()) await lastValueFrom(this.loyalty.getRedeemablePoints(), { defaultValue: null });
    // The traveller may have left, or switched to dollars, while the balance was loading.
    if (!this.visits.isShown() || this.search.isLoading()) return false;
    const status = this.chosenTrip.getLoyaltyBookingStatus();
    if (this.lacksBalance()) this.tell("We couldn't load your TavroPoints balance. Please try again.");
    else if (status === PointsEligibility.NOT_LOGGED_IN) this.follow(await this.pointsQuestions.askToLogIn());
    else if (status === PointsEligibility.INSUFFICIENT_POINTS) this.follow(await this.pointsQuestions.tellOfTooFewPoints());
    else return true;
    return false;
  }

  private lacksBalance() {
    return this.chosenTrip.getLoyaltyBookingStatus() === PointsEligibility.INSUFFICIENT_POINTS && this.store.loyaltyPointsSubject.value < 0;
  }

  private follow(answer: PointsAnswer) {
    if (answer === 'dollars') this.setViewToDollars();
    if (answer === 'other flights') void this.go(this.flight.isOutbound ? MobileBookingRoutes.Outbound : MobileBookingRoutes.Return);
    if (answer === 'log in') this.continueAfter(this.pointsLogin.logIn());
  }

  private setViewToDollars() {
    // Loads the prices independently of this page, because the return page ends here.
    lastValueFrom(this.search.changeLoyalty(LoyaltyFilter.MonetaryOnly, true, true), { defaultValue: null }).catch(() =>
      this.tell("Oops, we weren't able to find any flights. Please try again."),
    );
    void this.go(MobileBookingRoutes.OutboundBundle);
  }

  /** Offers a better bundle, if there is one. Returns whether the traveller has made a choice. */
  private async isSettled(): Promise<boolean> {
    const [journey, fare] = [this.flight.journey(), this.flight.direction.selectedFare()];
    const better = fare && this.chosenTrip.checkForUpsell(fare, this.flight.fares());
    if (!journey || !better) return true;
    // If the offer can't be shown, the traveller continues with their own choice.
    const wanted = await this.upgradeOffers.offer(journey, fare, better).catch(() => fare);
    if (wanted) this.flight.direction.choose(journey, wanted);
    return !!wanted;
  }

  private goOn() {
    this.selection.keepChoice(this.flight.isOutbound);
    this.search.persistOriginalPointsPrice();
    if (this.flight.isOutbound && this.search.isRoundTrip()) void this.go(MobileBookingRoutes.Return);
    else this.sellTripAndContinue();
  }

  private sellTripAndContinue() {
    void this.content().scrollToTop();
    // Read before the sale, which clears the choices.
    const { outbound, inbound, total } = this.search;
    const shown = {
      total: total(),
      inDollars: addPrices(outbound.totalOfSale(), inbound.totalOfSale()),
      lacksInfantTaxes: [outbound.lacksInfantTaxes(), inbound.lacksInfantTaxes()],
    };
    const sold$ = this.selection.sellTrip(true).pipe(
      tap({
        next: () => {
          this.keptTrip.forget();
          this.selection.clearSelections();
          this.chosenTrip.resetUpsellData();
        },
        error: () => this.availability.clearAvailabilityCache(),
      }),
      // It isn't a failure if the traveller asks for another flight.
      catchError((failure: unknown) => (failure === TAKES_ANOTHER ? of(null) : throwError(() => failure))),
    );
    this.sale.run(sold$, {
      done: (trip) => (trip ? this.openSeats(tellDearerSale(shown, trip.booking)) : this.goToResults()),
      failed: "We couldn't book your flights. Please try again.",
      afterFailure: () => this.goToResults(),
    });
  }

  /** The message must come after the navigation, which would close it. */
  private async openSeats(dearerSale: string) {
    const hasLeft = await this.router.navigate([MobileBookingRoutes.Seats]);
    if (dearerSale) this.message.tell(dearerSale);
    return hasLeft;
  }

  private leaveLostFlight() {
    const { journey, direction } = this.flight;
    if (this.search.outbound.isGone() || this.search.inbound.isGone()) this.tell(FLIGHT_GONE);
    // After a switch between dollars and points, other flights may be on sale.
    else if (!journey() && direction.journeys().length) this.tell(notSoldIn(this.search.loyaltyType()));
    void this.goToResults(true);
  }

  private tell(text: string) {
    this.message.tell(text, { timeout: 5000 });
  }

  private goToResults(replaceUrl = false) {
    return this.go(MobileBookingRoutes.Outbound, replaceUrl);
  }

  private go(route: MobileBookingRoutes, replaceUrl = false) {
    return this.router.navigate([route], { queryParamsHandling: 'preserve', replaceUrl });
  }
}
