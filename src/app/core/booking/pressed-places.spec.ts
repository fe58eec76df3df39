/*
 * Presses places in one Angular test module and asks a fresh one which of the given candidates was
 * pressed last, so the answer has to survive in session storage. Words such as "1:a" become keys
 * on small made-up trips, and the rows vary the order of presses, the kind, the trip or its
 * flights.
 */
import { TestBed } from '@angular/core/testing';
import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { PressedPlaces } from './pressed-places';

type Kind = Parameters<PressedPlaces['add']>[0];

/** A trip with these flights, each of them a journey. A journey such as "1/2" has two parts. */
const tripOn = (flights: string, recordLocator?: string) =>
  aBooking({
    recordLocator,
    journeys: flights
      .split(' ')
      .map((parts) => aJourney({ journeyKey: parts, segments: parts.split('/').map((segmentKey) => aSegment({ segmentKey })) })),
  });
/** A word such as "1:a" stands for a guest on a flight. */
const placeOf = (word: string) => ({ segmentKey: word.split(':')[0]!, passengerKey: word.split(':')[1]! });
const trip = tripOn('1 2');

// Flights are matched by position, not by key. In the row with the replaced flight, "1:b" is
// stored at position 0.0 of trip "1 2". Flight 3 of "3/4 5" stands at 0.0 as well, so "3:b" is
// found.
it.each([
  { what: 'the last of several places', pressed: ['1:a', '2:b', '1:b'], among: ['1:a', '2:b', '1:b'], last: '1:b' },
  { what: 'a place that was pressed again', pressed: ['1:a', '2:b', '1:a'], among: ['2:b', '1:a'], last: '1:a' },
  { what: 'the one before if the last press took something off again', pressed: ['1:a', '2:b', '1:b'], among: ['1:a', '2:b'], last: '2:b' },
  { what: 'no place without a press', pressed: ['1:a'], among: ['2:a', '1:b'], last: undefined },
  { what: 'no place in which something else was chosen', kind: 'seats' as const, pressed: ['1:a'], among: ['1:a'], last: undefined },
  { what: 'no place on another trip', now: tripOn('1 2', 'OTHER1'), pressed: ['1:a'], among: ['1:a'], last: undefined },
  { what: 'the flight that has replaced the one', now: tripOn('3/4 5'), pressed: ['2:a', '1:b'], among: ['5:a', '3:b'], last: '3:b' },
  { what: 'the same part of a journey', booking: tripOn('1/2 3'), pressed: ['1:a', '2:a'], among: ['1:a', '2:a'], last: '2:a' },
])('finds $what', ({ kind = 'bags' as Kind, booking = trip, now = booking, pressed, among, last }) => {
  pressed.forEach((place) => TestBed.inject(PressedPlaces).add('bags', booking, placeOf(place)));
  // As after a reload
  TestBed.resetTestingModule();
  // The candidates are looked up on the later trip, `now`, while the presses were made on
  // `booking`.
  expect(TestBed.inject(PressedPlaces).lastOf(kind, now, among.map(placeOf))).toEqual(last && placeOf(last));
});
