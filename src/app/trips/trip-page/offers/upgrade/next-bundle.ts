import { BUNDLES, nextUpgradeOf } from '../../../../core/model/booking/bundles';

/** The name of the bundle to which a guest can be upgraded. Undefined if there is no better one. */
export function nextBundleOf(currentBundle: string) {
  const next = nextUpgradeOf(currentBundle);
  return next && BUNDLES[next].name;
}
