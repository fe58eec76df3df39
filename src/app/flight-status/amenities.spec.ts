/*
 * Checks which amenities each aircraft type is said to offer, both in the short list for a journey
 * and in the detailed one with seat counts. The expected texts are in display order, so moving an
 * amenity breaks these tests too.
 */
import { aJourney, aLeg, aSegment } from '../../testing/bookings';
import { getAmenitiesListV2, getJourneyAmenities } from './amenities';

const food = 'Food & drink for purchase';

it.each([
  ['E95', undefined, ['In flight entertainment', food]],
  ['223', undefined, ['Tavro Velmar seats', 'High-speed WiFi', '60W USB-C laptop charging & USB ports', food]],
  ['223', '140', ['110v outlet + USB-A', food]],
  [undefined, undefined, ['Tavro Velmar seats', 'High-speed WiFi', '60W USB-C laptop charging & USB ports', food]],
])('aircraft %s with suffix %s offers %j', (equipmentType, equipmentTypeSuffix, texts) => {
  // If this second leg counted, its E90 would add the entertainment. Only the first leg of a
  // segment decides.
  const later = aLeg({ legInfo: { equipmentType: 'E90' } });
  const journey = aJourney({ segments: [aSegment({ legs: [aLeg({ legInfo: { equipmentType, equipmentTypeSuffix } }), later] })] });
  expect(getJourneyAmenities(journey)['segment']?.map(({ tooltip }) => tooltip)).toEqual(texts);
});

// 221 has no entry in the seat table, so its two seat lines are blank. For 223, `true` removes the
// Velmar seats and the WiFi and changes the kind of power outlet.
it.each([
  ['E95', false, ['22 Extra Legroom Seats', '96 Standard Seats', food]],
  ['221', false, ['', '', food]],
  [
    '223',
    false,
    [
      '12 Tavro Velmar Seats',
      '45 Extra Legroom Seats',
      '80 Standard Seats',
      '60W USB-C laptop charging & USB ports',
      'High-speed WiFi',
      food,
    ],
  ],
  ['223', true, ['45 Extra Legroom Seats', '80 Standard Seats', '110v outlet + USB-A', food]],
])('aircraft %s (without Velmar seats: %s) has %j', (equipmentType, isNonVelmar, texts) => {
  expect(getAmenitiesListV2(equipmentType, isNonVelmar).map(({ text }) => text)).toEqual(texts);
});
