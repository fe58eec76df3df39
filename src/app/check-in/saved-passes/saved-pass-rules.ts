import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { Entry, Passenger } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { journeyDateTimeInUtc } from '../../core/model/flights/journey-times';
import type { BoardingPassCacheRecord, ShownPasses } from './boarding-pass';

const DAY = 24 * 60 * 60 * 1000;

const landingOf = (status: FlightStatusResult) => Date.parse(journeyDateTimeInUtc(status.journey, status, false));
/** As booked: a delay doesn't change which flight comes first. */
const departureOf = ({ journey }: FlightStatusResult) => Date.parse(journeyDateTimeInUtc(journey, null, true));

/** A saved pass counts until a day after its journey has landed. */
export const utcTtlOf = ({ flightStatusResult }: ShownPasses) => new Date(landingOf(flightStatusResult) + DAY).toISOString();

export const validBoardingPass = ({ utcTtl }: BoardingPassCacheRecord, now = Date.now()) =>
  Math.floor(Date.parse(utcTtl) / 1000) > Math.floor(now / 1000);

/** What a saved record lacks, by name: without these no card can be drawn. */
export const missingPartsOf = ({ boardingPasses, flightStatusResult, passengers }: Partial<BoardingPassCacheRecord>) =>
  Object.entries({ boardingPasses: boardingPasses?.boardingPasses, journey: flightStatusResult?.journey, passengers }).flatMap(
    ([name, part]) => (part ? [] : [name]),
  );

/** Whose passes they are, and what opens their booking again. */
export interface PassTrip {
  journeyKey: string;
  request: BookingRequest;
}

export const tripOf = ({ boardingPasses, flightStatusResult, passengers }: ShownPasses): PassTrip => ({
  journeyKey: flightStatusResult.journey.journeyKey,
  request: { recordLocator: boardingPasses.recordLocator ?? '', lastName: passengers[0]?.value.name?.last ?? '' },
});

/** The trip of a saved record; null where there is none, or no whole one. */
export const savedTripOf = (record: BoardingPassCacheRecord | null) => (record && !missingPartsOf(record).length ? tripOf(record) : null);

/**
 * Whether the passes just loaded take the place of the saved ones: the traveller needs those of the next flight, as they are now.
 * `journeyKeys` are all that the loaded booking still has.
 */
export function shouldCacheNewData(
  stored: BoardingPassCacheRecord | null,
  fresh: ShownPasses,
  journeyKeys: readonly string[],
  now = Date.now(),
): boolean {
  if (!stored || missingPartsOf(stored).length) return true;
  const [before, after] = [stored.flightStatusResult, fresh.flightStatusResult];
  const hasLanded = landingOf(before) < now;
  const isSameTrip = stored.boardingPasses.recordLocator === fresh.boardingPasses.recordLocator;
  if (hasLanded || (isSameTrip && !journeyKeys.includes(before.journey.journeyKey))) return true;
  // A flight that was put off is still the same.
  const isSameFlight = isSameTrip && before.journey.journeyKey === after.journey.journeyKey;
  return (isSameFlight || departureOf(before) >= departureOf(after)) && textOf(stored) !== textOf(fresh);
}

const textOf = ({ boardingPasses, flightStatusResult }: ShownPasses) => JSON.stringify([boardingPasses, flightStatusResult]);

/** The guests as the cards need them: a lost phone tells no passport, address or birthday. */
export const withoutPapers = (passengers: readonly Entry<Passenger>[]): Entry<Passenger>[] =>
  passengers.map(({ value: { travelDocuments, addresses, info, infant, ...guest }, ...entry }) => ({
    ...entry,
    value: { ...guest, infant: infant && { name: infant.name } },
  }));
