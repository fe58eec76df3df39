import { BundleCode, FareBundleName } from '../../../../core/model/booking/booking-codes';

const NEXT_BUNDLES: Readonly<Partial<Record<string, FareBundleName.QIRER | FareBundleName.QIREST>>> = {
  [BundleCode.QIRA]: FareBundleName.QIRER,
  [BundleCode.QIRER]: FareBundleName.QIREST,
  [BundleCode.QIRER_UPGRADE]: FareBundleName.QIREST,
};

/** The bundle to which a guest can be upgraded. Undefined if there is no better one. */
export const nextBundleOf = (currentBundle: string) => NEXT_BUNDLES[currentBundle];
