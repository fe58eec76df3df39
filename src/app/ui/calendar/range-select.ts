/** A day or none, for the way there and the way back. */
export type DateRange = readonly (string | null | undefined)[];

/** A round trip whose dates are being picked. */
export interface DateChoice {
  dates: DateRange;
  /** Which date the next tap is for. */
  selectingDepart: boolean;
}

/** What a tap on a day makes of the choice. `isDone` once it has brought the way back to the way there. */
export function rangeSelect({ dates: [departure, back], selectingDepart }: DateChoice, day: string): DateChoice & { isDone: boolean } {
  if (selectingDepart) return { dates: [day, back && back >= day ? back : null], selectingDepart: false, isDone: false };
  const start = departure && departure <= day ? departure : null;
  return { dates: [start, day], selectingDepart: !start, isDone: !!start };
}
