import type { BookedSeat, Booking, PassengerSegment, Segment } from '../../../core/model/booking/booking';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { EquipmentType, isNonVelmarA220 } from '../../../core/model/flights/equipment';
import type { SeatSection } from '../../../core/seats/booked-seats';
import { getSeatSection, SECTION_TYPES } from '../../../core/seats/booked-seats';
import { includedSeatOf, SeatClass, SeatType, seatTypeFromSsrs } from '../../../core/seats/seat-class';
import type { SeatProperties } from '../../../core/seats/seat-service';

export interface GuestSeat extends BookedSeat {
  /** Undefined while only the seat map could tell it, and that isn't known. */
  seatDescription?: SeatClass;
  /** The better type of seat that the guest could have on this flight without paying for it. */
  betterSeat?: SeatType;
}

const CLASSES = {
  [SeatType.Standard]: SeatClass.ECONOMY,
  [SeatType.ExtraLegroom]: SeatClass.PREMIUM,
  [SeatType.FirstClass]: SeatClass.BUSINESS,
} as const;

/** A seat's class, from the services on the same flight number. They are sold for all of it, but a seat only as far as the next stop. */
export const getSeatClassFromSsrs = (ssrs: PassengerSegment['ssrs']) => CLASSES[seatTypeFromSsrs(ssrs)];

/** The guest's seats on the journey. `onMap` has the properties of those that were read from the seat maps. */
export const getPassengerJourneySeats = (
  { journeys }: Booking,
  passengerKey: string,
  journeyKey: string,
  onMap: SeatProperties = {},
): GuestSeat[] =>
  (journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? []).flatMap((segment) => {
    const stay = segment.passengerSegment.find(({ value }) => value.passengerKey === passengerKey)?.value;
    return (stay?.seats ?? []).map((seat): GuestSeat => {
      // A bundle's service for a better seat is booked whatever seat the guest has.
      if (!includedSeatOf(stay!.bundleCode)) return { ...seat, seatDescription: getSeatClassFromSsrs(stay!.ssrs) };
      const seatInformation = onMap[seat.unitKey];
      if (!seatInformation) return { ...seat };
      const section = getSeatSection({ ...seat, seatInformation });
      return { ...seat, seatDescription: CLASSES[SECTION_TYPES[section]], betterSeat: betterSeatFor(stay!, segment, section) };
    });
  });

function betterSeatFor({ bundleCode, ssrs }: PassengerSegment, segment: Segment, section: SeatSection) {
  const included = includedSeatOf(bundleCode);
  if (included !== SeatType.FirstClass) return section === 'standard' ? included : undefined;
  const hasVelmar = segment.legs.every(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220) && !isNonVelmarA220(segment);
  const hasPet = ssrs?.some(({ ssrCode }) => ssrCode === (SsrCode.PetInCabin as string));
  return section !== 'velmar' && hasVelmar && !hasPet ? included : undefined;
}
