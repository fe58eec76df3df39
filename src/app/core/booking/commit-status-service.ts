import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, exhaustMap, filter, map, take, tap, throwIfEmpty, timeout, timer } from 'rxjs';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { errorCodeOf, failureOf, isOutcomeUnknown, MISSING_CODE } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { CommitStatus } from '../model/booking/purchase';
import { StoreService } from '../state/store-service';
import { BOOKING_STATUS } from './booking-documents';
import { BY_SESSION } from './booking-gateway';

export enum BookingCommitStatus {
  Processing = 'processing',
  Success = 'success',
  Fail = 'fail',
  Error = 'error',
}

interface StatusReply {
  bookingStatus?: { status?: string | null; details?: string | null } | null;
}

/** A question that hangs must not keep the next one from being asked. */
const ANSWER_LIMIT = 10_000;

const isFinal = ({ status }: CommitStatus) => !!status && status !== (BookingCommitStatus.Processing as string);

/** The status of a commit is not known yet when it is asked for too early. */
export const isBookingStatusErrorAcceptable = (message: string) => message.includes('B16');

/** Finds out how a commit went, which the airline works off after it has taken it. */
@Injectable({ providedIn: 'root' })
export class CommitStatusService {
  private readonly api = inject(VexaApiService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly config = inject(KVQ_CONFIG);

  /** How often the airline is asked, and at which intervals. */
  get pace() {
    const settings = this.config.bookingCommitPollSettings;
    const { maxPollDurationMilliseconds: longest = 0, pollIntervalMilliseconds: interval = 0 } = settings ?? {};
    return { delay: settings?.startPollDelayMilliseconds ?? 0, interval, times: longest && interval ? Math.floor(longest / interval) : 1 };
  }

  /** How long a commit may take, in milliseconds. */
  get patience() {
    return this.config.bookingCommitPollSettings?.maxPollDurationMilliseconds || 90_000;
  }

  pollBookingStatus(redisKey: string): Observable<GraphqlResult<StatusReply>> {
    const options = this.store.snapshot().authenticated ? {} : BY_SESSION;
    return this.api.graphQuery<StatusReply>({ ...BOOKING_STATUS, variables: { redisKey } }, VexaServiceName.BookingService, options);
  }

  /** Asks until the airline is done with the commit, and delivers the final status once. */
  waitUntilBookingProcessed(redisKey: string): Observable<CommitStatus> {
    return defer(() => {
      const { delay, interval, times } = this.pace;
      return timer(delay, interval).pipe(
        take(times),
        exhaustMap(() => this.ask(redisKey)),
      );
    }).pipe(
      filter(isFinal),
      take(1),
      throwIfEmpty(() =>
        failureOf({ code: 'POLL_TIMEOUT', message: 'Booking commit status polling exhausted maxPolls without a non-Processing status.' }),
      ),
      tap((status) => {
        this.store.bookingStatusSubject.next(status);
        this.storage.removeItem(AppStorageKey.ExternalReferral);
      }),
    );
  }

  /** Nothing when no answer came, or a refusal without a code: that says nothing of the commit, and who took it for a failure would pay twice. */
  private ask(redisKey: string): Observable<CommitStatus> {
    return this.pollBookingStatus(redisKey).pipe(
      timeout(ANSWER_LIMIT),
      map(({ data }) => ({ status: data?.bookingStatus?.status ?? '', details: data?.bookingStatus?.details ?? '' })),
      catchError((failure: Error) => {
        const tellsNothing = isOutcomeUnknown(failure) || errorCodeOf(failure) === MISSING_CODE;
        if (tellsNothing || isBookingStatusErrorAcceptable(failure.message)) return EMPTY;
        throw failure;
      }),
    );
  }
}
