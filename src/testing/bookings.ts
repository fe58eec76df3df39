import type { Booking, Designator, Journey, Leg, Passenger, PassengerSegment, Segment } from '../app/core/model/booking/booking';

// Bookings for tests, which specify only what matters to them. Segments and journeys get their stations and times from their legs.

const outerDesignator = (parts: readonly { designator: Designator }[]): Designator => {
  const [first, last] = [parts[0]!.designator, parts.at(-1)!.designator];
  return { origin: first.origin, departure: first.departure, destination: last.destination, arrival: last.arrival };
};

/** By default a leg from Denver to Tampa. */
export const aLeg = ({ designator, ...leg }: Partial<Omit<Leg, 'designator'>> & { designator?: Partial<Designator> } = {}): Leg => ({
  legKey: 'leg',
  designator: { origin: 'DEN', destination: 'TPA', departure: '2024-05-01T10:00:00', arrival: '2024-05-01T15:20:00', ...designator },
  legInfo: { departureTimeVariant: -360, arrivalTimeVariant: -240 },
  ...leg,
});

export const aSegment = ({ legs = [aLeg()], ...segment }: Partial<Segment> = {}): Segment => ({
  segmentKey: 'segment',
  flightReference: 'flight',
  designator: outerDesignator(legs),
  passengerSegment: [],
  legs,
  ...segment,
});

export const aJourney = ({ segments = [aSegment()], ...journey }: Partial<Journey> = {}): Journey => ({
  journeyKey: 'journey',
  designator: outerDesignator(segments),
  segments,
  ...journey,
});

export const aBooking = ({ guests = [], ...booking }: Partial<Booking> & { guests?: Partial<Passenger>[] } = {}): Booking => ({
  journeys: [aJourney()],
  passengers: guests.map((guest, i) => ({ value: { passengerKey: `guest ${i}`, passengerTypeCode: 'ADT', ...guest } })),
  ...booking,
});

/** The guests on a segment. */
export const aboard = (...guests: Partial<PassengerSegment>[]) =>
  guests.map((guest, i) => ({ value: { passengerKey: `guest ${i}`, ...guest } }));
