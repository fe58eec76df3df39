import { formatDateTime, isRedEye } from './station-time';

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
});
