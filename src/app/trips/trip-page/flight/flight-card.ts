/*
 * Shows one flight of the trip and decides which of its buttons is the filled one. The trip signal
 * of ManageTripService and the flight's index feed the computed values: flightCardState works out
 * what to show and allow, flightNotice adds the words for a disturbed flight, and mainButton ranks
 * the possible buttons. A parent can read mainButton and set isAfterMainButton, so that later
 * cards keep theirs outlined. The click handlers hold no state and pass the work on to services.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { BoardingPassCacheService } from '../../../check-in/saved-passes/boarding-pass-cache-service';
import { getChangesAndCancelations } from '../../../core/booking/self-service/changed-flight-info';
import { SharedLinks } from '../../../core/config/shared-links';
import type { Journey } from '../../../core/model/booking/booking';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { dateOf } from '../../../core/model/time/calendar-day';
import { MobileFlightStatusRoutes } from '../../../core/navigation/routes';
import { BrowserService } from '../../../platform/browser/browser-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { BoardingIcon } from '../../../ui/icons/boarding-icon';
import { OutboundIcon } from '../../../ui/icons/outbound-icon';
import { XMark } from '../../../ui/icons/x-mark';
import { DialogService } from '../../../ui/modal/dialog-service';
import { TrackClick } from '../../../ui/track-click/track-click';
import { Callout } from '../../../widgets/callout/callout';
import { HoldNotice } from '../../../widgets/hold-notice/hold-notice';
import { JourneyCardInfo } from '../../../widgets/journey/journey-card-info';
import { FormatDateTimePipe } from '../../../widgets/journey/journey-pipes';
import { StatusLabel } from '../../../widgets/journey/status-label';
import { SelfServeModalsService } from '../../changed-flight/self-serve-modals-service';
import { FlightGuests } from '../guest/flight-guests';
import { ManageTripService } from '../manage-trip-service';
import { CancelTrip } from './cancel-trip';
import { ChangeTrip } from './change-trip';
import { CheckInButton } from './check-in-button';
import { CheckInFromTrip } from './check-in-from-trip';
import { flightCardState } from './flight-card-state';
import { flightNotice } from './flight-notice';
import { InternationalDocumentsButton } from './international-documents-button';
import { LoginFirst } from './login-first';
import { showTravelAgencyModal } from './travel-agency';

/**
 * Labels by the kind of help that helpWithLostFlight returns. 'support' has none, so mainButton
 * passes over 'help' for it.
 */
const HELP_LABELS = { logIn: 'Log In for a Refund or Rebooking', tryAgain: 'Try Again', support: '' };

/** One flight of the trip, with its times, its status and its guests. */
@Component({
  selector: 'shared-manage-trip-flight-details-card',
  imports: [
    BoardingIcon,
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    ButtonsTextLink,
    Callout,
    CheckInButton,
    FlightGuests,
    FormatDateTimePipe,
    HoldNotice,
    InternationalDocumentsButton,
    JourneyCardInfo,
    OutboundIcon,
    StatusLabel,
    TrackClick,
    XMark,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  templateUrl: './flight-card.html',
})
export class FlightCard {
  private readonly navigation = inject(NavController);
  private readonly browser = inject(BrowserService);
  private readonly manage = inject(ManageTripService);
  private readonly modals = inject(SelfServeModalsService);
  protected readonly cancel = inject(CancelTrip);
  private readonly change = inject(ChangeTrip);
  private readonly dialogs = inject(DialogService);
  protected readonly checkIn = inject(CheckInFromTrip);
  private readonly login = inject(LoginFirst);
  private readonly savedPasses = inject(BoardingPassCacheService);

  /**
   * The position in booking.journeys, and also in the trip's lists by flight, such as
   * journeyStatusPacks and canAdjustJourneyFlags.
   */
  readonly journeyIndex = input.required<number>();
  /** Whether an earlier flight has the page's one filled button. */
  readonly isAfterMainButton = input(false);

  private readonly showsPastPasses = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.ShowPastBoardingPasses);

  protected readonly trip = this.manage.trip;
  /**
   * Undefined while no trip is loaded or if the index points past the last journey, for example
   * when a refreshed booking has fewer flights.
   */
  protected readonly state = computed(() => {
    const trip = this.trip();
    const journey = trip?.booking.journeys[this.journeyIndex()];
    if (!journey) return undefined;
    // Matters only in the offline view, where flightCardState offers 'View Boarding Pass' if a
    // pass is saved and nothing otherwise.
    const hasSavedPass = !!this.savedPasses.savedKeyOf(journey, trip.booking.recordLocator ?? '');
    return flightCardState(trip, this.journeyIndex(), { showsPastPasses: this.showsPastPasses(), hasSavedPass });
  });
  /**
   * Needs a loaded trip. A computed value runs only when it is read, and mainButton reads this one
   * only after the state has shown that there is a trip.
   */
  protected readonly notice = computed(() => flightNotice(this.trip()!, this.journeyIndex()));
  /**
   * Undefined until the template has rendered that button. mainButton depends on it and is
   * computed anew when it appears or goes away.
   */
  private readonly documents = viewChild(InternationalDocumentsButton);
  /**
   * A flight without help is treated like 'support', so neither puts the help first.
   */
  protected readonly helpLabel = computed(() => HELP_LABELS[this.notice().help ?? 'support']);
  /** The card's most important button. Guests who can't travel as booked can only decide what to do about the flight. */
  readonly mainButton = computed<'help' | 'choice' | 'action' | 'documents' | null>(() => {
    const { actions, statusPack } = this.state() ?? {};
    if (!actions) return null;
    if (this.helpLabel()) return 'help';
    // Paying or checking in outranks the documents, but is skipped for a lost flight: a guest with
    // a boarding pass for a cancelled flight and an open refund ends at 'choice', unless documents
    // are asked for.
    if (actions.next && !this.notice().meaning) return 'action';
    if (this.documents()?.ctaText()) return 'documents';
    // A flight without a status leaves as planned, so its guests don't have to choose.
    return actions.refundOrRebook && statusPack ? 'choice' : null;
  });
  /**
   * mainButton keeps naming this card's own candidate even if an earlier card has the filled one,
   * so its answer doesn't depend on isAfterMainButton and a parent can derive that input from it.
   */
  protected readonly filled = computed(() => (this.isAfterMainButton() ? null : this.mainButton()));
  protected readonly fareRules = SharedLinks.BaseFlytavroLink + SharedLinks.FareRulesLink;

  /**
   * The flight number is that of the first segment, so a journey with a connection is opened by
   * its first flight, but with the destination of the whole journey.
   */
  protected showTripDetails({ designator, segments }: Journey) {
    const { origin, destination, departure } = designator;
    const queryParams = { date: dateOf(departure), origin, destination, flightNumber: segments[0]?.identifier?.identifier };
    void this.navigation.navigateForward(MobileFlightStatusRoutes.Details, { queryParams });
  }

  /** Flights from a travel agency can only be changed there. */
  protected handleAdjustJourneyClick(canChange: boolean) {
    if (canChange) this.change.adjustJourney();
    else showTravelAgencyModal(this.dialogs);
  }

  /** With a No Flex fare, all flights that can still be cancelled are cancelled together. */
  protected handleCancelJourneyClick(isWholeTrip: boolean) {
    // Turns the flags into the indexes of the flights that can be adjusted: [true, false, true]
    // gives [0, 2]. For the whole trip, this list takes the place of the card's own index.
    const changeable = this.trip()!.canAdjustJourneyFlags.flatMap((canAdjust, i) => (canAdjust ? [i] : []));
    this.cancel.cancelJourney(isWholeTrip ? changeable : [this.journeyIndex()]);
  }

  /**
   * Everything but 'logIn' reloads the booking, which serves 'Try Again', the only other help with
   * a label.
   */
  protected getHelp() {
    if (this.notice().help === 'logIn') this.login.logIn();
    else this.manage.refreshBooking();
  }

  /**
   * Collects the changes of the whole trip, not just of this flight. The customer number is read
   * at the click, because it can become known later than the sign-in.
   */
  protected showScheduleChangesModal() {
    this.modals.showChangedFlightOptions(getChangesAndCancelations([this.trip()!]), this.manage.customerNumber());
  }

  protected contactSupport() {
    void this.browser.openPage(SharedLinks.BaseFlytavroLink + SharedLinks.ContactSupportLink);
  }

  /**
   * Without preventDefault, the link would also follow its own address; this way the page opens
   * once, through BrowserService.
   */
  protected openFareRules(event: Event) {
    event.preventDefault();
    void this.browser.openPage(this.fareRules);
  }
}
