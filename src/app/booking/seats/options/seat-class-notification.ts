import { BundleCode, BUNDLES, SOLD_BUNDLES } from '../../../core/model/booking/bundles';
import { SEAT_CLASSES, SeatClass, SeatType } from '../../../core/seats/seat-class';

/** The name of the bundle that includes seats of the class. */
export function formatFareName(seatClass: SeatClass): string {
  const code = SOLD_BUNDLES.find((each) => SEAT_CLASSES[BUNDLES[each].seat!] === seatClass);
  return BUNDLES[code ?? BundleCode.QIRA].name;
}

export function formatSeatName(seatClass: SeatClass): SeatType {
  if (seatClass === SeatClass.BUSINESS) return SeatType.FirstClass;
  return seatClass === SeatClass.PREMIUM ? SeatType.ExtraLegroom : SeatType.Standard;
}

/** Tells a guest in a lower class that their bundle includes this one. */
export const formatSeatClassNotification = (seatClass: SeatClass) =>
  `It's always your choice, but your ${formatFareName(seatClass)} bundle selection includes a ${formatSeatName(seatClass)} seat.`;
