/*
 * Turns presses on the next trip's card into navigation, modals and check-in. Check-in, options
 * and flight details are imported on demand, and the first two run through openOnce, whose shared
 * signal makes a second press do nothing while either is opening. Without a connection, editing,
 * check-in and options lead to the offline page, while flight details and saved passes are still
 * tried. Failures to open check-in, options or flight details go to the error service and are told
 * in a message, which the next attempt closes.
 */
import { computed, inject, Injectable, Injector, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter, takeUntil } from 'rxjs';
import { CheckInTripInHand } from '../check-in/flow/check-in-trip';
import { BoardingPassCacheService } from '../check-in/saved-passes/boarding-pass-cache-service';
import { knownFlightsOf } from '../check-in/saved-passes/saved-pass-rules';
import { LOADING_SAVED_PASS } from '../check-in/saved-passes/saved-passes-address';
import { openOfflinePage } from '../core/navigation/offline-routes';
import { OPEN_TRIP } from '../core/navigation/open-trip';
import { MobileCheckInRoutes } from '../core/navigation/routes';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';
import { ErrorService } from '../platform/errors/error-service';
import { lazily } from '../platform/loading/lazily';
import { NetworkService } from '../platform/network/network-service';
import { failureMessage } from '../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';
import { OPTIONS_NOT_SHOWN } from '../trips/changed-flight/self-serve-modals-service';
import { ModalService } from '../ui/modal/modal-service';
import type { CheckInFromHome } from './check-in-from-home';

const PASS_NOT_SAVED = "Your boarding pass isn't saved on this device. Open it once while you're online.";

/**
 * The dynamic imports keep these modules out of the code that loads with this class. That is also
 * why CheckInFromHome is imported only as a type above: importing it as a value would load its
 * module at once.
 */
const loadFlightDetails = () => lazily(() => import('./next-trip-details'));
const loadCheckIn = () => lazily(() => import('./check-in-from-home'));
const loadOptions = () => lazily(() => import('./options-from-home'));

/** Doesn't use the journey's key, because that contains the flight's times, and changes with them. */
const flightOf = ({ bookingKey, statusResult }: Partial<NextTripDisplayData>) =>
  [bookingKey, statusResult?.journey.designator.origin, statusResult?.journey.designator.destination].join();

/** Handles the buttons on the next trip's card. */
@Injectable({ providedIn: 'root' })
export class NextTripActions {
  private readonly router = inject(Router);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly modals = inject(ModalService);
  private readonly notifications = inject(NotificationService);
  /**
   * Check-in, options and boarding passes share this message. The flight details have their own,
   * so that opening them doesn't close what was told about the others.
   */
  private readonly refusal = failureMessage();
  private readonly detailsRefusal = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly nextTrips = inject(NextTripService);
  private readonly passes = inject(BoardingPassCacheService);
  private readonly checkInTrip = inject(CheckInTripInHand);
  /**
   * CheckInFromHome and OptionsFromHome are known only after their import, too late for inject()
   * in a field, so they are fetched from here.
   */
  private readonly injector = inject(Injector);
  /** Undefined until the connection is known, which counts as connected. */
  private readonly network = toSignal(inject(NetworkService).networkConnection$);

  /**
   * One signal for both, so that check-in and options also exclude each other. Null means that
   * neither is opening.
   */
  private readonly opening = signal<'check-in' | 'options' | null>(null);
  readonly isOpeningCheckIn = computed(() => this.opening() === 'check-in');
  readonly isOpeningOptions = computed(() => this.opening() === 'options');

  /** Preloads the flight details and the modals, which must open offline too. */
  prepare() {
    // Nobody waits for this, and a failure is dropped, because showFlightDetails asks for the same
    // things again and tells the traveller if that fails.
    Promise.all([loadFlightDetails(), this.modals.modals()]).catch(() => undefined);
  }

  /** Closes the details once the next trip is another one, because nobody follows the old one any more. */
  async showFlightDetails(shown: NextTripDisplayData) {
    this.detailsRefusal.close();
    try {
      const { NextTripDetails } = await loadFlightDetails();
      const modal = await this.modals.createModalWithAnalyticsEvent({ component: NextTripDetails, modalName: 'flight-details-modal' });
      await modal.present();
      // Compares booking, origin and destination only: if a flight from BOS to DEN moves from
      // 10:00 to 10:45, the details stay open. A trip without a booking key or status gives ",,",
      // which differs from the one shown and closes them. The subscription ends with the modal,
      // whoever dismisses it.
      this.nextTrips.nextTripDisplayData$
        .pipe(
          filter((trip) => flightOf(trip) !== flightOf(shown)),
          takeUntil(modal.onDidDismiss()),
        )
        .subscribe(() => void modal.dismiss());
    } catch (failure) {
      this.errors.processError(failure);
      this.detailsRefusal.tell('Unable to load flight information. Please try again.', { failure });
    }
  }

  editTrip({ recordLocator, retrieveBookingRequest: { lastName }, statusResult }: NextTripDisplayData) {
    // When it returns true, isOffline has already opened the offline page, so nothing else is left
    // to do.
    if (!this.isOffline()) void this.openTrip({ recordLocator, lastName, journeyKey: statusResult.journey.journeyKey });
  }

  /** Shows what the airline offers for the trip's changed flights. If nothing is open any more, refreshes the card. */
  changeFlight(trip: NextTripDisplayData) {
    const show = async () => {
      const { OptionsFromHome } = await loadOptions();
      // The await keeps the options marked as opening until show has settled. The refresh itself
      // isn't waited for.
      if (!(await this.injector.get(OptionsFromHome).show(trip))) this.nextTrips.findNextTrip();
    };
    return this.openOnce('options', show, OPTIONS_NOT_SHOWN);
  }

  checkIn(trip: NextTripDisplayData) {
    return this.openCheckIn((checkIn) => checkIn.begin(trip));
  }

  /** Opens the check-in once the traveller has acknowledged the notice. Also refreshes the card, which then no longer asks for it. */
  acknowledgeAndCheckIn(trip: NextTripDisplayData) {
    return this.openCheckIn(async (checkIn) => {
      // Without an acknowledgement this ends quietly, with neither a refresh nor a message.
      // Otherwise the refresh is started first, but begin still gets the trip as it was when the
      // button was pressed.
      if (!(await checkIn.acknowledge(trip))) return;
      this.nextTrips.findNextTrip();
      await checkIn.begin(trip);
    });
  }

  /** Saved passes open offline too. The page loads any others itself. */
  viewBoardingPass({ retrieveBookingRequest, statusResult: { journey } }: NextTripDisplayData) {
    const savedKey = this.passes.savedKeyOf(journey, retrieveBookingRequest.recordLocator);
    const isSaved = !!savedKey;
    // The key that a pass was saved under takes precedence over the journey's present one. Both
    // the kept trip and the page's address use the result, so they name the same journey.
    const journeyKey = savedKey ?? journey.journeyKey;
    this.refusal.close();
    // Only a connection known to be missing stops here; while it is undefined, the page is tried.
    // Unlike isOffline, this leaves the traveller on home with a message.
    if (!isSaved && this.network()?.connected === false) return this.refusal.tell(PASS_NOT_SAVED);
    // Kept before navigating, so that the trip in hand is already this one when the page opens.
    // Later spreads win, so the known flights replace fields of the same name.
    this.checkInTrip.keep({ ...retrieveBookingRequest, flowOrigin: 'next-trip', journey: journeyKey, ...knownFlightsOf(journey) });
    if (isSaved) void this.notifications.showNotification(LOADING_SAVED_PASS, { type: NotificationType.Info });
    void this.router.navigate([MobileCheckInRoutes.BoardingPasses, journeyKey], isSaved ? { queryParams: { cache: true } } : {});
  }

  private openCheckIn(open: (checkIn: CheckInFromHome) => Promise<unknown>) {
    // The import is part of the work given to openOnce, so a failed download is told in the same
    // way as a failed check-in.
    const load = async () => {
      const { CheckInFromHome } = await loadCheckIn();
      await open(this.injector.get(CheckInFromHome));
    };
    return this.openOnce('check-in', load, 'Unable to start check in process at this time. Please try again.');
  }

  private async openOnce(what: 'check-in' | 'options', open: () => Promise<unknown>, failed: string) {
    // There is no await between this test and the set below, so two quick presses can't both get
    // through. Testing the signal first also means that a press during an opening doesn't lead to
    // the offline page.
    if (this.opening() || this.isOffline()) return;
    this.opening.set(what);
    this.refusal.close();
    try {
      // Without the await, a rejection would miss the catch, and the finally block would enable
      // the buttons too early.
      await open();
    } catch (error) {
      this.errors.processError(error);
      this.refusal.tell(failed, { failure: error });
    } finally {
      this.opening.set(null);
    }
  }

  /** Whether the phone is offline. If so, opens the page that says so. */
  private isOffline() {
    const isOffline = this.network()?.connected === false;
    if (isOffline) void openOfflinePage(this.router);
    return isOffline;
  }
}
