import { MINUTE } from './time-lengths';
/** Converts a station's local time to UTC, as ISO text; empty without a time. `timeVariant` is the station's offset from UTC in minutes. */
export function localTimeToUtc(localTime: string | null | undefined, timeVariant?: number | null) {
  // Read as if it were UTC, so that neither the device's time zone nor its clock changes affect it.
  const wallClock = Date.parse(`${localTime?.slice(0, 'YYYY-MM-DDTHH:mm:ss'.length)}Z`);
  return Number.isNaN(wallClock) ? '' : new Date(wallClock - (timeVariant ?? 0) * MINUTE).toISOString();
}
