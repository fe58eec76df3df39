import type { Journey } from '../../core/model/booking/booking';
import type { SoldBundle } from '../../core/model/booking/bundles';
import { BundleCode, SOLD_BUNDLES, soldBundleOf } from '../../core/model/booking/bundles';

const bundleOf = (code: string | null | undefined) => soldBundleOf(code) ?? BundleCode.NO;
const staysOn = ({ segments }: Journey) => (segments[0]?.passengerSegment ?? []).map(({ value }) => value);

/** The bundle that a guest gets in place of a smaller one, or of none. Others may have had it as an upgrade, or lose theirs. */
export function betterBundle(now: Journey, before: Journey): SoldBundle | undefined {
  const former = new Map(staysOn(before).map(({ passengerKey, bundleCode }) => [passengerKey, bundleOf(bundleCode)]));
  const rank = (bundle: SoldBundle) => SOLD_BUNDLES.indexOf(bundle);
  return staysOn(now)
    .map(({ passengerKey, bundleCode }) => ({ bundle: bundleOf(bundleCode), was: former.get(passengerKey) }))
    .find(({ bundle, was }) => was && rank(bundle) > rank(was))?.bundle;
}
