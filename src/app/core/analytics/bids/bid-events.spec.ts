/*
 * Pins down how bid tags describe a flight, by running the same three calls against a journey key
 * and two segment keys. The fixture has an outbound journey of two segments and a return of one
 * segment with two legs, so each key takes a different path through the lookup. The tags are
 * collected in `sent` and compared in the order of the calls.
 */
import { TestBed } from '@angular/core/testing';
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import { BidEvents } from './bid-events';

const journeys = [
  aJourney({
    journeyKey: 'out',
    segments: ['first', 'second'].map((segmentKey, i) =>
      aSegment({ segmentKey, identifier: { carrierCode: 'Q3', identifier: `${i + 1}` } }),
    ),
  }),
  aJourney({ journeyKey: 'back', segments: [aSegment({ segmentKey: 'only', legs: [aLeg(), aLeg()] })] }),
];

/** A journey's key in the reservation system's format: nine fields for each flight. */
const keyOf = (...flights: string[]) => {
  // Joining flights with a caret, which the reader removes, puts the second carrier code at token
  // 9, right where the reader's step of nine lands.
  const fields = (flight: string) => `Q3~ ${flight}~ ~~BOS~09/30/2026 08:15~DEN~09/30/2026 11:20~~`;
  // The padding can go because `atob` also accepts unpadded text.
  return btoa(flights.map(fields).join('^')).replaceAll('=', '');
};

it.each([
  ['out', { flight_number: 'Q31,Q32', journey_type: 'connection', flight_direction: 'outbound', return_date: '20240501-1520' }],
  ['second', { flight_number: 'Q32', journey_type: 'direct', flight_direction: 'outbound', return_date: '20240501-1520' }],
  ['only', { journey_type: 'zuvedidov', flight_direction: 'inbound' }],
])('finds the flight "%s"', (flightKey, described) => {
  const { provider, sent } = recordEvents();
  TestBed.configureTestingModule({ providers: [provider] });
  const booking = aBooking({ journeys, guests: [{}, {}, {}] });
  const events = TestBed.inject(BidEvents);
  // Three guests at 200 each give the expected 600, while the confirmation below passes 600 as it
  // is.
  events.sendBidSelected(booking, flightKey, 200, [100, 200, 300]);
  events.sendBidConfirmed(booking, flightKey, keyOf('123', '45'), 600);
  events.sendAlternateFlightSelected(booking, flightKey, '', 2);
  expect(sent).toMatchObject([
    { ...described, bid_amount: 600, bids_offered: '100|200|300' },
    { alternate_flight: 'Q3123 | Q345 BOS-DEN on Sep 30 8:15am', bid_amount: 600 },
    { alternate_flight: '', alternates_offered: 2 },
  ]);
});
