import { SelfServableChoice } from '../../model/booking/request-codes';
import type { ScheduleChange as ChangeReference } from '../../model/flights/flight-status';

/** Why the airline owes a guest a choice. The first that holds for a booking counts. */
export enum SelfServableReason {
  ScheduleChangedCanceled = 'scheduleChangedCanceled',
  /** Cancelled on the day, by an irregular operation. */
  Iroped = 'iroped',
  /** New times or another flight number. */
  ScheduleChanged = 'scheduleChanged',
  Delayed = 'delayed',
}

type Text = string | null;

/** One flight of a booking about which the guest has something to decide. */
interface UnresolvedFlight {
  bookingKey?: Text;
  recordLocator?: Text;
  options?: SelfServableChoice[] | null;
}

/** A flight whose schedule was changed, with its old times on the stations' clocks. */
export interface ScheduleChange extends UnresolvedFlight, ChangeReference {
  oldDepartureDate?: Text;
  oldArrivalDate?: Text;
  oldFlightNumber?: Text;
  oldCarrierCode?: Text;
}

/** What a member's bookings have open, flight by flight. */
export interface UnresolvedFlights {
  delayedFlights?: UnresolvedFlight[] | null;
  iropedFlights?: UnresolvedFlight[] | null;
  scheduleChangedCanceledFlights?: UnresolvedFlight[] | null;
  scheduleChangedFlights?: ScheduleChange[] | null;
}

/** What one booking has open. */
export interface SelfServableInfo {
  selfServableReason: SelfServableReason | null;
  selfServableChoices: readonly SelfServableChoice[];
  scheduleChanges: readonly ScheduleChange[];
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

/** Of the choices that several flights leave: the first that give money back, else the last. */
export const getMostFlexibleChoices = (lists: readonly (readonly SelfServableChoice[])[]): readonly SelfServableChoice[] =>
  lists.find((choices) => choices.includes(SelfServableChoice.REFUND)) ?? lists.at(-1) ?? [];
