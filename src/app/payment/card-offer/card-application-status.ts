import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, defer, exhaustMap, filter, of, Subject, switchMap, takeUntil, tap, timer } from 'rxjs';
import type { PersonReply } from '../../core/account/person-service';
import { PersonService } from '../../core/account/person-service';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { StoreService } from '../../core/state/store-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import type { BarclaysErrorCode } from './application-failure';
import { judgeApplicationFailure } from './application-failure';
import { BarclaysApplyApi } from './barclays-apply-api';
import { CheckoutOffer } from './checkout-offer';
import type { PostbackStatus } from './offer-model';
import { PostbackDecision, PrescreenDecisionStatus } from './offer-model';

const FIRST_POLL_MILLIS = 1000;
const POLL_MILLIS = 5000;
const NOT_FOUND = 'Postback Status not found for given redis key';
const PROCESSING = 'processing';

/** How analytics names the decisions. */
const DECISION_NAMES: Partial<Record<string, string>> = {
  [PostbackDecision.Approved]: 'APPROVED',
  [PostbackDecision.Cancelled]: 'CANCELLED',
  [PostbackDecision.Pending]: 'PENDING',
  [PostbackDecision.Duplicate]: 'DUPLICATE',
  [PostbackDecision.Error]: 'ERROR',
};

/** Learns how the issuer decides on a member's application. */
@Injectable({ providedIn: 'root' })
export class CardApplicationStatus {
  private readonly api = inject(BarclaysApplyApi);
  private readonly offer = inject(CheckoutOffer);
  private readonly store = inject(StoreService);
  private readonly persons = inject(PersonService);
  private readonly events = inject(GoogleAnalyticsSendService);
  private readonly notifications = inject(NotificationService);

  private readonly decision = new BehaviorSubject<PostbackDecision | null>(null);
  readonly postbackDecision$ = this.decision.asObservable();
  private readonly error = new BehaviorSubject<BarclaysErrorCode | null>(null);
  readonly postbackError$ = this.error.asObservable();
  private readonly creditFailure = new BehaviorSubject<boolean | null>(null);
  /** The card is granted, and can't pay for this trip all the same. */
  readonly instantCreditFailed$ = this.creditFailure.asObservable();

  private readonly stops = new Subject<void>();

  /** Nothing while the gateway can't tell. It never fails. */
  fetchPostbackStatus(): Observable<PostbackStatus | null> {
    return defer(() => {
      const programNumber = this.store.snapshot().user?.customerProgramNumber;
      return programNumber ? this.api.postbackStatus(programNumber, this.store.tokenSubject.value?.token ?? '') : of(null);
    }).pipe(
      catchError((failure: unknown) => {
        this.heedFailure(failure instanceof Error ? failure.message : JSON.stringify(failure));
        return of(null);
      }),
    );
  }

  /** Takes up a decision; an approved member's person is read anew, with the new card. */
  handlePostbackResponse(status: PostbackStatus | null): Observable<PersonReply | null> {
    const decision = status?.details?.decision;
    if (!decision) return of(null);
    this.decision.next(decision as PostbackDecision);
    const { prescreenDecision, offerId } = this.offer.values;
    const isPrescreened = prescreenDecision === (PrescreenDecisionStatus.APPROVED as string);
    this.events.sendBarclaysApplicationEvent('INSTANT_CREDIT', isPrescreened ? 'TRUE' : 'FALSE', offerId, DECISION_NAMES[decision] ?? '');
    return decision === (PostbackDecision.Approved as string) ? this.persons.getPerson() : of(null);
  }

  /** Asks until there is a decision, or until somebody cancels it. */
  waitForApplicationComplete(): Observable<PersonReply | null> {
    return timer(FIRST_POLL_MILLIS, POLL_MILLIS).pipe(
      takeUntil(this.stops),
      // A slow answer is waited for, and not asked for again.
      exhaustMap(() => this.fetchPostbackStatus()),
      filter((status) => !!status && status.status !== PROCESSING && status.details?.message !== NOT_FOUND),
      tap(() => this.cancelPolling()),
      switchMap((status) => this.handlePostbackResponse(status)),
    );
  }

  /** What was neither granted nor is still open may be tried again. */
  cancelPolling() {
    this.stops.next();
    const isKept = [PostbackDecision.Approved, PostbackDecision.Pending, null].includes(this.decision.value);
    if (!isKept) this.decision.next(null);
  }

  forget() {
    this.decision.next(null);
    this.error.next(null);
    this.creditFailure.next(null);
  }

  private heedFailure(text: string) {
    const failure = judgeApplicationFailure(text);
    if (!failure) return;
    this.cancelPolling();
    if (failure.losesPrescreen) this.offer.change({ prescreenId: null });
    if (failure.code) this.error.next(failure.code);
    this.decision.next(PostbackDecision.Error);
    if (failure.isCreditUnavailable) this.creditFailure.next(true);
    if (failure.words) void this.notifications.showSticky(failure.words, { type: NotificationType.Error });
  }
}
