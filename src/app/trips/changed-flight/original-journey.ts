import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import type { Designator, Journey, Segment } from '../../core/model/booking/booking';
import type { ScheduleChange } from '../../core/model/flights/flight-status';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';
import { LegStatus } from '../../core/model/wire-enums';

/** The journey as it was booked. Flights that the airline hasn't changed stay the same. */
export const originalJourney = (journey: Journey, changes: readonly ScheduleChange[]): Journey => ({
  ...journey,
  segments: journey.segments.map((segment) => {
    const change = changes.find(({ flightReference }) => flightReference === segment.flightReference);
    return change ? asBooked(segment, change) : segment;
  }),
});

function asBooked(segment: Segment, { oldDepartureDate, oldArrivalDate, oldCarrierCode, oldFlightNumber }: ScheduleChange): Segment {
  const [first, last] = [segment.legs[0]!, segment.legs.at(-1)!];
  // These are local times, despite the "Z" at the end.
  const localTime = (time: string | null | undefined, instead: string) => time?.replaceAll('Z', '') || instead;
  const designator: Designator = {
    ...segment.designator,
    departure: localTime(oldDepartureDate, segment.designator.departure),
    arrival: localTime(oldArrivalDate, segment.designator.arrival),
  };
  const [departureTimeVariant, arrivalTimeVariant] = [first.legInfo?.departureTimeVariant, last.legInfo?.arrivalTimeVariant];
  const legInfo = {
    departureTimeVariant,
    arrivalTimeVariant,
    departureTimeUtc: localTimeToUtc(designator.departure, departureTimeVariant),
    arrivalTimeUtc: localTimeToUtc(designator.arrival, arrivalTimeVariant),
  };
  return {
    ...segment,
    designator,
    identifier: { ...segment.identifier, carrierCode: oldCarrierCode, identifier: oldFlightNumber },
    // The airline doesn't say where the original flight stopped on the way.
    legs: [{ legKey: first.legKey, designator, legInfo }],
  };
}

interface JourneyVersion {
  heading: string;
  journey: Journey;
  /** The journey before the change, if this one is compared with it. */
  former?: Journey;
  isOriginal: boolean;
  /** For each of its flights, whether it no longer leaves as it was booked. */
  goneFlights: readonly boolean[];
}

/** A journey as it is now and as it was booked, if its schedule has changed. Otherwise there is only the booked one. */
export function versionsOf(journey: Journey, info: Pick<ChangedFlightInfo, 'flightChanges' | 'selfServableReason'>): JourneyVersion[] {
  if (info.selfServableReason !== SelfServableReason.ScheduleChanged) {
    const goneFlights = journey.segments.map(({ legs }) => legs.some(({ legInfo }) => legInfo?.status === LegStatus.Canceled));
    return [{ heading: 'Original Flight', journey, isOriginal: true, goneFlights }];
  }
  const former = originalJourney(journey, info.flightChanges);
  return [
    { heading: `Flight to ${journey.designator.destination}`, journey, former, isOriginal: false, goneFlights: [] },
    {
      heading: `Original Flight to ${former.segments[0]?.designator.destination}`,
      journey: former,
      isOriginal: true,
      goneFlights: former.segments.map((segment, i) => segment !== journey.segments[i]),
    },
  ];
}
