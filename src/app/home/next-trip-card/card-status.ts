import type { StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { StatusLook } from '../../widgets/journey/status-look';
import { statusLook } from '../../widgets/journey/status-look';

/** A flight's status in a word or two. */
export interface CardStatus extends StatusLook {
  text: string;
  hasIcon: boolean;
}

const words: Readonly<Record<FlightStatus, string>> = {
  [FlightStatus.OnTime]: 'On Time',
  [FlightStatus.Early]: 'On Time',
  [FlightStatus.Delayed]: 'Delayed',
  [FlightStatus.Change]: 'Changed',
  [FlightStatus.Cancelled]: 'Canceled',
  [FlightStatus.InProgress]: 'In Progress',
  [FlightStatus.Past]: 'On Past',
  [FlightStatus.Unknown]: '',
};
const withIcon: readonly FlightStatus[] = [FlightStatus.OnTime, FlightStatus.Delayed, FlightStatus.Cancelled];

/** An unknown status has no text. */
export function cardStatus(pack: StatusPack | undefined): CardStatus {
  const { status = FlightStatus.Unknown, description = '' } = pack ?? {};
  const text = (status === FlightStatus.InProgress && description) || words[status];
  return { ...statusLook(pack), text, hasIcon: withIcon.includes(status) };
}
