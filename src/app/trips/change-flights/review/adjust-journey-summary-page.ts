import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { switchMap } from 'rxjs';
import { Flows } from '../../../core/model/booking/booking-codes';
import { countInfants, getBundleName } from '../../../core/model/booking/booking-predicates';
import { guestCountText } from '../../../core/model/booking/guest-count-text';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import { addAmounts, roundAmount, subtractAmounts } from '../../../core/model/money/amounts';
import { amountsDue } from '../../../core/model/payment/uncharged-payments';
import { AdjustJourneyRoutes, MobileMyTripsRoutes } from '../../../core/navigation/routes';
import { StoreService } from '../../../core/state/store-service';
import { MobileJourneyCardInfo } from '../../../flight-status/flight-details/mobile-journey-card-info';
import { CarCancelService } from '../../../travel-commerce/cars/car-cancel-service';
import { bookedCarPrice } from '../../../travel-commerce/cars/car-items';
import { TripSum } from '../../../travel-commerce/trip-sum';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { PlaneComponent } from '../../../ui/icons/plane-component';
import { loadEachVisit } from '../../../ui/page/load-each-visit';
import { LoadFailure } from '../../../ui/page/load-failure';
import { pageWrites } from '../../../ui/page/page-writes';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { Sky } from '../../../ui/sky/sky';
import { JourneyCardInfo } from '../../../widgets/journey/journey-card-info';
import { FormatDateTimePipe } from '../../../widgets/journey/journey-pipes';
import { UiPrice } from '../../../widgets/price/ui-price';
import { TotalBar } from '../../../widgets/total-bar/total-bar';
import { AdjustJourneyService } from '../adjust-journey-service';
import { isDisturbed } from '../disturbed-flight';
import { FlightChangeCommit } from '../flight-change-commit';
import { ExchangeFlightTitle } from '../new-flight/exchange-flight-title';
import { WaiverNotice } from '../waiver-notice';
import { partsOfTotal } from './parts-of-total';

/** Compares each new flight with the booked one, and shows the cost of the change before the traveller continues. */
@Component({
  selector: 'booking-mobile-adjust-journey-summary',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ExchangeFlightTitle,
    FormatDateTimePipe,
    IonContent,
    JourneyCardInfo,
    LoadFailure,
    MobileJourneyCardInfo,
    PlaneComponent,
    Skeleton,
    Sky,
    TopNavbar,
    TotalBar,
    UiPrice,
    WaiverNotice,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './adjust-journey-summary-page.html',
})
export class AdjustJourneySummaryPage {
  private readonly adjust = inject(AdjustJourneyService);
  private readonly commits = inject(FlightChangeCommit);
  private readonly cars = inject(CarCancelService);
  private readonly sum = inject(TripSum);
  private readonly router = inject(Router);

  protected readonly base = MobileMyTripsRoutes.Base;
  private readonly stateStationInformation = toSignal(inject(StoreService).stationInformationNullable$);
  protected readonly stations = computed(() => ({ ...this.adjust.trip()?.stationInformation, ...this.stateStationInformation() }));

  protected readonly load = loadEachVisit(() =>
    this.adjust.initializeService().pipe(switchMap(() => this.adjust.fetchPaymentSummaryWithFallback())),
  );
  readonly writes = pageWrites();

  /** Whether any of the new flights is free of charge. */
  protected readonly exchange = computed(() => this.adjust.exchangeFlags().includes(true));
  protected readonly changes = computed(() => {
    const [before, now] = [this.adjust.committedBooking()?.journeys ?? [], this.adjust.stateBooking()?.journeys ?? []];
    return ['Outbound flight', 'Return flight'].flatMap((heading, i) => {
      const [original, journey] = [before[i], now[i]];
      if (!this.flags()[i] || !original || !journey) return [];
      const bundleCode = this.adjust.getBundleCode(i);
      return {
        heading,
        original,
        journey,
        bundleCode,
        color: getBundleName(bundleCode).toLowerCase(),
        exchange: !!this.adjust.exchangeFlags()[i],
        priceDiff: this.adjust.priceDiffs()[i],
      };
    });
  });

  private readonly passengers = computed(() => this.adjust.committedBooking()?.passengers ?? []);
  protected readonly guests = computed(() => guestCountText(this.passengers().length, countInfants(this.passengers())));
  /** For all guests. */
  protected readonly total = computed(() => roundAmount((this.load.value()?.totalPriceDiff ?? 0) * this.passengers().length));
  /** The airline's summary has only dollars. */
  protected readonly change = computed(() => this.sum.ofChange(this.adjust.committedBooking()));
  /** Explains a total that also includes a cancelled car or a lost seat. */
  protected readonly parts = computed(() => {
    const { besides } = this.load.value() ?? {};
    const car = subtractAmounts(bookedCarPrice(this.adjust.stateBooking()), bookedCarPrice(this.adjust.committedBooking()));
    const flights = roundAmount(addAmounts(...this.adjust.priceDiffs()) * this.passengers().length);
    return besides ? partsOfTotal(this.total(), flights, besides, car) : [];
  });

  /** Null if there is nothing left to choose or to pay. Then the press on the button commits the change. */
  private readonly nextPage = computed(() => {
    // What happens to the car isn't a signal, but is known once the page has loaded.
    const keepsSeats = this.load.value() && this.isExchangeOnly() && this.adjust.checkIfSeatsWereMoved() && this.adjust.hadSeats();
    if (!keepsSeats) return AdjustJourneyRoutes.Seats;
    if (this.hasRentalCar()) return AdjustJourneyRoutes.Extras;
    const { dollars, points } = amountsDue(this.adjust.stateBooking(), this.adjust.committedBooking());
    return dollars || points ? AdjustJourneyRoutes.Payment : null;
  });
  protected readonly buttonText = computed(() => (this.nextPage() ? 'Continue' : 'Confirm Change'));

  protected readonly losesRefund = computed(() => {
    const trip = this.adjust.trip();
    if (!trip?.selfServableInfo.selfServableChoices.includes(SelfServableChoice.REFUND)) return false;
    return this.flags().some((isAdjusting, i) => isAdjusting && isDisturbed(trip, i));
  });

  protected onContinue() {
    const next = this.nextPage();
    if (next) return void this.open(next);
    this.writes.run(this.commits.commit(), { done: (hasLeft) => Promise.resolve(hasLeft), failed: null });
  }

  private flags() {
    return this.adjust.adjustJourneyConfig()?.isAdjustingJourneyFlags ?? [];
  }

  private isExchangeOnly() {
    return this.flags().every((isAdjusting, i) => !isAdjusting || !!this.adjust.exchangeFlags()[i]);
  }

  private hasRentalCar() {
    return this.cars.goesWithFlights(this.adjust.committedBooking()!);
  }

  /** The next pages are shared with other flows, so the address contains what they need to know about this one. */
  private open(route: AdjustJourneyRoutes) {
    const { newJourneys = [] } = this.adjust.adjustJourneyConfig() ?? {};
    const journey = this.flags()[0] ? newJourneys[0] : newJourneys[1];
    const queryParams = {
      flow: Flows.AdjustJourney,
      journeyKey: journey?.journeyKey,
      ...(route === AdjustJourneyRoutes.Seats && this.adjust.hasLostSeats() && { moveTrip: true }),
      ...(this.isExchangeOnly() && { exchange: true, ...(this.hasRentalCar() && { carToCancel: true }) }),
    };
    return this.router.navigate([route], { queryParams });
  }
}
