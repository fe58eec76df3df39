/*
 * Builds small bookings and checks which bags `getBagDifferences` reports as gained or lost, and
 * how `getSoldBagSsrsPerJourney` groups them by guest.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { getBagDifferences } from './bag-differences';
import { getSoldBagSsrsPerJourney } from './sold-bags';

/**
 * Each key also supplies the code, its first three characters: `CB1 a` gives `CB1`. The journey's
 * key doubles as its origin, so `DEN` is titled `DEN - TPA`.
 */
const journey = (journeyKey: string, ...keys: string[]) => {
  const ssrs = keys.map((ssrKey) => ({ ssrKey, ssrCode: ssrKey.slice(0, 3) }));
  const legs = [aLeg({ designator: { origin: journeyKey, destination: 'TPA' } })];
  // A bag is booked on each flight of a journey, but counts only once.
  return aJourney({ journeyKey, segments: [1, 2].map(() => aSegment({ legs, passengerSegment: aboard({ ssrs }, {}) })) });
};
/**
 * Both guests travel, but `journey` gives its bags to the first alone.
 */
const withBags = (...journeys: ReturnType<typeof journey>[]) => aBooking({ guests: [{}, {}], journeys });

// The second case changes only the key of a bag, which makes it one bag added and one removed.
it.each([
  [
    'without a previous booking',
    withBags(journey('DEN', 'COB a', 'CB1 a', 'CB2 a'), journey('BOS', 'CB1 b')),
    null,
    [
      { title: 'DEN - TPA: 3 bags added', details: ['1 carry-on bag', '2 checked bags'] },
      { title: 'BOS - TPA: 1 bag added', details: ['1 checked bag'] },
    ],
    [],
  ],
  [
    'when a bag has another key',
    withBags(journey('DEN', 'CB1 new')),
    withBags(journey('DEN', 'CB1 old')),
    [{ title: 'DEN - TPA: 1 bag added', details: ['1 checked bag'] }],
    [{ title: 'DEN - TPA: 1 bag removed', details: ['1 checked bag'] }],
  ],
  [
    'when a journey is gone',
    withBags(journey('DEN')),
    withBags(journey('DEN'), journey('BOS', 'COB a', 'COB b')),
    [],
    [{ title: 'BOS - TPA: 2 bags removed', details: ['2 carry-on bags'] }],
  ],
])('lists the bags added and removed %s', (_, now, before, added, removed) => {
  const differences = getBagDifferences(now, before);
  expect(differences).toMatchObject({ addedAncillaryDetails: added, removedAncillaryDetails: removed });
  expect(differences.totalCount).toBe(differences.addedCount + differences.removedCount);
});

it('has an entry for every guest, even without bags', () => {
  // `PET` is no bag code and is left out, while the guest without bags still gets an empty list.
  expect(getSoldBagSsrsPerJourney(withBags(journey('DEN', 'COB a', 'PET b')))).toEqual({ DEN: { 'guest 0': ['COB'], 'guest 1': [] } });
});
