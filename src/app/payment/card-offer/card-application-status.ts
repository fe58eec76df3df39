import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, defer, exhaustMap, filter, of, Subject, switchMap, takeUntil, tap, timer } from 'rxjs';
import type { PersonReply } from '../../core/account/person-service';
import { PersonService } from '../../core/account/person-service';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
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

/** The names of the decisions in analytics. */
const DECISION_NAMES: Partial<Record<string, string>> = {
  [PostbackDecision.Approved]: 'APPROVED',
  [PostbackDecision.Cancelled]: 'CANCELLED',
  [PostbackDecision.Pending]: 'PENDING',
  [PostbackDecision.Duplicate]: 'DUPLICATE',
  [PostbackDecision.Error]: 'ERROR',
};

/** Finds out how the issuer decides on a member's application. */
@Injectable({ providedIn: 'root' })
export class CardApplicationStatus {
  private readonly api = inject(BarclaysApplyApi);
  private readonly offer = inject(CheckoutOffer);
  private readonly store = inject(StoreService);
  private readonly persons = inject(PersonService);
  private readonly events = inject(GoogleAnalyticsSendService);
  private readonly message = failureMessage();

  private readonly decision = new BehaviorSubject<PostbackDecision | null>(null);
  readonly postbackDecision$ = this.decision.asObservable();
  private readonly error = new BehaviorSubject<BarclaysErrorCode | null>(null);
  readonly postbackError$ = this.error.asObservable();
  private readonly creditFailure = new BehaviorSubject<boolean | null>(null);
  /** The card was granted, but can't pay for this trip. */
  readonly instantCreditFailed$ = this.creditFailure.asObservable();

  private readonly stops = new Subject<void>();

  /** Emits null while the gateway has no answer, and never fails. */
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

  /** Processes a decision. After an approval it reads the member's person record again, which then includes the new card. */
  handlePostbackResponse(status: PostbackStatus | null): Observable<PersonReply | null> {
    const decision = status?.details?.decision;
    if (!decision) return of(null);
    this.decision.next(decision as PostbackDecision);
    const { prescreenDecision, offerId } = this.offer.values;
    const isPrescreened = prescreenDecision === (PrescreenDecisionStatus.APPROVED as string);
    this.events.sendBarclaysApplicationEvent('INSTANT_CREDIT', isPrescreened ? 'TRUE' : 'FALSE', offerId, DECISION_NAMES[decision] ?? '');
    return decision === (PostbackDecision.Approved as string) ? this.persons.getPerson() : of(null);
  }

  /** Keeps asking until there is a decision, or until this is cancelled. */
  waitForApplicationComplete(): Observable<PersonReply | null> {
    this.message.close();
    return timer(FIRST_POLL_MILLIS, POLL_MILLIS).pipe(
      takeUntil(this.stops),
      // Waits for a slow answer instead of asking again.
      exhaustMap(() => this.fetchPostbackStatus()),
      filter((status) => !!status && status.status !== PROCESSING && status.details?.message !== NOT_FOUND),
      tap(() => this.cancelPolling()),
      switchMap((status) => this.handlePostbackResponse(status)),
    );
  }

  /** Forgets the decision unless the card was granted or the application is still open, so that the member can apply again. */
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
    this.message.tell(failure.words ?? null);
  }
}
