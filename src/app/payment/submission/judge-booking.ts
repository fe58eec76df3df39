import { owesMoneyOrPoints } from '../../core/booking/booking-balance-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking } from '../../core/model/booking/booking';
import { BookingStatus, PaidStatus } from '../../core/model/wire-enums';
import type { PaidTrip } from './payments-of-press';

/**
 * Checks whether the booking is what was paid for after a commit. Returns the code of the message for the traveller, or undefined when all
 * is well.
 */
export function judgeBooking({ info, breakdown }: Booking, { isNewBooking, isPaidLater }: PaidTrip): string | undefined {
  const { status, paidStatus } = info ?? {};
  if (status === BookingStatus.DuplicateBooking) return status;
  if (isPaidLater) return undefined;
  if (!isNewBooking) {
    // A trip stays on hold if the bank declines the payment after the commit.
    const isKept = [BookingStatus.Confirmed, BookingStatus.Closed, BookingStatus.Hold].some((each) => each === status);
    if (!isKept) return ApiErrorCode.ChangeFailed;
    return owesMoneyOrPoints(breakdown) ? ApiErrorCode.NotPaid : undefined;
  }
  // The paid status only says whether the dollars are paid.
  if (paidStatus === PaidStatus.UnderPaid || owesMoneyOrPoints(breakdown)) return ApiErrorCode.NotPaid;
  if (paidStatus !== PaidStatus.PaidInFull && paidStatus !== PaidStatus.OverPaid) return ApiErrorCode.BookingServiceFailed;
  return status === BookingStatus.Confirmed ? undefined : ApiErrorCode.BookingFailed;
}
