import type { Booking, Journey, Leg } from '../../core/model/booking/booking';
import { DAY } from '../../core/model/time/time-lengths';

/** Journeys that lead to the same destination. The next trip starts with a journey back, or after a stay of more than a day. */
export interface JourneyTrip {
  origin: string;
  departure: string;
  departureUtc: string | null;
  destination: string;
  arrival: string;
  arrivalUtc: string | null;
  journeys: Journey[];
}

const legsOf = ({ segments }: Journey): Leg[] => segments.flatMap(({ legs }) => legs);

function tripOf(journeys: Journey[]): JourneyTrip {
  const [first, last] = [legsOf(journeys[0]!)[0]!, legsOf(journeys.at(-1)!).at(-1)!];
  return {
    origin: first.designator.origin,
    departure: first.designator.departure,
    departureUtc: first.legInfo?.departureTimeUtc ?? null,
    destination: last.designator.destination,
    arrival: last.designator.arrival,
    arrivalUtc: last.legInfo?.arrivalTimeUtc ?? null,
    journeys,
  };
}

const staysLong = ({ arrivalUtc }: JourneyTrip, { departureUtc }: JourneyTrip) =>
  !!arrivalUtc && !!departureUtc && Date.parse(departureUtc) - Date.parse(arrivalUtc) > DAY;

/** Divides a booking into its trips. */
export function buildTripsFromJourneys({ journeys }: Booking): JourneyTrip[] {
  const trips: Journey[][] = [];
  for (const journey of journeys) {
    const current = trips.at(-1);
    const goesBack = current?.some(({ designator }) => designator.origin === journey.designator.destination);
    if (!current || goesBack || staysLong(tripOf(current), tripOf([journey]))) trips.push([journey]);
    else current.push(journey);
  }
  return trips.map(tripOf);
}
