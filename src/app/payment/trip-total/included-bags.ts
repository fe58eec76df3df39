import type { IncludedBags } from '../../core/model/booking/bundles';
import { BundleCode, BUNDLES, soldBundleOf } from '../../core/model/booking/bundles';

export const getBundleIncludedBags = (bundleCode: string | null | undefined): IncludedBags =>
  BUNDLES[soldBundleOf(bundleCode) ?? BundleCode.NO].bags;
