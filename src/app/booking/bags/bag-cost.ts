import type { Booking } from '../../core/model/booking/booking';
import { isBagSsr } from '../../core/model/booking/ssr-codes';
import { addAmounts } from '../../core/model/money/amounts';

/** The amount the booking charges for bags. */
export const getCurrentBagCost = (booking: Booking | null | undefined) =>
  addAmounts(
    ...(booking?.breakdown?.passengerTotals?.specialServices?.charges ?? [])
      .filter(({ code }) => isBagSsr(code))
      .map(({ amount }) => amount),
  );
