/*
 * Lets the traveller replace one booked flight, for the outbound or the return direction depending
 * on the URL at construction. Loading a visit reads the trip, resets the selected day and starts
 * an availability search, whose results the computed signals narrow down and describe. A tapped
 * flight goes through selectJourney and sellTrip, is checked by canSellTrip, and then either leads
 * on to the return page or is sold and reviewed for price changes. Choices are kept in
 * AdjustJourneyService, which is how the return page knows a newly chosen outbound flight.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { concatWith, defer, EMPTY, firstValueFrom, tap } from 'rxjs';
import { AvailabilityHelperService } from '../../../booking/results/availability/availability-helper-service';
import { isOffered } from '../../../booking/results/day-strip/flight-days';
import { FareFamiliesModal } from '../../../booking/results/fare-cards/fare-families-modal';
import { canSeatEverybody, selectedFareOf } from '../../../booking/results/fares/available-fares';
import type { SelectedFare } from '../../../booking/results/fares/selected-fare';
import type { FlightFares, JourneyToReplace } from '../../../booking/results/journey-card/availability-journey-card';
import { AvailabilityJourneyCard } from '../../../booking/results/journey-card/availability-journey-card';
import { JourneyCardSkeleton } from '../../../booking/results/journey-card/journey-card-skeleton';
import { LowFareEstimatesCacheService } from '../../../booking/results/low-fares/low-fare-estimates-cache-service';
import { AvailabilityDatePicker } from '../../../booking/search/dates/availability-date-picker';
import { errorCodeOf } from '../../../core/api/failure';
import { AvailabilityService } from '../../../core/availability/availability-service';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { ApiErrorCode } from '../../../core/model/api-errors';
import { EXCHANGE_DAYS, isWithinExchangeWindow } from '../../../core/model/booking/adjust-journey-fare';
import type { Journey } from '../../../core/model/booking/booking';
import { isUnpurchasedUpgradeBundle } from '../../../core/model/booking/booking-predicates';
import { LoyaltyFilter, TaxesAndFeesMode } from '../../../core/model/booking/request-codes';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { getAvailabilityRequestFromBooking, inCurrency } from '../../../core/model/flights/availability-request';
import { amountsDue } from '../../../core/model/payment/uncharged-payments';
import { dateOf } from '../../../core/model/time/calendar-day';
import { AdjustJourneyRoutes, MobileMyTripsRoutes } from '../../../core/navigation/routes';
import type { SeatMap } from '../../../core/seats/seat-map';
import { StationClock } from '../../../core/stations/station-clock';
import { FlightDetails } from '../../../flight-status/flight-details/flight-details';
import { FLIGHT_SOLD_OUT } from '../../../payment/page/sold-out-fare-alert';
import { ErrorService } from '../../../platform/errors/error-service';
import { CatalogueMessages } from '../../../platform/notifications/catalogue-messages';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Spinner } from '../../../ui/buttons/spinner';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { inSlices } from '../../../ui/in-slices';
import { DialogService } from '../../../ui/modal/dialog-service';
import type { ModalSettings } from '../../../ui/modal/modal-service';
import { ModalService } from '../../../ui/modal/modal-service';
import { loadEachVisit } from '../../../ui/page/load-each-visit';
import { LoadFailure } from '../../../ui/page/load-failure';
import { pageWrites } from '../../../ui/page/page-writes';
import { Sky } from '../../../ui/sky/sky';
import { AdjustJourneyService } from '../adjust-journey-service';
import type { AdjustedTrip } from '../changeable-trips';
import { isSelectable } from '../disturbed-flight';
import { WaiverNotice } from '../waiver-notice';
import { ExchangeFlightTitle } from './exchange-flight-title';
import { latestSearch } from './latest-search';
import { newFlightRefusal, overtakes, SELECT_BOTH_FLIGHTS } from './new-flight-refusal';
import { PostPurchaseDateCarousel } from './post-purchase-date-carousel';
import { PriceChangeModal } from './price-change-modal';
import { SingleDateSelection } from './single-date-selection';
import { UnableToEditJourneyModal } from './unable-to-edit-journey-modal';

/**
 * Without a journey or a departure the result is an empty text, which compares lower than any day,
 * so laterOf then picks the other day.
 */
const dayTextOf = (journey: Pick<Journey, 'designator'> | undefined) => dateOf(journey?.designator.departure) ?? '';

/**
 * Compares plain text, which gives the calendar order only because both days are written as
 * "YYYY-MM-DD": of "2025-03-09" and "2025-03-10" it returns the second.
 */
const laterOf = (day: string, other: string) => (day < other ? other : day);

/** The page on which the traveller chooses the flight that replaces a booked one. */
@Component({
  selector: 'app-adjust-journey',
  imports: [
    AvailabilityDatePicker,
    AvailabilityJourneyCard,
    ButtonsPrimary,
    ExchangeFlightTitle,
    IonContent,
    JourneyCardSkeleton,
    LoadFailure,
    PostPurchaseDateCarousel,
    SingleDateSelection,
    Sky,
    Spinner,
    TopNavbar,
    WaiverNotice,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './adjust-journey-page.html',
})
export class AdjustJourneyPage {
  private readonly adjust = inject(AdjustJourneyService);
  protected readonly search = inject(AvailabilityHelperService);
  private readonly availability = inject(AvailabilityService);
  private readonly estimates = inject(LowFareEstimatesCacheService);
  private readonly notifications = inject(NotificationService);
  private readonly catalogue = inject(CatalogueMessages);
  private readonly refusal = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly dialogs = inject(DialogService);
  private readonly modals = inject(ModalService);
  private readonly navigation = inject(NavController);
  private readonly clock = inject(StationClock);

  /** The outbound and the return flight each have a page of their own. */
  protected readonly isOutbound = inject(Router).url.startsWith(AdjustJourneyRoutes.Outbound);
  /**
   * Position of the flight in the booking's journeys, and equally in the flags, the new journeys
   * and the original prices. The other flight is at 1 - index.
   */
  private readonly index = this.isOutbound ? 0 : 1;
  protected readonly way = this.search.direction(this.isOutbound);
  protected readonly lowFares = this.isOutbound ? this.estimates.outboundEstimates : this.estimates.inboundEstimates;
  protected readonly isLoadingLowFares = this.isOutbound ? this.estimates.isLoadingOutbound : this.estimates.isLoadingInbound;
  /** Leaves out return flights that depart before the outbound flight has landed. */
  protected readonly offered = computed(() => {
    // Undefined on the outbound page, so there every journey passes.
    const outbound = this.outbound();
    return this.way.journeys().filter((journey) => !outbound || !overtakes(outbound, journey));
  });
  /** Rendering sixty flights at once would delay the response to the next tap. */
  protected readonly journeys = inSlices(this.offered, 4);
  protected readonly base = MobileMyTripsRoutes.Base;

  /**
   * The trip has to arrive before the search starts, because the search request is built from its
   * booking.
   */
  protected readonly load = loadEachVisit(() =>
    this.adjust.initializeService(this.resetsSession()).pipe(
      tap((trip) => {
        // A one-way booking has no journey at index 1. Throwing inside tap turns this into a
        // failed load, so no search starts without a flight to replace.
        if (!trip.booking.journeys[this.index]) throw new Error('The booking has no such flight.');
        // The linked signal would otherwise keep a day picked on an earlier visit as long as
        // openingDay stays the same. It must be set before the search, which reads date().
        this.date.set(this.openingDay());
        // The defer delays skipImpossibleDay until the first search has completed. Called
        // directly, it would judge the day by the results from before the search.
        this.flights.run(this.searchNewAvailability(trip).pipe(concatWith(defer(() => this.skipImpossibleDay()))));
      }),
    ),
  );
  protected readonly writes = pageWrites();
  /** True while the traveller is asked to accept a price. */
  private readonly isAsked = signal(false);
  /**
   * False while the price question is open, even if the write still counts as busy, because the
   * page is then waiting for the traveller.
   */
  protected readonly isSelling = computed(() => this.writes.isBusy() && !this.isAsked());

  protected readonly flights = latestSearch();
  protected readonly isLoading = computed(() => this.load.state() === 'loading' || this.flights.isRunning());

  /** Known since the journeys were selected, so the page has its layout while everything is read again. */
  protected readonly trip = this.adjust.trip;
  protected readonly originalJourney = computed(() => this.trip()?.booking.journeys[this.index]);
  /**
   * Undefined for a one-way booking.
   */
  protected readonly otherJourney = computed(() => this.trip()?.booking.journeys[1 - this.index]);
  /** The flight after which the traveller returns. Undefined on the outbound flight's page. */
  private readonly outbound = computed(() => {
    if (this.isOutbound) return undefined;
    // If the outbound flight changes too, the newly chosen one counts, otherwise the booked one.
    // It is undefined if a new one is due but none is stored.
    return this.flags()[0] ? this.adjust.adjustJourneyConfig()?.newJourneys?.[0] : this.otherJourney();
  });
  /**
   * Uses the arrival and not the departure: an outbound flight that leaves on 3 May and lands on 4
   * May makes 4 May the earliest return day.
   */
  private readonly arrivalDay = computed(() => dateOf(this.outbound()?.designator.arrival) ?? '');
  /** The first day on which a return flight may be possible. Empty on the outbound flight's page. */
  private readonly firstDay = linkedSignal(() => this.arrivalDay());
  /** The day of the flight that the traveller has already chosen, or else of the booked one. */
  private readonly openingDay = computed(() => {
    // A choice stored earlier takes precedence, so coming back to the page opens the day of that
    // flight.
    const chosen = this.adjust.adjustJourneyConfig()?.newJourneys?.[this.index];
    // Takes the latest of three days. With a booked return on 2 May, an arrival on 4 May and today
    // being 1 May, the page opens on 4 May; if today is 6 May, it opens on 6 May.
    return this.notBeforeToday(laterOf(dayTextOf(chosen ?? this.originalJourney()), this.firstDay()));
  });
  /** The selected day, as "YYYY-MM-DD". */
  protected readonly date = linkedSignal(() => this.openingDay());
  /**
   * What the journey cards need to compare a new flight with the booked one. It is null until both
   * the booked journey and its original price are known.
   */
  protected readonly replaced = computed((): JourneyToReplace | null => {
    const [journey, paid] = [this.originalJourney(), this.adjust.originalPrices()[this.index]];
    return journey && paid
      ? {
          departure: journey.designator.departure,
          fareAmount: paid.farePrice,
          bundleAmount: paid.bundlePrice,
          bundleCode: paid.bundleCode,
          allowFareOverride: this.adjust.allowFareOverride(),
          hasFirstClassSeat: this.adjust.hasSeatBySsrCode(SsrCode.FirstClassSeat),
          hasExtraLegroomSeat: this.adjust.hasSeatBySsrCode(SsrCode.PremiumEconomySeat),
        }
      : null;
  });
  /** Whether another flight on the selected day is free of charge. */
  protected readonly exchange = computed(() => this.isExchange(this.date()));
  /**
   * Follows the selected day, so the wording can switch between an exchange and an alternative
   * flight as the traveller moves through the days.
   */
  protected readonly title = computed(() => {
    const way = this.isOutbound ? 'Outbound' : 'Return';
    return this.exchange() ? `Exchange ${way}` : `Select Alternative ${way} Flight`;
  });
  /** The days to choose from. A trip paid with points can only be exchanged, so it has only the days within the exchange window. */
  protected readonly days = computed(() => {
    // Stays empty on the outbound page, which means no lower limit.
    const min = this.firstDay() && this.notBeforeToday(this.firstDay());
    // An empty max means no upper limit; daysOnOffer tests for that before it compares.
    if (this.adjust.committedBookingLoyaltyType() !== LoyaltyFilter.PointsOnly) return { min, max: '' };
    const day = dayjs(dayTextOf(this.originalJourney()));
    // Counts from the booked departure day. If EXCHANGE_DAYS is 14, a flight on 20 May gives 6 May
    // to 3 June.
    const [first, last] = [-EXCHANGE_DAYS, EXCHANGE_DAYS].map((days) => day.add(days, 'day').format(ISO_DATE_FORMAT)) as [string, string];
    // The start of the window is raised to today if it has passed, and on the return page also to
    // the first possible return day.
    return { min: laterOf(this.notBeforeToday(first), min), max: last };
  });
  /** The days with flights, as "YYYY-MM-DD". */
  private readonly daysOnOffer = computed(() => {
    // Both limits are inclusive.
    const { min, max } = this.days();
    return this.lowFares()
      .filter(isOffered)
      .map(({ date }) => dateOf(date))
      .filter((day) => day >= min && (!max || day <= max));
  });
  /**
   * Takes the first match, so it is the nearest later day only as long as the low fares are listed
   * in ascending order. The findLast in wayOn relies on the same order.
   */
  private readonly nextDay = computed(() => this.daysOnOffer().find((day) => day > this.date()));
  /** Where a day without flights leads: to the next day with flights, or else to the last one before. */
  protected readonly wayOn = computed(() => {
    // With flights on 3, 5 and 9 May, 6 May leads to 9 May, and 10 May leads back to 9 May.
    const day = this.nextDay() ?? this.daysOnOffer().findLast((earlier) => earlier < this.date());
    // Undefined if no other day has flights, so there is nowhere to lead.
    return day && { day, name: dayjs(day).format('ddd, MMM D') };
  });

  /**
   * The loading text comes first, because the offered flights may still be those of the previous
   * day while a search runs.
   */
  protected readonly count = computed(() => {
    if (this.isLoading()) return 'Loading Available Results';
    const { length } = this.offered();
    const result = `${length} Available ${length === 1 ? 'Result' : 'Results'}`;
    // The addition tells the traveller that the day does have return flights, but that none of
    // them is left to offer with the current outbound flight.
    return !this.isOutbound && !length && this.way.unfilteredJourneys().length ? `${result} For The Selected Departure Flight` : result;
  });

  /**
   * Falls back to the station code if the trip has no information about the station.
   */
  protected stationOf(code: string) {
    return this.trip()?.stationInformation[code]?.locationName ?? code;
  }

  /**
   * Does nothing for an empty day or the one already shown, so picking the current day starts no
   * second search.
   */
  protected showDay(day: string | null | undefined, loadLowFares = false) {
    if (!day || day === this.date()) return;
    // Set before the search runs, so the title and the exchange state already describe the new day
    // while its flights are loading.
    this.date.set(day);
    this.flights.run(this.search.dateChanged(day, this.isOutbound, loadLowFares));
  }

  /**
   * Calls the search directly, because showDay would ignore a day that is already selected. The
   * low fares are loaded again as well.
   */
  protected searchAgain() {
    this.flights.run(this.search.dateChanged(this.date(), this.isOutbound, true));
  }

  /**
   * Both ways out of this method end in sellTrip: an exchange goes there at once, anything else
   * after a fare has been chosen in the modal.
   */
  protected selectJourney(journey: AvailabilityJourney, { availableFares, exchange }: FlightFares) {
    // The first fare in list order with room for the whole party. If there is none, even an
    // exchange opens the fare modal.
    const first = availableFares.find(canSeatEverybody);
    // An exchange keeps the bundle, so there is nothing to choose.
    if (exchange && first) return this.sellTrip(journey, selectedFareOf(first));
    const componentProps = {
      availableFares,
      journey,
      isAdjustingJourney: true,
      stationInformation: this.search.stationInformation(),
      fareFamilyContinue: (fare: SelectedFare) => this.sellTrip(journey, fare),
    };
    this.openModal({ component: FareFamiliesModal, componentProps, modalName: 'adjust-journey-fare-families-modal' });
  }

  protected showFlightDetails(details: { journey: AvailabilityJourney; seatMaps$: Observable<SeatMap[]> }) {
    const componentProps = { ...details, showSeatMaps: true, stationInformation: this.search.stationInformation() };
    this.openModal({ component: FlightDetails, componentProps, modalName: 'adjust-journey-flight-details-modal' });
  }

  /** A cancelled flight may have been planned for a day in the past. Today is the day at the flight's origin. */
  private notBeforeToday(day: string, index = this.index) {
    // The origin matters because the date can differ between time zones. An empty day is returned
    // as it is and not replaced by today, which keeps "no limit" intact for days().
    const origin = this.trip()?.booking.journeys[index]?.designator.origin;
    return day && laterOf(day, this.clock.today(origin));
  }

  /**
   * If both flights change, the outbound page has already reset the session and nothing has been sold since. After a reload, however, the
   * session may be empty.
   */
  private resetsSession() {
    // False only on the return page when the outbound flight changes too and a booking is still
    // held in state.
    return this.isOutbound || !this.flags()[0] || !this.adjust.stateBooking();
  }

  /**
   * Index 0 stands for the outbound flight and index 1 for the return. Without a configuration the
   * list is empty, so neither flight counts as changing.
   */
  private flags() {
    return this.adjust.adjustJourneyConfig()?.isAdjustingJourneyFlags ?? [];
  }

  /**
   * Accepts a plain day, as for the selected date, or the full departure of a flight, as in
   * canSellTrip.
   */
  private isExchange(departure: string) {
    return isWithinExchangeWindow(this.originalJourney()?.designator.departure, departure, this.adjust.allowFareOverride());
  }

  /** Always searches for prices in dollars, even if the traveller's last search was in points. */
  private searchNewAvailability({ booking }: AdjustedTrip) {
    // The booked dates are taken out of the request because each needs its own treatment below.
    const { beginDate, endDate, ...asked } = getAvailabilityRequestFromBooking(booking);
    // The direction being replaced gets the selected day, the other one its booked day or today if
    // that is later. On the outbound page, with 10 May selected and a return booked for 12 May,
    // the search covers 10 and 12 May. A missing endDate stays missing, so a one-way trip remains
    // one-way.
    const request = {
      ...asked,
      beginDate: this.isOutbound ? this.date() : this.notBeforeToday(beginDate, 0),
      endDate: endDate && (this.isOutbound ? this.notBeforeToday(endDate, 1) : this.date()),
      taxesAndFees: TaxesAndFeesMode.Taxes,
    };
    // Pairs each booked journey with its flag, in booking order. A one-way booking leaves the
    // inbound entry undefined.
    const [preselectedOutboundFare, preselectedInboundFare] = booking.journeys.map(({ journeyKey }, i) => ({
      journeyKey,
      filter: this.flags()[i],
    }));
    // Has to come before setUp, so that the reset can't undo what the new search puts in place.
    this.search.resetValues();
    // The check against the other journey is turned off here because offered leaves out the
    // impossible return flights itself.
    return this.search.setUp(inCurrency(request, LoyaltyFilter.MonetaryOnly), {
      preselectedOutboundFare,
      preselectedInboundFare,
      validateAgainstOtherJourney: false,
      passengerKeys: booking.passengers.map(({ value }) => value.passengerKey),
      buddyDiscount: this.adjust.buddyDiscount(),
    });
  }

  /** Opens the next day with flights if no return flight is possible on the day that was searched. */
  private skipImpossibleDay(): Observable<unknown> {
    // Each round moves to a strictly later day, so the recursion ends at a day with a possible
    // flight or when no later day is on offer. If 4 and 5 May have none, it goes on to 7 May when
    // that is the next day with flights.
    const next = this.nextDay();
    if (this.isOutbound || this.offered().length || !next) return EMPTY;
    // Only moves the limit if the searched day was the limit itself. After a start on a later day,
    // the days in between are untested and must stay selectable. This comes before date is set,
    // because a new firstDay can change openingDay, which would reset date.
    if (this.date() === this.firstDay()) this.firstDay.set(next);
    this.date.set(next);
    return this.search.dateChanged(next, false).pipe(concatWith(defer(() => this.skipImpossibleDay())));
  }

  private sellTrip(flight: AvailabilityJourney, fare: SelectedFare) {
    const [trip, flags] = [this.load.value(), this.flags()];
    // Ignores a tap while an earlier sale is still running, so two sales can't overlap.
    if (!trip || this.writes.isBusy()) return;
    // Removes the message about the flight that was tapped before.
    this.refusal.close();
    if (!this.canSellTrip(trip, flight)) return;
    // Read before setAdjustedJourneys stores the new choice, since the return page has to pass the
    // chosen outbound flight and fare along again.
    const { newJourneys, newFares } = this.adjust.adjustJourneyConfig()!;
    if (this.isOutbound) this.adjust.setAdjustedJourneys([flight], [fare]);
    else this.adjust.setAdjustedJourneys([flags[0] ? newJourneys?.[0] : undefined, flight], [flags[0] ? newFares?.[0] : undefined, fare]);
    // Nothing is sold yet if the return flight changes too. The return page then sells both in a
    // single call.
    if (this.isOutbound && flags[1]) return void this.navigation.navigateForward(AdjustJourneyRoutes.Return);
    this.writes.run(this.adjust.adjustJourneys(), {
      done: () => this.reviewTrip(),
      failed: 'Unable to adjust journey.',
      afterFailure: (failure) => this.tellSoldOut(failure),
    });
  }

  private canSellTrip(trip: AdjustedTrip, flight: AvailabilityJourney): boolean {
    const { booking } = trip;
    // The new outbound flight is passed along so that a return flight can be judged against it and
    // not just against the committed booking.
    const refusal = newFlightRefusal({
      flight,
      isOutbound: this.isOutbound,
      committed: booking,
      isAdjustingJourneyFlags: this.flags(),
      newOutbound: this.adjust.adjustJourneyConfig()?.newJourneys?.[0],
      isReturnSelectable: isSelectable(trip, 1),
    });
    if (refusal) {
      this.refusal.tell(refusal);
      // Sends the traveller back to the page where the flights to change are selected, because
      // this refusal can't be resolved by choosing another flight here.
      if (refusal === SELECT_BOTH_FLIGHTS) void this.navigation.navigateBack(AdjustJourneyRoutes.SelectFlights);
      return false;
    }
    // A bundle that was an upgrade benefit can't be transferred to a flight that has to be bought.
    const isGift = isUnpurchasedUpgradeBundle(booking, this.originalJourney()!.journeyKey);
    // Tests the actual departure of the tapped flight, not the selected day. A flight within the
    // exchange window keeps the bundle and passes.
    if (!isGift || this.isExchange(flight.designator.departure)) return true;
    this.dialogs.open(UnableToEditJourneyModal, { title: 'unableToEditJourneyModal' });
    return false;
  }

  private async reviewTrip(): Promise<boolean> {
    // If no repricing check is due, the empty list skips the question and leads straight to the
    // review page.
    const differences = this.adjust.checkRepriceCondition() ? this.adjust.getJourneyFarePriceDifferences() : [];
    // Leaves out the flight chosen on this page and looks only at the other one. On the outbound
    // page [40, 0] asks nothing, while [0, 15] does.
    const isDearer = differences.some((difference, i) => i !== this.index && difference > 0);
    // After a refusal the session is initialized again; if that fails, the whole page is loaded
    // anew. In both cases the traveller stays here.
    if (isDearer && !(await this.acceptsPrice(differences))) {
      // Restores the booked flight in the session, because its extras are transferred to the next choice.
      await firstValueFrom(this.adjust.initializeService(true)).catch(() => this.load.again());
      return false;
    }
    return this.navigation.navigateForward(AdjustJourneyRoutes.NewFlights);
  }

  private async acceptsPrice(differences: readonly number[]): Promise<boolean> {
    const [outboundFareDiff, inboundFareDiff] = differences;
    // The error is only handed over for recording, with both differences and totals, and never
    // thrown, so the question still opens.
    this.errors.processError(new Error('Reprice Modal Shown'), {
      outboundFareDiff,
      inboundFareDiff,
      committedBookingTotal: this.adjust.committedBooking()?.breakdown?.totalAmount,
      bookingInStateTotal: this.adjust.stateBooking()?.breakdown?.totalAmount,
    });
    // Rounds up to whole dollars, so the amount shown is never below the amount due: 12.30 becomes
    // 13. A negative amount is shown as 0.
    const dialog = this.dialogs.open<boolean>(PriceChangeModal, {
      title: 'adjust-journey-price-change-modal',
      data: Math.max(Math.ceil(amountsDue(this.adjust.stateBooking(), this.adjust.committedBooking()).dollars), 0),
    });
    this.isAsked.set(true);
    // Closing the dialog without an answer counts as a refusal. The finally clears isAsked even if
    // waiting for the dialog fails, otherwise isSelling would stay false during later sales.
    return !!(await firstValueFrom(dialog.closed, { defaultValue: false }).finally(() => this.isAsked.set(false)));
  }

  /** The session has the booked flights again, so the traveller can choose another one at once. */
  private tellSoldOut(failure: unknown) {
    // Any other failure is left to the general handling of the write.
    if (errorCodeOf(failure) !== ApiErrorCode.FareSoldOut) return;
    // Closes the catalogue's message for this code, so that the traveller doesn't get two messages
    // about the same failure.
    this.catalogue.close(ApiErrorCode.FareSoldOut);
    this.refusal.tell(FLIGHT_SOLD_OUT);
    // Otherwise the next search would offer the same flight again.
    this.availability.clearAvailabilityCache();
    // Both flights were sold together, and the error code doesn't tell which one is gone, so the
    // choice starts again with the outbound flight.
    if (!this.isOutbound && this.flags()[0]) return this.navigation.navigateBack(AdjustJourneyRoutes.Outbound);
    this.searchAgain();
    return undefined;
  }

  private openModal(settings: ModalSettings) {
    // Not awaited, so callers carry on before the modal is visible.
    void this.modals.createModalWithAnalyticsEvent(settings).then((modal) => modal.present());
  }
}
