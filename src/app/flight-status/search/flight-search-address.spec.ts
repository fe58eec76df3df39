/*
 * Checks that a valid flight number reaches the query parameters without blanks or carrier code,
 * and that an invalid one is left out.
 */
import { addressOfSearch, FlightStatusMenu } from './flight-search-address';

it.each([
  ['q3601a', '601'],
  [' 601 ', '601'],
  // Ours is Q3107.
  ['UA107', undefined],
  ['ABC', undefined],
])('searches for the flight number "%s" as %s', (flightNumber, number) => {
  const form = { date: '2027-06-11', origin: 'BOS', destination: 'DEN', flightNumber };
  expect(addressOfSearch(FlightStatusMenu.FlightNumber, form)['flightNumber']).toBe(number);
});
