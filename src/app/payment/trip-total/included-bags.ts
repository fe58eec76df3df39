import { BundleCode } from '../../core/model/booking/booking-codes';

/** How many bags a fare's bundle includes for each guest. */
export interface IncludedBags {
  carryOn: number;
  checked: number;
}

const bags: Readonly<Partial<Record<string, IncludedBags>>> = {
  [BundleCode.QIRA]: { carryOn: 1, checked: 0 },
  [BundleCode.QIRER]: { carryOn: 1, checked: 1 },
  [BundleCode.QIRER_UPGRADE]: { carryOn: 1, checked: 1 },
  [BundleCode.QIREST]: { carryOn: 1, checked: 2 },
  [BundleCode.QIREST_UPGRADE]: { carryOn: 1, checked: 2 },
};

export const getBundleIncludedBags = (bundleCode: string | null | undefined): IncludedBags =>
  bags[bundleCode ?? ''] ?? { carryOn: 0, checked: 0 };
