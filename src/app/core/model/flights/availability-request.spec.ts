import { aBooking, aJourney } from '../../../../testing/bookings';
import { getAvailabilityRequestFromBooking } from './availability-request';

it.each(['America/New_York', 'Asia/Tokyo'])('searches for the booked days and guests on a device in %s', (zone) => {
  vi.stubEnv('TZ', zone);
  const late = { origin: 'DEN', destination: 'TPA', departure: '2024-05-01T23:50:00', arrival: '2024-05-02T05:10:00' };
  const back = { origin: 'TPA', destination: 'DEN', departure: '2024-05-09T00:10:00', arrival: '2024-05-09T02:20:00' };
  const guests = [{ passengerTypeCode: 'CHD' }, { infant: {} }, {}];
  const booking = aBooking({ guests, journeys: [aJourney({ designator: late }), aJourney({ designator: back })] });
  expect(getAvailabilityRequestFromBooking(booking)).toMatchObject({
    origin: 'DEN',
    destination: 'TPA',
    beginDate: '2024-05-01',
    endDate: '2024-05-09',
    infantCount: 1,
    passengers: {
      types: [
        { type: 'CHD', count: 1 },
        { type: 'ADT', count: 2 },
      ],
    },
  });
  expect(getAvailabilityRequestFromBooking({ ...booking, journeys: booking.journeys.slice(0, 1) }).endDate).toBeNull();
});
