import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { staysRefundable } from '../trip/stays-refundable';
import type { KnownTrip } from '../trip/trip-reader';

type Trip = Pick<KnownTrip, 'booking' | 'flags' | 'selfServableInfo'>;

/**
 * Whether a flight that stays is refundable only until the selected ones are reimbursed: the airline's offer is for the whole trip, but ends
 * with the last flight that it has disturbed.
 */
export function endsRefundOffer({ booking, flags, selfServableInfo }: Trip, isSelected: readonly boolean[]): boolean {
  if (!selfServableInfo.selfServableChoices.includes(SelfServableChoice.REFUND)) return false;
  const { journeyCanceledFlags, journeyChangedFlags, journeyDelayedFlags, journeyReimbursableFlags } = flags;
  const disturbed = isSelected.filter((_, i) => journeyCanceledFlags[i] || journeyChangedFlags[i] || journeyDelayedFlags[i]);
  const losesRefund = booking.journeys.some((each, i) => !isSelected[i] && journeyReimbursableFlags[i] && !staysRefundable(booking, each));
  return disturbed.length > 0 && disturbed.every(Boolean) && losesRefund;
}
