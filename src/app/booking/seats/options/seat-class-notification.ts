import { FareBundleName } from '../../../core/model/booking/booking-codes';
import { SeatClass, SeatType } from '../../../core/seats/seat-class';

/** The bundle that holds a seat of the class. */
export function formatFareName(seatClass: SeatClass): FareBundleName {
  if (seatClass === SeatClass.BUSINESS) return FareBundleName.QIREST;
  return seatClass === SeatClass.PREMIUM ? FareBundleName.QIRER : FareBundleName.QIRA;
}

export function formatSeatName(seatClass: SeatClass): SeatType {
  if (seatClass === SeatClass.BUSINESS) return SeatType.FirstClass;
  return seatClass === SeatClass.PREMIUM ? SeatType.ExtraLegroom : SeatType.Standard;
}

/** Tells a guest who sits below the class, named here, that the bundle holds. */
export const formatSeatClassNotification = (seatClass: SeatClass) =>
  `It's always your choice, but your ${formatFareName(seatClass)} bundle selection includes a ${formatSeatName(seatClass)} seat.`;
