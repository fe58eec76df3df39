import { errorCodeOf, errorEntryOf, failureOf, isAboutToken, isOutcomeUnknown } from '../api/failure';
import { wasTold } from '../api/refusal';
import { ApiErrorCode } from '../model/api-errors';
import type { Booking } from '../model/booking/booking';
import { BookingStatus } from '../model/wire-enums';

/**
 * What a failure means for a commit: the airline refused it, its outcome is unknown, or the failure is unrelated, because only a token was
 * rejected and the commit is unaffected.
 */
export type CommitFailure = 'refused' | 'unknown' | 'unrelated';

/** The airline refused the status request, not the commit. Only the booking itself can now show how the commit went. */
export class StatusRefusal extends Error {}

/** Used as the error code when the airline was still processing a commit after the last status request. */
export const POLL_TIMEOUT = 'POLL_TIMEOUT';

/**
 * Every part of the app that deals with commits uses this classification. Only an unknown commit may have gone through, and repeating it
 * could charge the traveller twice.
 */
export function commitFailureOf(failure: unknown): CommitFailure {
  if (failure instanceof StatusRefusal || isOutcomeUnknown(failure) || errorCodeOf(failure) === POLL_TIMEOUT) return 'unknown';
  return isAboutToken(failure) ? 'unrelated' : 'refused';
}

/** Whether the airline refused a commit because somebody else had changed the trip. It refuses every other try, too. */
export const isOutdated = (failure: unknown) =>
  commitFailureOf(failure) === 'refused' && errorCodeOf(failure) === ApiErrorCode.BookingChanged;

/** Whether the traveller has already seen the catalogue's message. Rejected tokens aren't reported to the traveller during a commit. */
export const wasRefusalTold = (failure: unknown) => commitFailureOf(failure) !== 'unrelated' && wasTold(failure);

/** The airline sometimes sends a plain code instead of a JSON record. */
const PLAIN_CODE = /^[A-Z]{1,2}\d{1,3}$/;

/** The failure of a commit that the airline has processed but not accepted. `details` come with the status. */
export function commitRefusalOf(details: string | null | undefined) {
  const plain = details?.trim() ?? '';
  const { code, message } = PLAIN_CODE.test(plain) ? { code: plain, message: undefined } : errorEntryOf({ message: details });
  return failureOf({ code: String(code ?? ApiErrorCode.BookingFailed), message });
}

/** For a change to a booked trip. Fails if the guests already have the new flights in another booking, because then nothing was changed. */
export function refuseDuplicate<T extends { booking?: Booking }>(committed: T): T {
  if (committed.booking?.info?.status === BookingStatus.DuplicateBooking) throw failureOf({ code: BookingStatus.DuplicateBooking });
  return committed;
}
