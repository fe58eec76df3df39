import type { AncillaryDifferences } from '../model/booking/ancillary-differences';
import { addAncillaryDetail, noAncillaryDifferences } from '../model/booking/ancillary-differences';
import type { Booking, Designator, Segment } from '../model/booking/booking';
import { counted } from '../model/wording';
import type { SeatSection } from './booked-seats';
import { distinctSeats, getSeatSection, SECTION_TYPES } from './booked-seats';

export interface SeatEntry {
  /** Identifies the seat and its guest, so that a seat passed to another guest counts as one removed and one added. */
  seatKey: string;
  seatSection: SeatSection;
}

export const getSeatsFromSegment = ({ passengerSegment }: Segment): SeatEntry[] =>
  passengerSegment.flatMap(({ value }) =>
    distinctSeats(value).map((seat) => ({ seatKey: `${seat.unitDesignator} ${value.passengerKey}`, seatSection: getSeatSection(seat) })),
  );

/** Adds the seats of one flight to the differences, under the flight's name. */
export function addAncillaryDetails(
  seats: readonly SeatEntry[],
  differences: AncillaryDifferences,
  isAdded: boolean,
  { origin, destination }: Designator,
) {
  if (!seats.length) return;
  const details = Object.entries(SECTION_TYPES).flatMap(([section, type]) => {
    const { length } = seats.filter(({ seatSection }) => seatSection === section);
    return length ? [counted(length, `${type.toLowerCase()} seat`)] : [];
  });
  const title = `${origin} - ${destination}: ${counted(seats.length, 'seat')} ${isAdded ? 'added' : 'removed'}`;
  addAncillaryDetail(differences, isAdded, { title, details }, seats.length);
}

/** The seats that the booking has and the other one doesn't, flight by flight. */
const seatsBeyond = ({ journeys }: Booking, other: Booking | null | undefined) =>
  journeys.flatMap(({ journeyKey, segments }) => {
    const others = other?.journeys.find((journey) => journey.journeyKey === journeyKey)?.segments;
    return segments.map((segment) => {
      const same = others?.find(({ segmentKey }) => segmentKey === segment.segmentKey);
      const known = (same ? getSeatsFromSegment(same) : []).map(({ seatKey }) => seatKey);
      return { designator: segment.designator, seats: getSeatsFromSegment(segment).filter(({ seatKey }) => !known.includes(seatKey)) };
    });
  });

/** The seats that the booking has gained and lost compared with `previous`. */
export function getSeatDifferences(booking: Booking, previous?: Booking | null): AncillaryDifferences {
  const differences = noAncillaryDifferences();
  for (const { seats, designator } of seatsBeyond(booking, previous)) addAncillaryDetails(seats, differences, true, designator);
  if (!previous) return differences;
  for (const { seats, designator } of seatsBeyond(previous, booking)) addAncillaryDetails(seats, differences, false, designator);
  return differences;
}
