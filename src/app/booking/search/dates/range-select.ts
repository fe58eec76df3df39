/** A day or none, for the way there and the way back. */
export type DateRange = readonly (string | null | undefined)[];

/** What a tap on a day makes of a trip, and which date the next tap is for. */
export function rangeSelect([departure, back]: DateRange, day: string, selectingDepart: boolean) {
  if (selectingDepart) return { dates: [day, back && back >= day ? back : null], selectingDepart: false };
  if (departure && day < departure) return { dates: [null, day], selectingDepart: true };
  return { dates: [departure ?? null, day], selectingDepart: false };
}
