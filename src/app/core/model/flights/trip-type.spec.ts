/*
 * Checks how the number of journeys and their end points decide an itinerary's type, with routes
 * written as short strings.
 */
import { getTripType } from './trip-type';

it.each([
  ['', 'Unknown'],
  ['DEN-TPA', 'One Way'],
  ['DEN-TPA TPA-DEN', 'Round Trip'],
  ['DEN-TPA MCO-DEN', 'Open-Jaw'],
  ['DEN-TPA TPA-MCO', 'Unknown'],
  ['DEN-TPA TPA-DEN DEN-TPA', 'Multi-City'],
])('classifies "%s" as %s', (itinerary, type) => {
  // Splitting an itinerary without routes still yields one blank piece, which the filter drops.
  const journeys = itinerary
    .split(' ')
    .filter(Boolean)
    .map((route) => {
      const [origin = '', destination = ''] = route.split('-');
      return { designator: { origin, destination } };
    });
  expect(getTripType({ journeys })).toBe(type);
});
