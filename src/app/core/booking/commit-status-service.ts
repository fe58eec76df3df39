import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  map,
  NEVER,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  throwIfEmpty,
  timeout,
  timer,
} from 'rxjs';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { errorCodeOf, failureOf, MISSING_CODE } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import type { GraphqlOptions } from '../api/vexa-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { KVQ_CONFIG } from '../config/config-tokens';
import { ApiErrorCode } from '../model/api-errors';
import type { CommitStatus } from '../model/booking/purchase';
import { StoreService } from '../state/store-service';
import { BOOKING_STATUS } from './booking-documents';
import { BY_SESSION } from './booking-gateway';
import { commitFailureOf, POLL_TIMEOUT, StatusRefusal } from './commit-failure';
import { OwnName } from './own-name';

export enum BookingCommitStatus {
  Processing = 'processing',
  Success = 'success',
  Fail = 'fail',
  Error = 'error',
}

interface StatusReply {
  bookingStatus?: { status?: string | null; details?: string | null } | null;
}

/** A status request without an answer must not hold up the next one. */
const ANSWER_LIMIT = 10_000;

const isFinal = ({ status }: CommitStatus) => !!status && status !== (BookingCommitStatus.Processing as string);

/** The airline refuses to answer if it is asked too early for a commit's status. */
export const isBookingStatusErrorAcceptable = (message: string) => message.includes(ApiErrorCode.CommitStatusUnknown);

/** Finds out how a commit went. The airline accepts a commit first and processes it afterwards. */
@Injectable({ providedIn: 'root' })
export class CommitStatusService {
  private readonly api = inject(VexaApiService);
  private readonly ownName = inject(OwnName);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly config = inject(KVQ_CONFIG);

  /** How often and at what intervals to request the status. */
  get pace() {
    const settings = this.config.bookingCommitPollSettings;
    const { maxPollDurationMilliseconds: longest = 0, pollIntervalMilliseconds: interval = 0 } = settings ?? {};
    return { delay: settings?.startPollDelayMilliseconds ?? 0, interval, times: longest && interval ? Math.floor(longest / interval) : 1 };
  }

  /** How long a commit may take, in milliseconds. */
  get patience() {
    return this.config.bookingCommitPollSettings?.maxPollDurationMilliseconds || 90_000;
  }

  /** Works without a login too, because a commit may outlive the login in which it began. Its key is enough to read the status. */
  pollBookingStatus(redisKey: string): Observable<GraphqlResult<StatusReply>> {
    const request = { ...BOOKING_STATUS, variables: { redisKey } };
    const ask = (options: GraphqlOptions) => this.api.graphQuery<StatusReply>(request, VexaServiceName.BookingService, options);
    const askInOwnName = () =>
      ask({}).pipe(
        catchError((failure: unknown) => (commitFailureOf(failure) === 'unrelated' ? ask(BY_SESSION) : throwError(() => failure))),
      );
    return this.ownName.isUsable().pipe(switchMap((isUsable) => (isUsable ? askInOwnName() : ask(BY_SESSION))));
  }

  /**
   * Requests the status until the airline has processed the commit, then returns the final status once. With `limit`, it gives up after
   * that many milliseconds.
   */
  waitUntilBookingProcessed(redisKey: string, limit?: number): Observable<CommitStatus> {
    return defer(() => {
      const { delay, interval, times } = this.pace;
      return timer(delay, interval).pipe(
        take(times),
        exhaustMap(() => this.ask(redisKey)),
        takeUntil(limit === undefined ? NEVER : timer(limit)),
      );
    }).pipe(
      filter(isFinal),
      take(1),
      throwIfEmpty(() =>
        failureOf({ code: POLL_TIMEOUT, message: 'Booking commit status polling exhausted maxPolls without a non-Processing status.' }),
      ),
      tap((status) => {
        this.store.bookingStatusSubject.next(status);
        this.storage.removeItem(AppStorageKey.ExternalReferral);
      }),
    );
  }

  /**
   * Returns nothing if only the status request failed or was refused without a code. Treating that as a failed commit could make the
   * traveller pay twice.
   */
  private ask(redisKey: string): Observable<CommitStatus> {
    return this.pollBookingStatus(redisKey).pipe(
      timeout(ANSWER_LIMIT),
      map(({ data }) => ({ status: data?.bookingStatus?.status ?? '', details: data?.bookingStatus?.details ?? '' })),
      catchError((failure: Error) => {
        const tellsNothing = commitFailureOf(failure) !== 'refused' || errorCodeOf(failure) === MISSING_CODE;
        if (tellsNothing || isBookingStatusErrorAcceptable(failure.message)) return EMPTY;
        throw new StatusRefusal(failure.message);
      }),
    );
  }
}
