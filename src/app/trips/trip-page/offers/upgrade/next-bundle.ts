import type { SoldBundle } from '../../../../core/model/booking/bundles';
import { BundleCode, BUNDLES, nextUpgradeOf } from '../../../../core/model/booking/bundles';
import type { UpgradeType } from './upgrade-comparison';

/** The comparison that explains an upgrade to each bundle. Nobody is upgraded to those without one. */
const COMPARISONS: Readonly<Record<SoldBundle, UpgradeType | null>> = {
  [BundleCode.NO]: null,
  [BundleCode.QIRA]: null,
  [BundleCode.QIRER]: 'qirer',
  [BundleCode.QIREST]: 'qirest',
};

/** The name of the bundle to which a guest can be upgraded. Undefined if there is no better one. */
export function nextBundleOf(currentBundle: string) {
  const next = nextUpgradeOf(currentBundle);
  return next && BUNDLES[next].name;
}

export function upgradeTypeOf(currentBundle: string) {
  const next = nextUpgradeOf(currentBundle);
  return next && COMPARISONS[next];
}
