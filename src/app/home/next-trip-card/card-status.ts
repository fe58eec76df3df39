import type { StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';

/** A flight's status in a word or two, with an icon. */
export interface CardStatus {
  text: string;
  icon?: 'check' | 'alert' | 'remove';
  look: string;
}

const good = 'bg-teal-50 text-success';
const plain = 'bg-tint text-primary-dark';

const looks: Readonly<Record<FlightStatus, CardStatus>> = {
  [FlightStatus.OnTime]: { text: 'On Time', icon: 'check', look: good },
  [FlightStatus.Early]: { text: 'On Time', look: good },
  [FlightStatus.Delayed]: { text: 'Delayed', icon: 'alert', look: 'bg-gold-50 text-warning' },
  [FlightStatus.Cancelled]: { text: 'Canceled', icon: 'remove', look: 'bg-red-50 text-red-700' },
  [FlightStatus.Change]: { text: 'Changed', look: 'bg-gold-50 text-warning' },
  [FlightStatus.InProgress]: { text: 'In Progress', look: plain },
  [FlightStatus.Past]: { text: 'On Past', look: plain },
  [FlightStatus.Unknown]: { text: '', look: '' },
};

/** An unknown status has no text. */
export function cardStatus(pack: StatusPack | undefined): CardStatus {
  const status = pack?.status ?? FlightStatus.Unknown;
  const shown = looks[status];
  return status === FlightStatus.InProgress && pack?.description ? { ...shown, text: pack.description } : shown;
}
