/*
 * Checks the check-in tags for a booking of two guests and two journeys, with the clock fixed and
 * the device's time zone varied. The guests differ in which details they lack, so each count has
 * its own expected number.
 */
import { TestBed } from '@angular/core/testing';
import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import { CheckInEvents } from './check-in-events';

// Running in zones on both sides of UTC shows that the hours don't depend on where the device is.
it.each(['America/New_York', 'Asia/Tokyo'])("counts the guests' missing details and the hours until departure, in %s", (zone) => {
  vi.stubEnv('TZ', zone);
  // The flight leaves Denver at 10:00, six hours behind UTC.
  vi.useFakeTimers({ now: new Date('2024-04-30T13:30:00Z') });
  const { provider, sent } = recordEvents();
  TestBed.configureTestingModule({ providers: [provider] });
  const events = TestBed.inject(CheckInEvents);
  const segments = [
    aSegment({
      identifier: { carrierCode: 'Q3', identifier: '12' },
      passengerSegment: aboard({}, { ssrs: [{ ssrCode: 'CB2', ssrKey: '' }] }),
    }),
  ];
  const journeys = [aJourney({ journeyKey: 'out' }), aJourney({ journeyKey: 'back', segments })];
  // The blank phone number must count as missing, so both guests lack one, while only the guest
  // without addresses lacks an email address.
  const known = { name: { first: 'Ada', last: 'Kline' }, addresses: [{ status: 'Contact', emailAddress: 'ada@example.com', phone: ' ' }] };
  const booking = aBooking({
    journeys,
    guests: [known, { ...known, info: { gender: 'Female', dateOfBirth: '1990-04-01' }, addresses: null }],
  });

  // From 13:30 UTC to departure at 16:00 UTC the next day is 26.5 hours. The first guest lacks
  // gender and date of birth, the second nothing, which makes 2.
  events.sendCheckInStartEvent(booking, journeys[1]);
  events.sendCheckInEvent(booking, journeys[0]);
  // Without a journey nothing is sent, so only two tags are expected.
  events.sendCheckInEvent(booking, undefined);
  expect(sent).toMatchObject([
    {
      hours_until_departure: 26.5,
      flight_number: 'Q312',
      flight_direction: 'inbound',
      pax_missing_details: 2,
      pax_missing_email: 1,
      pax_missing_sms: 2,
      has_seats: false,
      has_bags: true,
      guest_checkin: true,
    },
    { event: 'check_in', flight_direction: 'outbound', latitude: 'not_provided', longitude: 'not_provided' },
  ]);
});
