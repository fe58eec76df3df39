import { getFlightAvailability } from './flight-days';

const estimates = ['2030-03-11', '2030-03-12T00:00:00', '2030-03-13'].map((date) => ({ date, available: 4 }));

describe.each(['America/Los_Angeles', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    ['outbound', true, '2030-03-12', [true, true, false]],
    ['return', false, '2030-03-12T23:30:00', [false, true, true]],
    ['outbound without a return date', true, null, [true, true, true]],
  ])('offers only the days that fit the date of the other flight: %s', (_, isOutbound, otherDate, selectable) => {
    const days = getFlightAvailability(estimates, isOutbound, otherDate);
    expect(days.map((day) => day.selectable)).toEqual(selectable);
  });
});

it.each([{ available: 0 }, { available: null }, { available: 4, noFlights: true }, { available: 4, soldOut: true }])(
  "doesn't let the traveller choose a day with %o",
  (state) => {
    const [day] = getFlightAvailability([{ date: '2030-03-11', ...state }], true, null);
    expect(day!.selectable).toBe(false);
  },
);
