import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);

// Reads a station's local time as UTC, so that it is the same on every device.
const read = (time: string | null | undefined) => dayjs.utc(time || NaN);

/** Formats a station's local time; empty if it is missing or unreadable. */
export function formatDateTime(time: string | null | undefined, pattern: string) {
  const date = read(time);
  return date.isValid() ? date.format(pattern) : '';
}

/** Such as "Thu, Jan 14 · 9:35 am - 12:43 pm". */
export function formatFlightTimes({ departure, arrival }: { departure: string; arrival: string }) {
  const day = isRedEye(departure, arrival) ? ' +1 day' : '';
  return `${formatDateTime(departure, 'ddd, MMM D · h:mm a')} - ${formatDateTime(arrival, 'h:mm a')}${day}`;
}

/** Whether a flight lands on a later day than it leaves. */
export function isRedEye(departure: string | null | undefined, arrival: string | null | undefined) {
  const [left, landed] = [read(departure), read(arrival)];
  return landed.isAfter(left) && !landed.isSame(left, 'day');
}
