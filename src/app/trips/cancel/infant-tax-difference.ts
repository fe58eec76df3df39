import { subtractAmounts } from '../../core/model/money/amounts';
import { calculateLapInfantFees } from '../../payment/changes/lap-infant-fees';
import type { PaymentService } from '../../payment/purchase/payment-service';

/** The price difference for lap infants on a flight. For a cancelled flight, the full amount is refunded. */
export function infantTaxDifference(journeyKey: string, payment: PaymentService): number {
  if (!payment.infantCount()) return 0;
  if (payment.booking()?.journeys.some((journey) => journey.journeyKey === journeyKey)) return payment.getLapInfantFees(journeyKey, true);
  const infantTaxesEnabled = payment.infantTaxesEnabled();
  return subtractAmounts(0, calculateLapInfantFees(journeyKey, payment.originalBooking(), null, { infantTaxesEnabled }));
}
