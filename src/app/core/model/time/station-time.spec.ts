import { formatDateTime, formatFlightTimes, isRedEye } from './station-time';

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    ['2024-06-05T07:05:00', 'h:mm a', '7:05 am'],
    ['2024-06-05T12:00:00', 'MMM D, h:mm a', 'Jun 5, 12:00 pm'],
    ['2024-06-05T00:00:00', 'h:mm a', '12:00 am'],
    // New York's clocks skip this hour.
    ['2024-03-10T02:30:00', 'h:mm a', '2:30 am'],
    ['soon', 'h:mm a', ''],
    [null, 'h:mm a', ''],
  ])('formats %s with %s as "%s"', (time, pattern, written) => {
    expect(formatDateTime(time, pattern)).toBe(written);
  });

  it.each([
    ['2024-06-05T23:30:00', '2024-06-06T00:10:00', true],
    ['2024-06-05T07:00:00', '2024-06-05T23:59:00', false],
    ['2024-06-06T00:10:00', '2024-06-05T23:50:00', false],
    [undefined, '2024-06-05T23:50:00', false],
  ])('from %s to %s lands on another day: %s', (departure, arrival, redEye) => {
    expect(isRedEye(departure, arrival)).toBe(redEye);
  });

  it.each([
    ['2024-06-05T12:43:00', 'Wed, Jun 5 · 9:35 am - 12:43 pm'],
    ['2024-06-06T00:10:00', 'Wed, Jun 5 · 9:35 am - 12:10 am +1 day'],
  ])('names the day and times of a flight that lands at %s', (arrival, written) => {
    expect(formatFlightTimes({ departure: '2024-06-05T09:35:00', arrival })).toBe(written);
  });
});
