/*
 * Works out upgrade prices by hand for a small set of sample flights and compares them with the
 * calculation. The single-guest cases pass empty passenger counts, while the group case builds its
 * counts from a search and turns on multiPax.
 */
import { anAvailability } from '../../../../testing/availability';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { calculateBundleUpgradeDifference, getPassengerTypeCounts, NO_FLEX_TO_QIRA_UPGRADE, QIRA_TO_QIRER_UPGRADE } from './bundle-upgrade';

const aFlight = { noFlex: 79, branded: 94, bundles: { EZU: 0, BZU: 45 } };
const availability = anAvailability([aFlight, aFlight, { noFlex: 79 }]);
const [first, second, bare] = journeysOf(availability);

// Qira swaps the bare fare for the branded one plus a free bundle: 94 + 0 - 79 = 15. Qirer stays
// on the branded fare and adds 45. The last flight has no branded fare, so its target price counts
// as 0 and the result is 0 - 79 = -79.
it.each([
  ['Qira', NO_FLEX_TO_QIRA_UPGRADE, [first], 15],
  ['Qirer', QIRA_TO_QIRER_UPGRADE, [first], 45],
  ['Qira on two journeys', NO_FLEX_TO_QIRA_UPGRADE, [first, second, null], 30],
  ["Qira on a flight that doesn't offer it", NO_FLEX_TO_QIRA_UPGRADE, [bare], -79],
  ['nothing', NO_FLEX_TO_QIRA_UPGRADE, [], 0],
])('returns the upgrade price for one guest: %s', (_, step, journeys, price) => {
  expect(calculateBundleUpgradeDifference({ availability, journeys, passengerCounts: {}, ...step })).toBe(price);
});

it("uses each guest's own type to price a group", () => {
  const family = structuredClone(availability);
  family.bundleOffers![1]!.bundleInfo.bundlePrices.push({ passengerType: 'CHD', totalPrice: 40 });
  const types = [
    { type: 'ADT', count: 2 },
    { type: 'CHD', count: 1 },
  ];
  const party = { journeys: [first], passengerCounts: getPassengerTypeCounts({ types }), multiPax: true };
  // The fare is the same before and after, so it cancels out and the bundles remain: 2 × 45 + 1 ×
  // 40 = 130.
  expect(calculateBundleUpgradeDifference({ availability: family, ...party, ...QIRA_TO_QIRER_UPGRADE })).toBe(130);
});
