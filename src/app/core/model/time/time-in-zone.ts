/** The local time in a time zone, such as "2027-03-14T17:05". If the device doesn't know the zone, it uses its own. */
export function timeInZone(timeZone: string | null | undefined, moment: number): string {
  if (Number.isNaN(moment)) return '';
  try {
    return format(moment, timeZone ?? undefined);
  } catch {
    return format(moment);
  }
}

/** Puts the parts together itself. No locale's own format is safe, because browsers change them. */
function format(moment: number, timeZone?: string) {
  const [month, day, hour, minute] = ['2-digit', '2-digit', '2-digit', '2-digit'] as const;
  const clock = new Intl.DateTimeFormat('en-US', { timeZone, year: 'numeric', month, day, hour, minute, hourCycle: 'h23' });
  const parts = Object.fromEntries(clock.formatToParts(moment).map(({ type, value }) => [type, value]));
  return `${parts['year']}-${parts['month']}-${parts['day']}T${parts['hour']}:${parts['minute']}`;
}
