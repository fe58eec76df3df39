import { errorCodeOf, failureOf, isAboutToken, isOutcomeUnknown } from '../api/failure';
import { wasTold } from '../api/refusal';
import type { Booking } from '../model/booking/booking';
import { BookingStatus } from '../model/wire-enums';

/**
 * What a failure means for a commit: the airline has refused it, nobody could tell how it went, or the failure has nothing to do with it:
 * somebody's token was refused, and the commit stands as it did before.
 */
export type CommitFailure = 'refused' | 'unknown' | 'unrelated';

/** Not the commit was refused, but the question how it went: only the booking itself tells that now. */
export class StatusRefusal extends Error {}

/** Stands for the code where the airline was not done with a commit for as long as it was asked. */
export const POLL_TIMEOUT = 'POLL_TIMEOUT';

/** Everybody who has to do with a commit asks here. Only an unknown one may have gone through: whoever repeats it may pay twice. */
export function commitFailureOf(failure: unknown): CommitFailure {
  if (isOutcomeUnknown(failure) || errorCodeOf(failure) === POLL_TIMEOUT) return 'unknown';
  return isAboutToken(failure) ? 'unrelated' : 'refused';
}

/** Whether the traveller has read the catalogue's text for it. Of tokens nobody is told during a commit. */
export const wasRefusalTold = (failure: unknown) => commitFailureOf(failure) !== 'unrelated' && wasTold(failure);

/** For a change of a booked trip: where its guests have the flights by another booking, nothing was changed. */
export function refuseDuplicate<T extends { booking?: Booking }>(committed: T): T {
  if (committed.booking?.info?.status === BookingStatus.DuplicateBooking) throw failureOf({ code: BookingStatus.DuplicateBooking });
  return committed;
}
