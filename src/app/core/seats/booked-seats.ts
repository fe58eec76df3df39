import type { BookedSeat, Booking, PassengerSegment, Segment } from '../model/booking/booking';
import { SsrCode } from '../model/booking/ssr-codes';
import { getSsrs } from '../requests/booked-ssrs';
import { SeatClass, SeatType, seatTypeFromSsrs } from './seat-class';
import type { SeatTap } from './seat-selection';

export type SeatSection = 'standard' | 'extra legroom' | 'velmar';

/** A guest's seat on a segment. */
export interface MatchingSeat {
  passengerKey: string;
  flightReference: Segment['flightReference'];
  seat: BookedSeat;
}

/** Whether a booked seat is in an exit row. False if the seat's properties were not read. */
export const isInExitRow = ({ seatInformation }: Pick<BookedSeat, 'seatInformation'>) =>
  !!seatInformation?.propertyList?.some(({ key, value }) => key === 'EXITROW' && value === 'TRUE');

/** The seat's part of the cabin. Standard if the seat's properties were not read. */
export function getSeatSection({ seatInformation }: BookedSeat): SeatSection {
  const is = (code: string) => seatInformation?.propertyList?.find(({ key }) => key === code)?.value === 'TRUE';
  if (is('BUSINESS')) return 'velmar';
  return is('PREMIUM') ? 'extra legroom' : 'standard';
}

export const SECTION_TYPES: Readonly<Record<SeatSection, SeatType>> = {
  standard: SeatType.Standard,
  'extra legroom': SeatType.ExtraLegroom,
  velmar: SeatType.FirstClass,
};

/**
 * The type of the guest's first seat on a flight. A bundle's service for a better seat is booked whatever seat the guest has, so the services
 * only count if the seat's properties were not read.
 */
export function getBookedSeatType({ seats, ssrs }: PassengerSegment): SeatType {
  const [seat] = seats ?? [];
  return seat?.seatInformation?.propertyList ? SECTION_TYPES[getSeatSection(seat)] : seatTypeFromSsrs(ssrs);
}

/** The guest's seats on a segment. With a stop on the way, the record may have the same seat for each part. */
export const distinctSeats = ({ seats }: PassengerSegment): BookedSeat[] => [
  ...new Map((seats ?? []).map((seat) => [seat.unitDesignator, seat])).values(),
];

export const getLegIds = ({ legs }: Pick<Segment, 'legs'>) =>
  legs.map(({ designator: { origin, destination } }) => ({ origin, destination }));

/** Each guest's first seat on the segment. A seat belongs to one leg. */
export function getMatchingSeats(segment: Segment): MatchingSeat[] {
  const legs = getLegIds(segment);
  const isOnBoard = ({ departureStation, arrivalStation }: BookedSeat) =>
    legs.some(({ origin, destination }) => origin === departureStation && destination === arrivalStation);
  return segment.passengerSegment.flatMap(({ value: { passengerKey, seats } }) => {
    const seat = seats?.find(isOnBoard);
    return seat ? [{ passengerKey, flightReference: segment.flightReference, seat }] : [];
  });
}

/** Whether the guests have window, middle or aisle seats. Leaves out seats whose properties were not read. */
export const getSeatTypes = (segment: Segment) =>
  getMatchingSeats(segment).flatMap(({ seat }) => {
    const properties = seat.seatInformation?.propertyList;
    if (!properties) return [];
    const has = (code: string) => properties.some(({ key }) => key === code);
    return has('AISLE') ? 'aisle' : has('WINDOW') ? 'window' : 'middle';
  });

export const getSeatNumbers = (segment: Segment) =>
  getMatchingSeats(segment)
    .map(({ seat }) => seat.unitDesignator)
    .filter((designator) => designator);

export const areSeatsSelected = ({ journeys }: Booking) =>
  journeys.some(({ segments }) => segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.seats?.length)));

/** Whether the guest may take the seat. Guests with a pet in the cabin may not sit in the Velmar section or an exit row. */
export function checkPetRestriction(booking: Booking, { passengerKey, unit }: Pick<SeatTap, 'passengerKey' | 'unit'>, segmentKey: string) {
  const isRestricted = unit.seatClass === SeatClass.BUSINESS || unit.properties.some(({ code }) => code === 'EXITROW');
  const pets = getSsrs(booking, { passengerKeys: [passengerKey], segmentKeys: [segmentKey], ssrCodes: [SsrCode.PetInCabin] });
  return !isRestricted || !pets.length;
}
