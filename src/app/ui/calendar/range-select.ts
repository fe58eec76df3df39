/** The departure and the return date, as far as they are chosen. */
export type DateRange = readonly (string | null | undefined)[];

/** A round trip while the traveller picks its dates. */
export interface RangeChoice {
  dates: DateRange;
  /** Whether the next tap sets the departure date, not the return date. */
  selectingDepart: boolean;
}

/** The choice after a tap on a day. `isDone` is true once the tap has set a return date that fits the departure. */
export function rangeSelect({ dates: [departure, back], selectingDepart }: RangeChoice, day: string): RangeChoice & { isDone: boolean } {
  if (selectingDepart) return { dates: [day, back && back >= day ? back : null], selectingDepart: false, isDone: false };
  const start = departure && departure <= day ? departure : null;
  return { dates: [start, day], selectingDepart: !start, isDone: !!start };
}
