import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);

// A station's own time stands as it is on every device: read as UTC, no clock change of the device can move it.
const read = (time: string | null | undefined) => dayjs.utc(time || NaN);

/** A station's local time in a date pattern; a missing or unreadable one shows nothing. */
export function formatDateTime(time: string | null | undefined, pattern: string) {
  const date = read(time);
  return date.isValid() ? date.format(pattern) : '';
}

/** Whether a flight lands on a later day than it leaves. */
export function isRedEye(departure: string | null | undefined, arrival: string | null | undefined) {
  const [left, landed] = [read(departure), read(arrival)];
  return landed.isAfter(left) && !landed.isSame(left, 'day');
}
