import type { Booking } from '../../core/model/booking/booking';
import { BookingStatus, PaidStatus } from '../../core/model/wire-enums';
import type { ErrorService } from '../../platform/errors/error-service';

/** Reports a trip that isn't confirmed and paid after a free change. The change has been made all the same, so the traveller isn't told. */
export function reportUnsettled(errors: ErrorService, { info }: Booking) {
  const { status, paidStatus } = info ?? {};
  const isPaid = paidStatus === PaidStatus.PaidInFull || paidStatus === PaidStatus.OverPaid;
  if (status === BookingStatus.Confirmed && isPaid) return;
  const expected = { expectedStatus: BookingStatus.Confirmed, expectedPaidStatus: PaidStatus.PaidInFull };
  errors.processError(new Error('Commit Booking Error'), { status, paidStatus, ...expected });
}
