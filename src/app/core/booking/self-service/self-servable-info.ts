import { SelfServableChoice } from '../../model/booking/request-codes';
import type { ScheduleChange } from '../../model/flights/flight-status';

/** Reasons why the airline offers a guest a choice. The first one that applies to a booking counts. */
export enum SelfServableReason {
  ScheduleChangedCanceled = 'scheduleChangedCanceled',
  /** Cancelled on the day, by an irregular operation. */
  Iroped = 'iroped',
  /** New times or another flight number. */
  ScheduleChanged = 'scheduleChanged',
  Delayed = 'delayed',
}

type Text = string | null;

/** A flight that the guest still has to decide about. */
interface UnresolvedFlight {
  bookingKey?: Text;
  recordLocator?: Text;
  options?: SelfServableChoice[] | null;
}

/** The flights in a member's bookings that still need a decision. */
export interface UnresolvedFlights {
  delayedFlights?: UnresolvedFlight[] | null;
  iropedFlights?: UnresolvedFlight[] | null;
  scheduleChangedCanceledFlights?: UnresolvedFlight[] | null;
  scheduleChangedFlights?: (UnresolvedFlight & ScheduleChange)[] | null;
}

/** The decision that is still open for one booking. */
export interface SelfServableInfo {
  selfServableReason: SelfServableReason | null;
  selfServableChoices: readonly SelfServableChoice[];
  scheduleChanges: readonly ScheduleChange[];
  /** How the traveller can learn what is open, if the app can't tell. A decision may be open all the same. Only `trip-reader.ts` sets this. */
  unknown?: 'logIn' | 'tryAgain' | 'support';
}

export const NOTHING_OPEN: SelfServableInfo = { selfServableReason: null, selfServableChoices: [], scheduleChanges: [] };

export function getSelfServableChoices(open: UnresolvedFlights, bookingKey: string): SelfServableInfo {
  const own = <T extends UnresolvedFlight>(flights: T[] | null | undefined) =>
    (flights ?? []).filter((flight) => flight.bookingKey === bookingKey);
  const scheduleChanges = own(open.scheduleChangedFlights);
  const byReason: [SelfServableReason, UnresolvedFlight[]][] = [
    [SelfServableReason.ScheduleChangedCanceled, own(open.scheduleChangedCanceledFlights)],
    [SelfServableReason.Iroped, own(open.iropedFlights)],
    [SelfServableReason.ScheduleChanged, scheduleChanges],
    [SelfServableReason.Delayed, own(open.delayedFlights)],
  ];
  const [selfServableReason, flights] = byReason.find(([, concerned]) => concerned.length) ?? [];
  if (!selfServableReason) return NOTHING_OPEN;
  return { selfServableReason, selfServableChoices: getMostFlexibleChoices(flights!.map(({ options }) => options ?? [])), scheduleChanges };
}

/** When several flights have choices, returns the first list that includes a refund, or else the last list. */
export const getMostFlexibleChoices = (lists: readonly (readonly SelfServableChoice[])[]): readonly SelfServableChoice[] =>
  lists.find((choices) => choices.includes(SelfServableChoice.REFUND)) ?? lists.at(-1) ?? [];

export const NOT_ACCEPTED = 'Unable to accept these changes at this time. Please try again.';
