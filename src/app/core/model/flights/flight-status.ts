import type { Journey } from '../booking/booking';
import type { LegStatus } from '../wire-enums';

type Text = string | null;

/** The status of a journey, a segment or a leg. */
export enum FlightStatus {
  OnTime = 'on-time',
  Delayed = 'delayed',
  Early = 'early',
  Cancelled = 'cancelled',
  Past = 'past',
  InProgress = 'in-progress',
  Change = 'schedule-change',
  Unknown = 'unknown',
}

export enum SegmentType {
  /** The airline's own flight: the only kind with a live status. */
  Normal = 'Normal',
  CodeShareOperating = 'CodeShareOperating',
  CodeShareMarketing = 'CodeShareMarketing',
  InterlineOutbound = 'InterlineOutbound',
  InterlineInbound = 'InterlineInbound',
  Passive = 'Passive',
}

/** The live status of one leg, in the stations' local time. */
export interface TripStatus {
  tripStatusKey?: Text;
  operationDetails?: OperationDetails | null;
  originDetails?: StationOperations | null;
  destinationDetails?: StationOperations | null;
}

/** By leg key; a leg whose status could not be read is missing. */
export type LegStatuses = Partial<Record<string, TripStatus>>;

export interface OperationDetails {
  tailNumber?: Text;
  status?: LegStatus | null;
  equipmentType?: Text;
  equipmentTypeSuffix?: Text;
  identifier?: { identifier?: Text; carrierCode?: Text } | null;
  tripOperationTimes?: TripOperationTimes | null;
  delays?: { delayCode?: Text; delayMinutes?: number | null }[] | null;
}

export interface TripOperationTimes {
  scheduledArrivalTime?: Text;
  lastModifiedDate?: Text;
  touchDownTimes?: { actual?: Text; estimated?: Text } | null;
  /** The arrival at the gate. */
  onBlockTimes?: { actual?: Text; estimated?: Text } | null;
  departureTimes?: { estimated?: Text; scheduled?: Text } | null;
  /** The actual departure from the gate. */
  offBlockTime?: Text;
  airborneTime?: Text;
}

export interface StationOperations {
  station?: Text;
  status?: Text;
  gate?: { estimatedGate?: Text; actualGate?: Text } | null;
}

/** A leg's terminals, and its stations' offsets from UTC. */
export interface LegDetails {
  arrivalTerminal?: Text;
  departureTerminal?: Text;
  /** The station's offset from UTC in minutes. */
  arrivalTimeVariant?: number | null;
  departureTimeVariant?: number | null;
}

type ByLeg<T> = Partial<Record<string, T>>;

/**
 * A journey with its live status. Times are in the stations' local time; unknown ones are empty. It is stored on the device as JSON, so the
 * names and the order of the fields must not change.
 */
export interface FlightStatusResult {
  /** A copy of the journey, with the UTC times, aircraft and status of its legs. */
  journey: Journey;
  scheduledDepartureDateTimes: ByLeg<string>;
  scheduledArrivalDateTimes: ByLeg<string>;
  estimatedDepartureDateTimes: ByLeg<string>;
  estimatedArrivalDateTimes: ByLeg<string>;
  actualDepartureDateTimes: ByLeg<string>;
  actualArrivalDateTimes: ByLeg<string>;
  estimatedDepartureGates: ByLeg<string>;
  estimatedArrivalGates: ByLeg<string>;
  actualDepartureGates: ByLeg<string>;
  actualArrivalGates: ByLeg<string>;
  boardingDisplayTimes: ByLeg<DisplayTime>;
  gateClosedDisplayTimes: ByLeg<DisplayTime>;
  departureDisplayTimes: ByLeg<DisplayTime>;
  arrivalDisplayTimes: ByLeg<DisplayTime>;
  departureDisplayGates: ByLeg<DisplayGate>;
  arrivalDisplayGates: ByLeg<DisplayGate>;
  /** By journey, segment and leg key. */
  statusPacks: Partial<Record<string, StatusPack>>;
  /** By leg key followed by "departure" or "arrival". */
  delays: Partial<Record<string, DelayNotice>>;
  /** By leg key followed by "departure" or "arrival". */
  early: Partial<Record<string, DelayNotice>>;
}

export interface StatusPack {
  status: FlightStatus;
  /** How far the flight has come; empty before it leaves. */
  description: string;
  statuses: StatusLine[];
}

export interface StatusLine {
  statusLabel: 'Schedule Change:' | 'Delayed:' | 'Early:';
  statusDescription: string;
}

export interface DisplayTime {
  type: 'Actual' | 'Estimated' | 'Scheduled';
  time: string;
}

export interface DisplayGate {
  type: 'Actual' | 'Estimated';
  gate: string;
}

/** A time that differs from the schedule. */
export interface DelayNotice {
  message: string;
  minutes: number;
  displayTimeUTC: string;
  /** For a delay: the new time falls on another day. */
  nextDay?: boolean;
  /** For an early flight: the new time falls on another day. */
  previousDay?: boolean;
}

/** An announced schedule change of one flight in a booking. The old times are local to the stations. */
export interface ScheduleChange {
  flightReference?: Text;
  oldDepartureDate?: Text;
  oldArrivalDate?: Text;
  oldFlightNumber?: Text;
  oldCarrierCode?: Text;
}
