import type { Booking } from '../../core/model/booking/booking';
import { isBagSsr } from '../../core/model/booking/ssr-codes';
import { sumServiceCharges } from '../../core/model/money/service-charges';

/** The amount the booking charges for bags. */
export const getCurrentBagCost = (booking: Booking | null | undefined) =>
  sumServiceCharges(booking?.breakdown?.passengerTotals?.specialServices?.charges?.filter(({ code }) => isBagSsr(code)));
