import type { Booking } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { countInfants } from '../../core/model/booking/booking-predicates';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { passengerFaresOf } from '../../core/model/money/fares';

/** The airline charges a fare for a lap infant, waives it, and lists the waived amount among the discounts. */
function lapInfantFares({ journeys, passengers }: Booking): number {
  const charges = journeys
    .flatMap(passengerFaresOf)
    .filter(({ passengerType }) => passengerType === PAXTypes.INFT)
    .flatMap(({ serviceCharges }) => serviceCharges ?? [])
    .filter(({ code }) => code === FeeCode.Infant);
  return countInfants(passengers) * addAmounts(...charges.map(({ amount }) => amount));
}

/** The total discount on the fares. */
export const calculateDiscountAmount = (booking: Booking | null) =>
  booking ? subtractAmounts(booking.breakdown?.journeyTotals?.totalDiscount ?? 0, lapInfantFares(booking)) : 0;
