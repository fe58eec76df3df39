import { parseRecord, record } from '../core/api/failure';
import type { LoyaltyBundleUpgradeAvailability } from '../core/booking/my-trips-documents';

/** A guest on a journey who could have a better bundle. */
export interface PassengerBundleUpgrade {
  journeyKey: string;
  passengerKey: string;
  currentBundle: string;
  upgradeBundle: string;
}

type PassengerBundleInfo = NonNullable<LoyaltyBundleUpgradeAvailability['loyaltyBundleUpgradeAvailability']>['passengerBundleInfo'];

/** The guests with a better bundle within reach, in the answer's order. The service sends them as a record or as its text. */
export function readBundleUpgrades(info: PassengerBundleInfo): PassengerBundleUpgrade[] {
  const journeys = typeof info === 'string' ? parseRecord(info) : info;
  return Object.entries(record(journeys)).flatMap(([journeyKey, guests]) =>
    Object.entries(record(guests)).flatMap(([passengerKey, guest]) => {
      const { current_bundle: currentBundle, bundle_upgrade: upgradeBundle } = record(guest);
      if (typeof upgradeBundle !== 'string' || !upgradeBundle) return [];
      return { journeyKey, passengerKey, currentBundle: typeof currentBundle === 'string' ? currentBundle : '', upgradeBundle };
    }),
  );
}
