/*
 * Checks which fare and bundle are picked for a journey and how they are priced for one guest. One
 * flight with a bare fare, a branded fare and a single bundle serves all cases. The second test
 * works on a clone, so the shared availability keeps its original product classes.
 */
import { anAvailability } from '../../../../testing/availability';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { getSelectedFare } from './selected-fare';

const availability = anAvailability([{ noFlex: 80, branded: 95, bundles: { BZU: 40 }, points: 9000 }]);
const [journey] = journeysOf(availability);

// Asking for NO gives the bare fare at 80, but giving no code at all gives the branded fare at 95,
// also reported as NO and with a bundle price of 0.
it.each([
  ['NO', { fareKey: 'NO flight 0', bundleCode: 'NO', farePrice: 80, bundlePrice: 0 }],
  ['BZU', { fareKey: 'EZ flight 0', bundleCode: 'BZU', farePrice: 95, bundlePrice: 40 }],
  [undefined, { fareKey: 'EZ flight 0', bundleCode: 'NO', farePrice: 95, bundlePrice: 0 }],
])('prices a journey with the bundle %s', (bundleCode, fare) => {
  expect(getSelectedFare(availability, journey!, bundleCode)).toEqual({ ...fare, productClass: '', farePoints: 9000 });
});

it('gives travel agents the first fare if fares without bundles are on sale too', () => {
  const agents = structuredClone(availability);
  // Turns the branded fare into one of another product class. The same call that found the bundle
  // for 40 then yields the bare fare, although BZU is still requested.
  agents.faresAvailable![1]!.fareInfo.fares[0]!.productClass = 'BY';
  expect(getSelectedFare(availability, journey!, 'BZU', true).bundlePrice).toBe(40);
  expect(getSelectedFare(agents, journey!, 'BZU', true)).toMatchObject({ productClass: 'NO', farePrice: 80, bundlePrice: 0 });
  // With no fares to fall back on, the agent's call throws instead of returning a price of 0.
  expect(() => getSelectedFare({ results: [] }, journey!, 'BZU', true)).toThrow('Invalid Fare');
});
