import { parseRecord, record } from '../core/api/failure';
import type { LoyaltyBundleUpgradeAvailability } from '../core/booking/my-trips-documents';

/** A guest who could get a better bundle on a journey. */
export interface PassengerBundleUpgrade {
  journeyKey: string;
  passengerKey: string;
  currentBundle: string;
  upgradeBundle: string;
}

type PassengerBundleInfo = NonNullable<LoyaltyBundleUpgradeAvailability['loyaltyBundleUpgradeAvailability']>['passengerBundleInfo'];

/** The guests who could get a better bundle, in the order of the answer. The service sends them as an object or as JSON text. */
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
