import { FareBundleName } from '../../../core/model/booking/booking-codes';
import { SeatClass, SeatType } from '../../../core/seats/seat-class';

/** The bundle that includes seats of the class. */
export function formatFareName(seatClass: SeatClass): FareBundleName {
  if (seatClass === SeatClass.BUSINESS) return FareBundleName.QIREST;
  return seatClass === SeatClass.PREMIUM ? FareBundleName.QIRER : FareBundleName.QIRA;
}

export function formatSeatName(seatClass: SeatClass): SeatType {
  if (seatClass === SeatClass.BUSINESS) return SeatType.FirstClass;
  return seatClass === SeatClass.PREMIUM ? SeatType.ExtraLegroom : SeatType.Standard;
}

/** Tells a guest in a lower class that their bundle includes this one. */
export const formatSeatClassNotification = (seatClass: SeatClass) =>
  `It's always your choice, but your ${formatFareName(seatClass)} bundle selection includes a ${formatSeatName(seatClass)} seat.`;
