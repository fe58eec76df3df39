import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, firstValueFrom, map, of } from 'rxjs';
import { errorCodeOf, isOutcomeUnknown, MISSING_CODE } from '../../core/api/failure';
import { AfterChange } from '../../core/booking/after-change';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingDataService, requestOf, wholeBookingOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { commitFailureOf, isOutdated, refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import { newsOfFlight } from '../../core/booking/news-of';
import { NOTHING_CHARGED, OUTDATED_AND_UNPAID, OutdatedTrip } from '../../core/booking/outdated-trip';
import { changeMemo, PendingCommit } from '../../core/booking/pending-commit';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { isCheckedIn } from '../../core/model/booking/checked-in';
import { amountsDue, unchargedPayments } from '../../core/model/payment/uncharged-payments';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { openOutcome } from '../../core/navigation/open-outcome';
import { CheckInPaths } from '../../core/navigation/paths';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { duringCommit, onceNoCommitRuns } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { ErrorService } from '../../platform/errors/error-service';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import { CheckInDataAccessService } from './check-in-data-access-service';
import { CheckInDoubt, MSG_IN_DOUBT } from './check-in-doubt';
import { CheckInInhibitedModal } from './check-in-inhibited-modal';
import type { CheckInRefusal } from './check-in-refusal';
import { checkInRefusal, IN_DOUBT } from './check-in-refusal';
import { CheckInTripInHand } from './check-in-trip';
import { obstacleToOnlineCheckIn } from './journey-to-check-in';
import { MSG_SAVED_ONLY, MSG_UNABLE_TO_CHECKIN } from './unable-to-check-in';

/**
 * What became of the changes made on the way: they still have to be committed, a payment has committed them, or it was refused because
 * somebody else had changed the trip.
 */
type Changes = 'open' | 'paid' | 'refused';

/** Who to check in, captured when the button is pressed, because the store may be empty later. */
interface LastStep {
  changes: Changes;
  /** The address of the page on which the traveller confirmed the check-in. After a reload, they may be on another one. */
  url: string;
  booking: Booking;
  journey: Journey;
  segmentKey?: string;
  request: BookingRequest;
}

/** The airline's answer. Without an answer, or a code in it, only the booking shows whether the guests are checked in. */
type CheckInAnswer = { is: 'accepted' } | { is: 'refused'; code: string } | { is: 'unclear' };

/** The message when it is unknown whether the changes made on the way are committed. */
const MSG_UNCONFIRMED =
  'We don’t know yet whether your changes went through, and you aren’t checked in. My Trips shows what is booked. You can safely try again.';

const hasCode = (failure: unknown) => !isOutcomeUnknown(failure) && errorCodeOf(failure) !== MISSING_CODE;

/** Opens the next page once the traveller may leave this one. Resolves with whether it did. */
type WayOn = () => Promise<boolean>;

/** Runs the last step of a check-in, from the press of the button to the next page. Its parts run strictly one after another. */
@Injectable({ providedIn: 'root' })
export class CheckInRun {
  private readonly commits = inject(BookingCommitService);
  private readonly bookings = inject(BookingDataService);
  private readonly pending = inject(PendingCommit);
  private readonly resets = inject(BookingResetService);
  private readonly outdated = inject(OutdatedTrip);
  private readonly api = inject(CheckInDataAccessService);
  private readonly doubt = inject(CheckInDoubt);
  private readonly tripInHand = inject(CheckInTripInHand);
  private readonly afterChange = inject(AfterChange);
  private readonly savedPasses = inject(BoardingPassCacheService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly notifications = inject(NotificationService);
  private readonly dialogs = inject(DialogService);
  private readonly errors = inject(ErrorService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly prefix = inject(ROUTE_PREFIX);
  private running?: Promise<boolean>;
  /** The toasts about the last attempt, removed when the next one starts. */
  private told: Promise<ToastReference>[] = [];

  /**
   * Checks in the journey named in `url`, the page's address. Resolves with false when the page stays open, after telling the traveller
   * why. A second press joins the first.
   */
  start(booking: Booking | null, changes: Changes, url = this.router.url): Promise<boolean> {
    if (!this.running) void this.takeBack();
    this.running ??= this.run(booking, changes, url)
      .catch((failure: unknown) => {
        this.errors.processError(failure);
        this.tellUnable();
        return false;
      })
      .finally(() => (this.running = undefined));
    return this.running;
  }

  /** For guests who can only be checked in at the counter. Does nothing more once they have left the page. */
  async sendToCounter(obstacle: string): Promise<boolean> {
    const { url } = this.router;
    this.report(obstacle);
    await this.resets.letGo();
    return this.router.url === url && this.router.navigateByUrl(MobileCheckInRoutes.AtCounter);
  }

  private async run(booking: Booking | null, changes: Changes, url: string) {
    if (changes === 'open' && this.store.commitUnderWay.value) return firstValueFrom(onceNoCommitRuns(this.store));
    const { journeyKey, segmentKey } = this.router.parseUrl(url).queryParams as Partial<Record<string, string>>;
    if (!booking) throw new Error('Missing booking!');
    const journey = booking.journeys.find((each) => each.journeyKey === journeyKey);
    const request = requestOf(booking);
    if (!journey || !request.recordLocator || !request.lastName) throw new Error('Missing check in info!');
    const step = { changes, url, booking, journey, segmentKey, request };
    // Keeps the traveller on the page until the outcome is known, even if they tap a tab or lose the connection.
    const wayOn = await firstValueFrom(duringCommit(this.store, () => (changes === 'refused' ? this.lookAgain(step) : this.checkIn(step))));
    return wayOn ? this.leadOn(wayOn) : false;
  }

  /** The outcome is final and the traveller knows it, even if the next page can't be opened. */
  private leadOn(wayOn: WayOn): Promise<boolean> {
    return wayOn().catch((failure: unknown) => {
      this.errors.processError(failure);
      return false;
    });
  }

  private async checkIn(step: LastStep): Promise<WayOn | null> {
    const isOpen = step.changes === 'open';
    const committed = isOpen ? await firstValueFrom(this.bookings.readCommitted(step.request)) : step.booking;
    const news = newsOfFlight(step.journey.journeyKey, committed);
    if (news) {
      return () => {
        this.tellIfSaved(step);
        return this.outdated.showNews(news, step.request);
      };
    }
    if (isOpen) {
      if (this.isAnythingDue(step.booking, committed)) return () => this.openSummary(step);
      const end = await this.commit(step.booking);
      if (end !== 'made') return end === 'outdated' ? this.lookAgain(step) : null;
    }
    const obstacle = obstacleToOnlineCheckIn(step.journey);
    if (obstacle) {
      return () => {
        this.tellIfSaved(step);
        return this.sendToCounter(obstacle);
      };
    }
    const answer = await this.ask(step);
    if (answer.is === 'refused') return () => this.refuse(step, checkInRefusal(answer.code));
    const isUnclear = answer.is === 'unclear';
    const booking = await (isUnclear ? this.doubt.settle(step.request) : this.readAgain(step.request));
    if (!isUnclear || (booking && isCheckedIn(booking, step.journey.journeyKey, step.segmentKey))) return () => this.succeed(step, booking);
    return () => this.refuse(step, booking ? checkInRefusal('') : IN_DOUBT);
  }

  /**
   * Nothing more can be committed from a trip that somebody else has changed. Opens the boarding passes if everybody is checked in by now,
   * and otherwise the trip.
   */
  private async lookAgain(step: LastStep): Promise<WayOn> {
    const isUnpaid = step.changes === 'refused';
    const booking = await this.readAgain(step.request);
    if (booking && isCheckedIn(booking, step.journey.journeyKey, step.segmentKey)) {
      if (isUnpaid) this.tell(NOTHING_CHARGED, NotificationType.Info);
      return () => this.openPasses(step, booking);
    }
    if (isUnpaid) this.tell(OUTDATED_AND_UNPAID, NotificationType.Error);
    else this.errors.tell(ApiErrorCode.BookingChanged);
    return () => this.outdated.openAnew(step.request);
  }

  /**
   * A refused payment that is still in the session makes the changes look free, but would be charged by the commit, even for a bag that the
   * guest has removed again.
   */
  private isAnythingDue(booking: Booking, committed: Booking) {
    const { dollars, points } = amountsDue(booking, committed);
    return dollars > 0 || points > 0 || unchargedPayments(booking, committed).some(({ amounts }) => (amounts?.amount ?? 0) > 0);
  }

  private openSummary({ journey: { journeyKey }, segmentKey }: LastStep): Promise<boolean> {
    return this.router.navigate([MobileCheckInRoutes.Summary], { queryParams: { flow: Flows.CheckIn, journeyKey, segmentKey } });
  }

  /**
   * Nobody is checked in before this succeeds. If it fails, the page stays as it is, and the traveller can safely try again, even if the
   * outcome is unknown: nothing is due, and the next commit contains the same changes.
   */
  private async commit(booking: Booking): Promise<'made' | 'failed' | 'outdated'> {
    try {
      const remember = changeMemo('checkIn', booking, MSG_UNABLE_TO_CHECKIN);
      const options = { sendReferral: false, notifyContacts: false, remember, tellsOfOtherChange: true };
      refuseDuplicate(await firstValueFrom(this.commits.commitBookingAndWaitUntilProcessed([], options)));
      return 'made';
    } catch (failure) {
      if (isOutdated(failure)) return 'outdated';
      if (commitFailureOf(failure) === 'unknown') this.tell(MSG_UNCONFIRMED, NotificationType.Warning);
      else if (!wasRefusalTold(failure)) this.tellUnable();
      return 'failed';
    } finally {
      this.pending.forget();
    }
  }

  private ask({ request: { recordLocator }, journey, segmentKey }: LastStep): Promise<CheckInAnswer> {
    const answer$: Observable<unknown> = segmentKey
      ? this.api.checkinBySegment(recordLocator, segmentKey)
      : this.api.checkin(recordLocator, journey.journeyKey);
    return firstValueFrom(
      answer$.pipe(
        map((): CheckInAnswer => ({ is: 'accepted' })),
        catchError((failure: unknown) =>
          of<CheckInAnswer>(hasCode(failure) ? { is: 'refused', code: errorCodeOf(failure) } : { is: 'unclear' }),
        ),
      ),
      { defaultValue: { is: 'unclear' } },
    );
  }

  private readAgain(request: BookingRequest): Promise<Booking | null> {
    const read$ = this.bookings.retrieveBooking(request).pipe(
      map(wholeBookingOf),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(null);
      }),
    );
    return firstValueFrom(read$, { defaultValue: null });
  }

  private succeed(step: LastStep, after: Booking | null): Promise<boolean> {
    const { booking, journey, request } = step;
    this.api.recordCheckInLocationData(booking, journey, request.recordLocator);
    void this.notifications.showNotification('Check-in Complete', { type: NotificationType.Success });
    return this.openPasses(step, after);
  }

  private openPasses({ booking, journey, segmentKey, request }: LastStep, after: Booking | null): Promise<boolean> {
    this.afterChange.follow(booking, after ?? booking);
    // After a check-in for a single flight, an earlier flight still needs its saved pass until the new ones arrive.
    if (!segmentKey) this.savedPasses.forget(journey, request.recordLocator);
    return openOutcome(this.router, () => this.router.navigate([MobileCheckInRoutes.BoardingPasses, journey.journeyKey]));
  }

  private async refuse(step: LastStep, { reason, leadsTo, tells }: CheckInRefusal): Promise<boolean> {
    const { request, url } = step;
    this.report(reason);
    // Until the booking is released, the traveller stays on the page. Otherwise the refusal would take them away from another one.
    await firstValueFrom(duringCommit(this.store, () => this.resets.letGo()));
    if (tells === 'unable') this.tellUnable();
    if (tells === 'doubt') this.tell(MSG_IN_DOUBT, NotificationType.Warning);
    else this.tellIfSaved(step);
    if (leadsTo === 'documents')
      return this.router.navigate([this.prefix + CheckInPaths.UnverifiedTravelDocs], { queryParams: { ...request } });
    const hasLed = await this.router.navigateByUrl(this.entrance(request, url));
    if (tells === 'inhibited') this.dialogs.open(CheckInInhibitedModal, { title: 'checkInInhibitedModal' });
    return hasLed;
  }

  /** Home shows the trip too, but doesn't say enough about it after a refusal. */
  private entrance(request: BookingRequest, url: string) {
    const { flowOrigin } = this.tripInHand.trip ?? {};
    return addressOf(wayOut(url, request, flowOrigin === 'next-trip' ? 'my-trips' : flowOrigin));
  }

  private report(reason: string) {
    this.analytics.pushTag({ event: 'boardingpass_unavailable', event_detail: `reasons:${reason}` });
  }

  /** Guests who have just paid must not think that their changes are lost with the check-in. */
  private tellIfSaved({ changes }: LastStep) {
    if (changes === 'paid') this.tell(MSG_SAVED_ONLY, NotificationType.Warning);
  }

  private tellUnable() {
    this.tell(MSG_UNABLE_TO_CHECKIN, NotificationType.Error);
  }

  private tell(words: string, type: NotificationType) {
    this.told.push(this.notifications.showSticky(words, { type }));
  }

  private async takeBack() {
    const toasts = await Promise.all(this.told.splice(0));
    toasts.forEach((toast) => this.notifications.dismiss(toast));
  }
}
