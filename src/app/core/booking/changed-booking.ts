import type { MonoTypeOperatorFunction } from 'rxjs';
import { tap, throwIfEmpty } from 'rxjs';
import { dataOf, failureOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { ApiErrorCode } from '../model/api-errors';
import type { Booking } from '../model/booking/booking';
import type { BookingFromState } from '../model/booking/booking-from-state';
import { keepBooking } from '../state/booking-in-hand';
import type { StoreService } from '../state/store-service';

/** The gateway's answer to a change of the session's booking. */
export interface BookingOutcome {
  booking?: { fullBooking?: Booking | null } | null;
  clientMutationId?: string | null;
  errorCode?: string | null;
  errorMessage?: string | null;
}

export function changedBooking(outcome: BookingOutcome | null | undefined) {
  const { errorCode, errorMessage } = outcome ?? {};
  if (errorCode || errorMessage) throw failureOf({ code: errorCode ?? undefined, message: errorMessage ?? undefined });
  return outcome?.booking?.fullBooking;
}

export const bookingFromState = ({ bookingFromState }: BookingFromState) => bookingFromState?.booking;

/** Turns an answer with errors into a failure, because a refusal without a code arrives as a normal answer. */
export const refuseErrors = <T>() =>
  tap<GraphqlResult<T>>(({ errors }) => {
    if (errors) throw failureOf(errors[0]!);
  });

/** Fails if the change was not sent because the traveller has to sign in again. Otherwise the caller would wait forever for an answer. */
export const refuseUnsent = <T>() => throwIfEmpty<T>(() => failureOf({ code: ApiErrorCode.IdentityTokenRefused }));

/** Like `keepBooking`, but for a change to the session's booking. Fails if the change was refused. */
export const storeBooking =
  <T>(store: StoreService, find: (data: T) => Booking | null | undefined): MonoTypeOperatorFunction<GraphqlResult<T>> =>
  (answer$) =>
    answer$.pipe(
      refuseErrors(),
      keepBooking(store, (answer) => find(dataOf(answer))),
    );
