import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, of, switchMap } from 'rxjs';
import { CheckInEvents } from '../../core/analytics/check-in/check-in-events';
import { BookingInitService } from '../../core/api/booking-init-service';
import type { GraphqlResult } from '../../core/api/graphql-client';
import type { GraphqlOptions, GraphqlRequest } from '../../core/api/vexa-api-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { BY_SESSION, BY_SESSION_ON_GRAPH_PATH } from '../../core/booking/booking-gateway';
import { refuseErrors } from '../../core/booking/changed-booking';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { LocationEventType } from '../../core/model/booking/request-codes';
import type { Position } from '../../platform/device/location-service';
import { LocationService } from '../../platform/device/location-service';
import { ErrorService } from '../../platform/errors/error-service';
import {
  CHECK_IN,
  CHECK_IN_BY_SEGMENT,
  INVALIDATE_DOCUMENT,
  RECORD_LOCATION,
  REMOVE_FROM_WATCHLIST,
  UNDO_CHECK_IN,
  VERIFIED_DOCUMENT,
  VERIFY_DOCUMENT,
} from './check-in-documents';

const { BookingService, CheckinService } = VexaServiceName;

/** The check-in reports a refusal in its own words. */
const IN_OWN_WORDS: GraphqlOptions = { ...BY_SESSION_ON_GRAPH_PATH, hasOwnWords: true };

/** Checks guests in with the airline, and records which documents are verified. A refused request fails. */
@Injectable({ providedIn: 'root' })
export class CheckInDataAccessService {
  private readonly api = inject(VexaApiService);
  private readonly session = inject(BookingInitService);
  private readonly location = inject(LocationService, { optional: true });
  private readonly events = inject(CheckInEvents);
  private readonly errors = inject(ErrorService);

  checkin(recordLocator: string, journeyKey: string) {
    return this.write(CHECK_IN, { recordLocator, journeyKey }, IN_OWN_WORDS);
  }

  checkinBySegment(recordLocator: string, segmentKey: string) {
    return this.write(CHECK_IN_BY_SEGMENT, { recordLocator, segmentKey }, IN_OWN_WORDS);
  }

  unCheckin(recordLocator: string, journeyKeys: readonly string[], passengerKeys: readonly string[]) {
    return this.write(UNDO_CHECK_IN, { recordLocator, journeyKeys, passengerKeys });
  }

  removeBookingFromWatchlist(recordLocator: string) {
    return this.write(REMOVE_FROM_WATCHLIST, { recordLocator });
  }

  /** `infant` means the one on the guest's lap. */
  verifyDocument(journeyKey: string, passengerKey: string, infant: boolean, documentTypeCode: string) {
    return this.bySession((dotrezToken) =>
      this.write(VERIFY_DOCUMENT, { dotrezToken, journeyKey, passengerKey, infant, documentTypeCode }),
    );
  }

  invalidateDocument(passengerKey: string, infant: boolean, documentTypeCode: string) {
    return this.bySession((dotrezToken) => this.write(INVALIDATE_DOCUMENT, { dotrezToken, passengerKey, infant, documentTypeCode }));
  }

  verifiedDocument(passengerKey: string, infant: boolean, documentTypeCode: string) {
    return this.bySession((dotrezToken) =>
      this.api.graphQuery<{ verifiedDocument?: { verified?: boolean | null } | null }>(
        { ...VERIFIED_DOCUMENT, variables: { dotrezToken, passengerKey, infant, documentTypeCode } },
        CheckinService,
        BY_SESSION_ON_GRAPH_PATH,
      ),
    );
  }

  /** Records where the device was, if known. Nothing waits for it, and the traveller hears of no failure. */
  recordCheckInLocationData(booking: Booking, journey: Journey, recordLocator: string): void {
    const position$: Observable<Position | null> = this.location?.getLocationData() ?? of(null);
    position$
      .pipe(
        catchError(() => of(null)),
        switchMap((position) => {
          this.events.sendCheckInEvent(booking, journey, position);
          if (!position) return of(null);
          const input = { recordLocator, journeyKey: journey.journeyKey, ...position, eventType: LocationEventType.check_in };
          return this.write(RECORD_LOCATION, input, BY_SESSION, BookingService);
        }),
      )
      .subscribe({
        error: (failure: unknown) =>
          this.errors.processError(new Error(`Check in location could not be logged. Internal Error: ${String(failure)}`)),
      });
  }

  private write(
    document: GraphqlRequest,
    input: object,
    options = BY_SESSION_ON_GRAPH_PATH,
    service = CheckinService,
  ): Observable<GraphqlResult<unknown>> {
    return this.api.graphMutation({ ...document, variables: { input } }, service, options).pipe(refuseErrors());
  }

  private bySession<T>(request: (dotrezToken: string) => Observable<T>) {
    return this.session.waitForToken().pipe(switchMap(request));
  }
}
