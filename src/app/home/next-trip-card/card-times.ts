import type { Segment } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { dateOf } from '../../core/model/time/calendar-day';

/** One of a flight's times, local to the station. */
export interface CardTime {
  label: 'BOARDING' | 'DEPARTURE' | 'ARRIVAL';
  time: string | undefined;
  /** Whether it falls on another day than the card's date, such as the boarding of a flight shortly after midnight. */
  isOtherDay?: boolean;
  /** The scheduled time, if the flight doesn't keep to it. */
  former?: string;
  /** Whether it no longer applies. */
  isOff?: boolean;
}

const inUtc = (time: string) => Date.parse(`${time}Z`);
const earlier = (time: string, millis: number) => new Date(inUtc(time) - millis).toISOString().slice(0, 'YYYY-MM-DDThh:mm:ss'.length);

/** Boarding and departure; once the flight has left, departure and arrival. */
export function cardTimes(segment: Segment, result: FlightStatusResult): CardTime[] {
  const day = dateOf(segment.designator.departure);
  return currentTimes(segment, result).map((each) => ({ ...each, isOtherDay: !!each.time && dateOf(each.time) !== day }));
}

function currentTimes({ segmentKey, legs }: Segment, result: FlightStatusResult): CardTime[] {
  const [first, last] = [legs[0]?.legKey ?? '', legs.at(-1)?.legKey ?? ''];
  const isOff = result.statusPacks[segmentKey]?.status === FlightStatus.Cancelled;
  const [boarding, leaves] = [result.boardingDisplayTimes[first]?.time, result.departureDisplayTimes[first]?.time];
  const scheduled = result.scheduledDepartureDateTimes[first];
  if (result.actualDepartureDateTimes[first]) {
    const [lands, planned] = [result.arrivalDisplayTimes[last]?.time, result.scheduledArrivalDateTimes[last]];
    return [
      { label: 'DEPARTURE', time: leaves },
      { label: 'ARRIVAL', time: lands, former: lands === planned ? undefined : planned },
    ];
  }
  const delay = isOff || !leaves || !scheduled ? 0 : inUtc(leaves) - inUtc(scheduled);
  return [
    { label: 'BOARDING', time: boarding, former: delay && boarding ? earlier(boarding, delay) : undefined, isOff },
    { label: 'DEPARTURE', time: leaves, former: delay ? scheduled : undefined, isOff },
  ];
}
