import { inject, Injectable, Injector, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { CheckInTripInHand } from '../check-in/flow/check-in-trip';
import { BoardingPassCacheService } from '../check-in/saved-passes/boarding-pass-cache-service';
import { LOADING_SAVED_PASS } from '../check-in/saved-passes/saved-passes-address';
import { futureJourneyFilter } from '../core/model/booking/booking-filters';
import { openOfflinePage } from '../core/navigation/offline-routes';
import { MobileCheckInRoutes } from '../core/navigation/routes';
import { StoreService } from '../core/state/store-service';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';
import { ErrorService } from '../platform/errors/error-service';
import { lazily } from '../platform/loading/lazily';
import { NetworkService } from '../platform/network/network-service';
import { failureMessage } from '../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';
import { SelfServeModalsService } from '../trips/changed-flight/self-serve-modals-service';
import { OPEN_TRIP } from '../core/navigation/open-trip';
import type { ChangedFlightInfo } from '../core/booking/self-service/changed-flight-info';
import { airlineNow } from '../core/model/time/airline-now';
import { ModalService } from '../ui/modal/modal-service';
import type { CheckInFromHome } from './check-in-from-home';

const loadFlightDetails = () => lazily(() => import('../flight-status/flight-details/flight-details'));
const loadCheckIn = () => lazily(() => import('./check-in-from-home'));

/** What the traveller can decide about a trip that the airline has changed. Includes a rental car until the first flight has left. */
export function getNextTripChangedFlightInfo(trip: NextTripDisplayData, now = airlineNow()): ChangedFlightInfo {
  const first = trip.initialBookingStatusResult;
  const isAhead = !!first && futureJourneyFilter(first.journey, first, true, now);
  return {
    addOns: isAhead ? (trip.addOns ?? []) : [],
    bookingKey: trip.bookingKey,
    bookingContacts: trip.contacts ?? [],
    relevantFlightStatusResults: [trip.statusResult],
    recordLocator: trip.recordLocator,
    retrieveBookingRequest: trip.retrieveBookingRequest,
    flightChanges: trip.flightChanges,
    selfServableReason: trip.selfServableReason,
    selfServableChoices: trip.selfServableChoices,
  };
}

/** Handles the buttons on the next trip's card. */
@Injectable({ providedIn: 'root' })
export class NextTripActions {
  private readonly router = inject(Router);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly modals = inject(ModalService);
  private readonly changes = inject(SelfServeModalsService);
  private readonly store = inject(StoreService);
  private readonly notifications = inject(NotificationService);
  private readonly refusal = failureMessage();
  private readonly detailsRefusal = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly nextTrips = inject(NextTripService);
  private readonly passes = inject(BoardingPassCacheService);
  private readonly checkInTrip = inject(CheckInTripInHand);
  private readonly injector = inject(Injector);
  /** Undefined until the connection is known, which counts as connected. */
  private readonly network = toSignal(inject(NetworkService).networkConnection$);

  private readonly isOpening = signal(false);
  /** True while a check-in is being opened. */
  readonly isOpeningCheckIn = this.isOpening.asReadonly();

  /** Preloads the flight details and the modals, which must open offline too. */
  prepare() {
    Promise.all([loadFlightDetails(), this.modals.modals()]).catch(() => undefined);
  }

  async showFlightDetails({ statusResult, stationInformation }: NextTripDisplayData) {
    this.detailsRefusal.close();
    try {
      const { FlightDetails } = await loadFlightDetails();
      const modal = await this.modals.createModalWithAnalyticsEvent({
        component: FlightDetails,
        componentProps: { journey: statusResult.journey, flightStatusResult: statusResult, stationInformation },
        modalName: 'flight-details-modal',
      });
      await modal.present();
    } catch (error) {
      this.errors.processError(error);
      this.detailsRefusal.tell('Unable to load flight information. Please try again.');
    }
  }

  editTrip({ recordLocator, retrieveBookingRequest: { lastName }, statusResult }: NextTripDisplayData) {
    if (!this.isOffline()) void this.openTrip({ recordLocator, lastName, journeyKey: statusResult.journey.journeyKey });
  }

  changeFlight(trip: NextTripDisplayData) {
    if (this.isOffline()) return;
    this.changes.showChangedFlightOptions([getNextTripChangedFlightInfo(trip)], this.store.customerNumberSubject.value);
  }

  checkIn(trip: NextTripDisplayData) {
    return this.openCheckIn((checkIn) => checkIn.begin(trip));
  }

  /** Opens the check-in once the traveller has acknowledged the notice. Also refreshes the card, which then no longer asks for it. */
  acknowledgeAndCheckIn(trip: NextTripDisplayData) {
    return this.openCheckIn(async (checkIn) => {
      if (!(await checkIn.acknowledge(trip))) return;
      this.nextTrips.findNextTrip();
      await checkIn.begin(trip);
    });
  }

  /** Saved passes open offline too. The page loads any others itself. */
  viewBoardingPass({ retrieveBookingRequest, statusResult: { journey } }: NextTripDisplayData) {
    const isSaved = this.passes.cachedBoardingPassJourneyKeys().includes(journey.journeyKey);
    if (!isSaved && this.isOffline()) return;
    this.checkInTrip.keep({ ...retrieveBookingRequest, flowOrigin: 'next-trip', journey: journey.journeyKey });
    if (isSaved) void this.notifications.showNotification(LOADING_SAVED_PASS, { type: NotificationType.Info });
    void this.router.navigate([MobileCheckInRoutes.BoardingPasses, journey.journeyKey], isSaved ? { queryParams: { cache: true } } : {});
  }

  private async openCheckIn(open: (checkIn: CheckInFromHome) => Promise<unknown>) {
    if (this.isOpening() || this.isOffline()) return;
    this.isOpening.set(true);
    this.refusal.close();
    try {
      const { CheckInFromHome } = await loadCheckIn();
      await open(this.injector.get(CheckInFromHome));
    } catch (error) {
      this.errors.processError(error);
      const text = 'Unable to start check in process at this time. Please try again.';
      this.refusal.tell(text, { failure: error });
    } finally {
      this.isOpening.set(false);
    }
  }

  /** Whether the phone is offline. If so, opens the page that says so. */
  private isOffline() {
    const isOffline = this.network()?.connected === false;
    if (isOffline) void openOfflinePage(this.router);
    return isOffline;
  }
}
