import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { Booking, Designator, Entry, Journey, Passenger, Segment } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { journeyDateTimeInUtc } from '../../core/model/flights/journey-times';
import { airlineNow } from '../../core/model/time/airline-now';
import { DAY, HOUR } from '../../core/model/time/time-lengths';
import type { BoardingPass, BoardingPassCacheRecord, ShownPasses } from './boarding-pass';

/** Without a network, a phone doesn't hear that its flight is late. Travellers at the gate still need that flight's pass. */
const UNKNOWN_DELAY = 4 * HOUR;

const landingOf = (status: FlightStatusResult) => Date.parse(journeyDateTimeInUtc(status.journey, status, false));
/** Uses the booked time, because a delay doesn't change which flight comes first. */
const departureOf = ({ journey }: FlightStatusResult) => Date.parse(journeyDateTimeInUtc(journey, null, true));

/** A saved pass is valid until a day after its journey has landed. */
export const utcTtlOf = ({ flightStatusResult }: ShownPasses) => new Date(landingOf(flightStatusResult) + DAY).toISOString();

export const validBoardingPass = ({ utcTtl }: BoardingPassCacheRecord, now = airlineNow()) =>
  Math.floor(Date.parse(utcTtl) / 1000) > Math.floor(now / 1000);

/** The parts that a saved record lacks, by name. Without them no card can be shown. */
export const missingPartsOf = ({ boardingPasses, flightStatusResult, passengers }: Partial<BoardingPassCacheRecord>) =>
  Object.entries({ boardingPasses: boardingPasses?.boardingPasses, journey: flightStatusResult?.journey?.segments, passengers }).flatMap(
    ([name, part]) => (part ? [] : [name]),
  );

/** The flights of a journey as somebody has seen them, perhaps before they got a new time. */
export interface KnownFlights {
  designator?: Designator;
  segments?: readonly Pick<Segment, 'identifier'>[];
}

export interface KnownJourney extends KnownFlights {
  journeyKey: string;
}

/** What finds a journey again, without its guests. */
export const knownFlightsOf = ({ designator, segments }: Journey): KnownFlights => ({
  designator,
  segments: segments.map(({ identifier }) => ({ identifier })),
});

/** The journey that passes belong to, and the details that open its booking again. */
export interface PassTrip extends KnownJourney {
  request: BookingRequest;
}

/** A new time seldom moves a flight any further. Flights have the same numbers every day, and may leave a little earlier tomorrow. */
const FARTHEST_MOVE = 18 * HOUR;

const numbersOf = ({ segments }: KnownJourney) => segments?.map(({ identifier }) => identifier?.identifier).join();

/**
 * Finds the journey again, whose key changes with its time. If both sides know their flight numbers, these must be the same, because nobody
 * can board another flight with a saved pass.
 */
export function findAgain<T extends KnownJourney>(journey: KnownJourney, journeys: readonly T[]): T | undefined {
  const { journeyKey, designator } = journey;
  const isNear = (other: Designator | undefined) =>
    !!designator &&
    other?.origin === designator.origin &&
    other.destination === designator.destination &&
    Math.abs(Date.parse(other.departure) - Date.parse(designator.departure)) < FARTHEST_MOVE;
  const hasSameNumbers = (other: T) => !numbersOf(journey) || !numbersOf(other) || numbersOf(journey) === numbersOf(other);
  return (
    journeys.find((each) => each.journeyKey === journeyKey) ?? journeys.find((each) => isNear(each.designator) && hasSameNumbers(each))
  );
}

/** The booking's journey that the passes are for. While flights are being changed, a new one between the same stations doesn't count. */
export const journeyOfPasses = (trip: PassTrip, booking: Booking | null): Journey | undefined =>
  booking?.recordLocator === trip.request.recordLocator ? findAgain(trip, booking.journeys) : undefined;

export const tripOf = ({ boardingPasses, flightStatusResult: { journey }, passengers }: ShownPasses): PassTrip => ({
  journeyKey: journey.journeyKey,
  ...knownFlightsOf(journey),
  request: { recordLocator: boardingPasses.recordLocator ?? '', lastName: passengers[0]?.value.name?.last ?? '' },
});

/** The trip of a saved record; null when there is no record, or an incomplete one. */
export const savedTripOf = (record: BoardingPassCacheRecord | null) => (record && !missingPartsOf(record).length ? tripOf(record) : null);

/** More than anybody needs at once. */
const MOST_SAVED = 6;

/** The saved records, in the order in which they are needed. Older versions of the app saved the passes of only one journey. */
export function savedRecordsOf(
  stored: BoardingPassCacheRecord | BoardingPassCacheRecord[] | null,
  now = airlineNow(),
  isOnline = navigator.onLine,
): BoardingPassCacheRecord[] {
  const landedBefore = isOnline ? now : now - UNKNOWN_DELAY;
  return (stored ? [stored].flat() : [])
    .map((record) => ({ record, rank: rankOf(record, landedBefore) }))
    .sort((a, b) => a.rank[0] - b.rank[0] || a.rank[1] - b.rank[1])
    .map(({ record }) => record);
}

/** The next journey to leave comes first, and stays there until it has landed. */
function rankOf(record: BoardingPassCacheRecord, landedBefore: number): readonly [number, number] {
  if (missingPartsOf(record).length) return [2, 0];
  const landing = landingOf(record.flightStatusResult);
  return landing < landedBefore ? [1, -landing] : [0, departureOf(record.flightStatusResult)];
}

/** Different bookings may share a flight, and so its key. */
export const isOfJourney = (record: BoardingPassCacheRecord, journey: KnownJourney, recordLocator?: string | null) =>
  !!savedTripOf(record) &&
  (!!findAgain(journey, [record.flightStatusResult.journey]) || !!record.formerKeys?.includes(journey.journeyKey)) &&
  (!recordLocator || record.boardingPasses.recordLocator === recordLocator);

/** The loaded passes in the format saved on the device. */
export const recordOf = (shown: ShownPasses, customerNumber: string | null = null): BoardingPassCacheRecord => ({
  ...shown,
  boardingPasses: { ...shown.boardingPasses, boardingPasses: shown.boardingPasses.boardingPasses?.map(withoutPerson) },
  passengers: withoutPapers(shown.passengers),
  utcTtl: utcTtlOf(shown),
  customerNumber,
});

/** Adds the record just loaded to the saved ones. `journeys` are all those that its booking still has. */
export function withRecord(
  saved: readonly BoardingPassCacheRecord[],
  fresh: BoardingPassCacheRecord,
  journeys: readonly KnownJourney[],
  now = airlineNow(),
): BoardingPassCacheRecord[] {
  const { journeyKey, designator, request } = tripOf(fresh);
  const others = saved.filter((record) => {
    const other = savedTripOf(record);
    if (!other || other.request.recordLocator !== request.recordLocator) return !!other;
    const still = findAgain(record.flightStatusResult.journey, journeys);
    return !!still && still.journeyKey !== journeyKey;
  });
  const formerKeys = saved
    .filter((record) => !others.includes(record) && isOfJourney(record, { journeyKey, designator }, request.recordLocator))
    .flatMap((record) => [record.flightStatusResult.journey.journeyKey, ...(record.formerKeys ?? [])])
    .filter((key) => key !== journeyKey);
  return savedRecordsOf([...others, { ...fresh, formerKeys }], now).slice(0, MOST_SAVED);
}

/** The scanner reads everything about the guest from the code. */
const withoutPerson = ({ passenger: { dateOfBirth, customerNumber, ...holder }, ...pass }: BoardingPass): BoardingPass => ({
  ...pass,
  passenger: holder,
});

/** The guests with only what the cards need, so that a lost phone reveals no passport, address or birthday. */
export const withoutPapers = (passengers: readonly Entry<Passenger>[]): Entry<Passenger>[] =>
  passengers.map(({ value: { travelDocuments, addresses, info, infant, customerNumber, ...guest }, ...entry }) => ({
    ...entry,
    value: { ...guest, infant: infant && { name: infant.name } },
  }));
