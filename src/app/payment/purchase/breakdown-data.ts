import type { Booking, ServiceCharge } from '../../core/model/booking/booking';
import type { BuddyDiscount } from '../../core/model/money/buddy-discount';
import type { JourneyDisplayInfo } from '../changes/journey-display-info';

/** Everything that the displays of a payment's total are built from. */
export interface PaymentBreakdownData {
  booking: Booking;
  journeyDisplayInfo: readonly JourneyDisplayInfo[];
  taxCharges: readonly ServiceCharge[];
  infantTaxCharges: readonly ServiceCharge[];
  totalDue: number;
  /** The part of the price that was charged earlier, if the airline took only a part. */
  amountPaid: number;
  baseFareAmount: number;
  appliedPoints: number;
  /** In dollars. */
  appliedFlightCredits: number;
  buddyDiscount: BuddyDiscount | null;
}
