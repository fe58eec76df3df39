import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, firstValueFrom, forkJoin, from, ignoreElements, map, of, switchMap, tap } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingDataService, requestOf, wholeBookingOf } from '../../core/booking/booking-data-service';
import { BookingLookupService } from '../../core/booking/booking-lookup-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import { newsOfFlight } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { Flows, ProductClass } from '../../core/model/booking/booking-codes';
import { isJourneyInternational } from '../../core/model/booking/booking-predicates';
import { isCheckedIn } from '../../core/model/booking/checked-in';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { getEditJourneyInfo } from '../../core/model/flights/journey-restrictions';
import type { FlowOrigin } from '../../core/navigation/flow';
import { balancesOf, nextStep } from '../../core/navigation/flow';
import { CheckInPaths } from '../../core/navigation/paths';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { lateDialogs } from '../../ui/modal/late-dialogs';
import { knownFlightsOf } from '../saved-passes/saved-pass-rules';
import { CheckInRun } from './check-in-run';
import { CheckInTripInHand } from './check-in-trip';
import {
  alreadyCheckedIntoCurrentOrFutureJourney,
  getEligibleJourney,
  getExitRowSeat,
  getSegmentToCheckIn,
  isOnWatchlist,
  lostTextOfNextFlight,
  obstacleToOnlineCheckIn,
} from './journey-to-check-in';
import { MSG_UNABLE_TO_CHECKIN } from './unable-to-check-in';

/** The next step for a trip found by the search. */
export interface CheckInReadyResult {
  /** Nothing is left to check in online, so the boarding passes come next. */
  goToBoardingPasses: boolean;
  journeyKey: string;
  /** Only this flight of the journey is left to check in. */
  segmentKey?: string;
}

/** Takes one journey of a booking through the check-in: decides which page comes next, and how it ends. */
@Injectable({ providedIn: 'root' })
export class CheckInService {
  private readonly lookup = inject(BookingLookupService);
  private readonly visits = inject(BookingVisits);
  private readonly bookings = inject(BookingDataService);
  private readonly tripInHand = inject(TripInHand);
  private readonly checkInTrip = inject(CheckInTripInHand);
  private readonly run = inject(CheckInRun);
  private readonly outdated = inject(OutdatedTrip);
  private readonly statuses = inject(StatusService);
  private readonly stations = inject(StationDataAccessService);
  private readonly flags = inject(FeatureFlagService);
  private readonly refusal = failureMessage();
  private readonly open = lateDialogs({ rules: () => import('./action-required-modal').then((file) => file.ActionRequiredModal) });
  private readonly errors = inject(ErrorService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly prefix = inject(ROUTE_PREFIX);

  /** Where the current check-in began. */
  get flowOrigin(): FlowOrigin | undefined {
    return this.checkInTrip.trip?.flowOrigin;
  }

  /**
   * Finds out whether a trip is ready for check-in, and keeps it in the session if so. Emits null when the traveller declines a required
   * acknowledgement, and nothing when it has told them why they can't check in.
   */
  runCheckInReadyTest({ recordLocator, lastName }: BookingRequest): Observable<CheckInReadyResult | null> {
    this.refusal.close();
    return this.lookup.lookupBooking(recordLocator, lastName).pipe(
      switchMap((found) => {
        if (!found.success) return this.refuse(found.errorMessage || MSG_UNABLE_TO_CHECKIN);
        const request = { recordLocator: found.recordLocator, lastName };
        return this.visits.during(request, (booking, keep) =>
          this.processBookingForCheckIn(booking).pipe(
            tap((result) => {
              if (!result) return;
              this.keepInHand(booking, result.journeyKey, 'check-in-search');
              keep();
            }),
          ),
        );
      }),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return this.refuse(MSG_UNABLE_TO_CHECKIN);
      }),
    );
  }

  processBookingForCheckIn(booking: Booking): Observable<CheckInReadyResult | null> {
    const stations$ = this.stations.getBookingStationInformation(booking, true).pipe(catchError(() => of(null)));
    return forkJoin([this.getAllTripInfo(booking), stations$]).pipe(
      switchMap(([results]) => {
        // Guests who have lost their next flight decide about that first, rather than check in for the way back.
        const lostText = lostTextOfNextFlight(results);
        const journey = lostText ? undefined : getEligibleJourney(results);
        if (journey) return this.becomeReady(booking, journey);
        const checkedIn = alreadyCheckedIntoCurrentOrFutureJourney(results);
        if (checkedIn) return of({ goToBoardingPasses: true, journeyKey: checkedIn.journeyKey });
        return this.refuse(lostText ? `${lostText} My Trips shows your choices.` : MSG_UNABLE_TO_CHECKIN);
      }),
    );
  }

  /**
   * Opens the first page for a trip that the trip page, or home, has taken into the session. If the flight has been cancelled since that page
   * was loaded, opens the trip instead, which shows the guests' choices.
   */
  begin(booking: Booking, journeyKey: string, flowOrigin: FlowOrigin): Promise<boolean> {
    const journey = booking.journeys.find((each) => each.journeyKey === journeyKey);
    // The guests may have checked in elsewhere since the page was loaded.
    const isIn = isCheckedIn(booking, journeyKey);
    const news = newsOfFlight(journeyKey, booking);
    if (news && !isIn) return this.outdated.showNews(news, requestOf(booking));
    // Before anything else, because the counter's page leads back to this trip.
    this.keepInHand(booking, journeyKey, flowOrigin);
    const obstacle = journey && obstacleToOnlineCheckIn(journey);
    if (obstacle) return this.run.sendToCounter(obstacle);
    if (isIn) return this.router.navigate([MobileCheckInRoutes.BoardingPasses, journeyKey]);
    return this.openGuestInfo({ journeyKey, segmentKey: journey && getSegmentToCheckIn(journey) });
  }

  openGuestInfo({ journeyKey, segmentKey }: Pick<CheckInReadyResult, 'journeyKey' | 'segmentKey'>): Promise<boolean> {
    return this.router.navigate([MobileCheckInRoutes.GuestInfo], { queryParams: { journeyKey, segmentKey } });
  }

  /**
   * Called after the guests have acknowledged what they must not bring, and again once a trip abroad has all the details it needs. Does
   * nothing if the traveller has left the page in the meantime.
   */
  async determineNextPageAndNavigate(): Promise<boolean> {
    const { url } = this.router;
    const { journeyKey, segmentKey } = this.router.parseUrl(url).queryParams as Partial<Record<string, string>>;
    if (!journeyKey) throw new Error('No journeyKey provided for check in');
    const booking = this.store.snapshot().booking ?? (await firstValueFrom(this.tripInHand.read()));
    const journey = booking?.journeys.find((each) => each.journeyKey === journeyKey);
    if (this.router.url !== url) return false;
    if (!booking || !journey) throw new Error('Missing booking!');
    // Better to send guests to the counter now than after seats, bags and a payment.
    const obstacle = obstacleToOnlineCheckIn(journey);
    if (obstacle) return this.run.sendToCounter(obstacle);
    const isAbroad = isJourneyInternational(journey, this.flags.isEnabledSync(FeatureFlag.IATCI));
    if (isAbroad && !url.includes('international-hub'))
      return this.router.navigate([this.prefix + CheckInPaths.InternationalHub], { queryParamsHandling: 'preserve' });
    const canChooseSeats = await this.canChooseSeats(journey);
    if (this.router.url !== url) return false;
    if (canChooseSeats) {
      const showExitRowMessage = getExitRowSeat(journey);
      const queryParams = { flow: Flows.CheckIn, journeyKey, segmentKey, needsBags: true, showExitRowMessage };
      return this.router.navigate([MobileCheckInRoutes.Seats], { queryParams });
    }
    const step = nextStep(MobileCheckInRoutes.Bags, balancesOf(booking));
    if (typeof step === 'object') {
      const queryParams = { flow: Flows.CheckIn, journeyKey, segmentKey, showExistingCharges: true };
      return this.router.navigate([step.route], { queryParams });
    }
    return this.checkInPassengersWithCommitCheck();
  }

  /**
   * Commits the changes made on the way, and checks the guests in. Resolves with false when the page stays open, after telling the
   * traveller why.
   */
  checkInPassengersWithCommitCheck(): Promise<boolean> {
    return this.run.start(this.store.snapshot().booking, 'open');
  }

  /** The same for a booking that a payment has just committed. `url` is the address of the page on which the traveller paid. */
  checkInPassengers(booking: Booking | null, url: string): Promise<boolean> {
    return this.run.start(booking, 'paid', url);
  }

  /** For a payment that was refused because somebody else had changed the trip. */
  leadOnUnpaid(booking: Booking | null, url: string): Promise<boolean> {
    return this.run.start(booking, 'refused', url);
  }

  retrieveBooking(request: BookingRequest): Observable<Booking> {
    return this.bookings.retrieveBooking(request).pipe(map(wholeBookingOf));
  }

  /** Emits true once the party has acknowledged the rules of conduct and the airline has recorded it, otherwise undefined or nothing. */
  showActionRequiredModal(recordLocator: string): Observable<boolean | undefined> {
    return defer(() => this.open<boolean>('rules', { title: 'checkinActionRequiredModal', data: { recordLocator } })).pipe(
      switchMap((dialog) => dialog?.closed ?? EMPTY),
    );
  }

  /** The same for one journey. Emits true without asking if the guests have to go to the counter anyway, as `begin` then tells them. */
  acknowledgeRules(recordLocator: string, journey: Journey | undefined): Observable<boolean | undefined> {
    return journey && obstacleToOnlineCheckIn(journey) ? of(true) : this.showActionRequiredModal(recordLocator);
  }

  private keepInHand(booking: Booking, journeyKey: string, flowOrigin: FlowOrigin) {
    const journey = booking.journeys.find((each) => each.journeyKey === journeyKey);
    this.checkInTrip.keep({ ...requestOf(booking), flowOrigin, journey: journeyKey, ...(journey && knownFlightsOf(journey)) });
  }

  private becomeReady(booking: Booking, journey: Journey): Observable<CheckInReadyResult | null> {
    const obstacle = obstacleToOnlineCheckIn(journey);
    if (obstacle) {
      this.keepInHand(booking, journey.journeyKey, 'check-in-search');
      return from(this.run.sendToCounter(obstacle)).pipe(ignoreElements());
    }
    const ready = { goToBoardingPasses: false, journeyKey: journey.journeyKey, segmentKey: getSegmentToCheckIn(journey) };
    if (!isOnWatchlist(booking)) return of(ready);
    const request = requestOf(booking);
    return this.showActionRequiredModal(request.recordLocator).pipe(
      // Reads the booking again: the acknowledgement has changed it, and the old copy couldn't be committed.
      switchMap((isAcknowledged) => (isAcknowledged ? this.retrieveBooking(request).pipe(map(() => ready)) : of(null))),
    );
  }

  /** Seats and bags can be changed until 15 minutes before the flight. Standby guests have no seat yet. */
  private async canChooseSeats(journey: Journey): Promise<boolean> {
    const [first] = journey.segments;
    if (journey.segments.some(({ isStandby }) => isStandby) || first?.fares?.[0]?.productClass === ProductClass.PS) return false;
    return getEditJourneyInfo(journey, await firstValueFrom(this.statuses.getTripInformationByJourney(journey))).canEdit;
  }

  private getAllTripInfo({ journeys }: Booking): Observable<FlightStatusResult[]> {
    return journeys.length ? forkJoin(journeys.map((journey) => this.statuses.getTripInformationByJourney(journey))) : of([]);
  }

  private refuse(text: string): Observable<never> {
    this.refusal.tell(text);
    return EMPTY;
  }
}
