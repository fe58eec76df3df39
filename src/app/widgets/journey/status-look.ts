import {
  heroArrowUpCircleMini,
  heroCheckCircleMini,
  heroClockMini,
  heroExclamationCircleMini,
  heroPaperAirplaneMini,
  heroQuestionMarkCircleMini,
  heroXCircleMini,
} from '@ng-icons/heroicons/mini';
import type { StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';

/** A status's icon, and the classes of its colours. */
export interface StatusLook {
  icon: string;
  family: 'green' | 'blue' | 'yellow' | 'red' | 'gray';
  textColor: string;
  borderColor: string;
  backgroundColor: string;
}

const green = {
  family: 'green',
  textColor: 'text-[#3a7414]',
  borderColor: 'border-[#3a7414]/22',
  backgroundColor: 'bg-[#f5ffee]',
} as const;
const blue = {
  family: 'blue',
  textColor: 'text-[#1d4ed8]',
  borderColor: 'border-[#1d4ed8]/22',
  backgroundColor: 'bg-[#eff6ff]',
} as const;
const yellow = {
  family: 'yellow',
  textColor: 'text-[#8e6d02]',
  borderColor: 'border-[#8e6d02]/22',
  backgroundColor: 'bg-[#fff9e4]',
} as const;
const red = {
  family: 'red',
  textColor: 'text-[#ac0000]',
  borderColor: 'border-[#ac0000]/22',
  backgroundColor: 'bg-[#ffe8e8]',
} as const;
const gray = {
  family: 'gray',
  textColor: 'text-[#6b6b6b]',
  borderColor: 'border-[#6b6b6b]/22',
  backgroundColor: 'bg-[#f4f4f4]',
} as const;

const ring =
  '<svg viewBox="0 0 20 20" fill="none" stroke="currentColor" stroke-width="2.5" aria-hidden="true"><circle cx="10" cy="10" r="6.75"/></svg>';

/** How every display draws a flight's status. Each display has its own words. */
export const STATUS_LOOKS: Readonly<Record<FlightStatus, StatusLook>> = {
  [FlightStatus.OnTime]: { icon: heroCheckCircleMini, ...green },
  [FlightStatus.Early]: { icon: heroArrowUpCircleMini, ...green },
  [FlightStatus.Delayed]: { icon: heroExclamationCircleMini, ...yellow },
  [FlightStatus.Change]: { icon: heroClockMini, ...yellow },
  [FlightStatus.Cancelled]: { icon: heroXCircleMini, ...red },
  [FlightStatus.InProgress]: { icon: heroPaperAirplaneMini, ...blue },
  [FlightStatus.Past]: { icon: ring, ...gray },
  [FlightStatus.Unknown]: { icon: heroQuestionMarkCircleMini, ...gray },
};

const arrived: StatusLook = { icon: heroCheckCircleMini, ...blue };

/** The look for one flight. A past flight with a description, such as "Arrived", isn't gray yet. */
export function statusLook(pack: StatusPack | undefined): StatusLook {
  if (pack?.status === FlightStatus.Past && pack.description) return arrived;
  return STATUS_LOOKS[pack?.status ?? FlightStatus.Unknown];
}
