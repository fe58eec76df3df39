import type { Journey, Segment } from '../booking/booking';
import { localTimeToUtc } from '../time/local-time-to-utc';
import { LegStatus } from '../wire-enums';
import { formatFlightDesignator } from './flight-number';
import type { KnownStatus } from './journey-times';

/**
 * Tells guests why they can't travel as booked: a flight is cancelled, or they land too late to change to it. Empty if they can. Without a
 * live status, only a cancellation counts, because a late flight may have made up its delay since.
 */
export function lostFlightText(journey: Journey, status: KnownStatus): string {
  const { segments } = status?.journey ?? journey;
  const canceled = segments.find(({ legs }) => legs.some(({ legInfo }) => legInfo?.status === LegStatus.Canceled));
  if (canceled) return `We're sorry, flight ${nameOf(canceled)} won't leave.`;
  // Once the last flight has landed, nobody can miss it any more.
  const isOver = !!status?.actualArrivalDateTimes?.[segments.at(-1)?.legs.at(-1)?.legKey ?? ''];
  if (!status || isOver) return '';
  const missed = segments.find((segment, i) => i > 0 && closesBeforeArrival(segment, segments[i - 1]!, status));
  return missed ? `You'll land too late for flight ${nameOf(missed)}.` : '';
}

const nameOf = ({ identifier, designator }: Segment) => `${formatFlightDesignator(identifier)} to ${designator.destination}`;

/** Both times are local to the station where the guests change planes, so they are compared as they are. */
function closesBeforeArrival({ legs }: Segment, before: Segment, status: NonNullable<KnownStatus>) {
  const [from, to] = [before.legs.at(-1)?.legKey ?? '', legs[0]?.legKey ?? ''];
  // A flight that has left waited at the gate until then.
  const closing = status.actualDepartureDateTimes?.[to] || status.gateClosedDisplayTimes?.[to]?.time;
  return inOrder(status.arrivalDisplayTimes?.[from]?.time) > inOrder(closing);
}

const inOrder = (localTime: string | undefined) => Date.parse(localTimeToUtc(localTime));
