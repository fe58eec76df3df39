import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, of } from 'rxjs';
import { dataOf, failureOf } from '../../api/failure';
import type { GraphqlResult } from '../../api/graphql-client';
import type { GraphqlRequest } from '../../api/vexa-api-service';
import { VexaApiService } from '../../api/vexa-api-service';
import { VexaServiceName } from '../../api/vexa-service-name';
import type { SelfServableChoice } from '../../model/booking/request-codes';
import {
  RESOLVE_DELAYED_FLIGHT,
  RESOLVE_IROPED_FLIGHT,
  RESOLVE_PARTIALLY_FLOWN,
  RESOLVE_SCHEDULE_CHANGE,
  RESOLVE_SCHEDULE_CHANGED_CANCELED_FLIGHT,
  UNRESOLVED_SELF_SERVABLES,
} from '../self-service-documents';
import type { SelfServableInfo, UnresolvedFlights } from './self-servable-info';
import { getSelfServableChoices, SelfServableReason } from './self-servable-info';

/** A guest's decision. Without `journeyKey` it applies to the whole booking. */
export interface Resolution {
  bookingKey: string;
  choice: SelfServableChoice;
  journeyKey?: string;
}

const RESOLUTIONS: Record<SelfServableReason, GraphqlRequest> = {
  [SelfServableReason.ScheduleChangedCanceled]: RESOLVE_SCHEDULE_CHANGED_CANCELED_FLIGHT,
  [SelfServableReason.Iroped]: RESOLVE_IROPED_FLIGHT,
  [SelfServableReason.ScheduleChanged]: RESOLVE_SCHEDULE_CHANGE,
  [SelfServableReason.Delayed]: RESOLVE_DELAYED_FLIGHT,
};

/** Reads what members have to decide after the airline has changed their flights, and sends their decisions. Stores nothing. */
@Injectable({ providedIn: 'root' })
export class SelfServeApiService {
  private readonly api = inject(VexaApiService);

  getUnresolvedSelfServables(): Observable<GraphqlResult<{ unresolvedFlights?: UnresolvedFlights | null }>> {
    return this.api.graphQuery(UNRESOLVED_SELF_SERVABLES, VexaServiceName.BookingService);
  }

  /** Returns an entry for each booking key, even if nothing is open. An answer with errors is a failure, because cases may be missing. */
  getBookingSelfServableInfo(bookingKeys: readonly string[]): Observable<Map<string, SelfServableInfo>> {
    if (!bookingKeys.length) return of(new Map<string, SelfServableInfo>());
    return this.getUnresolvedSelfServables().pipe(
      map((answer) => {
        const { unresolvedFlights } = dataOf(answer);
        if (answer.errors?.[0]) throw failureOf(answer.errors[0]);
        return new Map(bookingKeys.map((key) => [key, getSelfServableChoices(unresolvedFlights ?? {}, key)]));
      }),
    );
  }

  /** Each reason has its own mutation. */
  resolve(reason: SelfServableReason, input: Resolution): Observable<GraphqlResult<unknown>> {
    return this.api.graphMutation({ ...RESOLUTIONS[reason], variables: { input } }, VexaServiceName.BookingService);
  }

  /** For a trip whose remaining flights were cancelled after it began. */
  resolvePartiallyFlown(input: { bookingKey: string; customerNumber: string }): Observable<GraphqlResult<unknown>> {
    return this.api.graphMutation({ ...RESOLVE_PARTIALLY_FLOWN, variables: { input } }, VexaServiceName.BookingService);
  }
}
