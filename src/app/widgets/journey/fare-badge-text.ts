import type { Journey } from '../../core/model/booking/booking';
import { getBundleName } from '../../core/model/booking/booking-predicates';
import { hasBundle, ProductClass } from '../../core/model/booking/bundles';
import { getFareTypeLabel } from '../../core/model/flights/fare-type-label';

const FARES: Readonly<Partial<Record<string, string>>> = {
  [ProductClass.NR]: 'Nonrev',
  [ProductClass.SA]: 'NRSA',
  [ProductClass.PS]: 'NRPS',
  [ProductClass.MR]: 'NRMR',
  [ProductClass.NO]: 'Fare: No Flex',
};

/** The badge text for the guests' fare or bundle. Empty if it has no name. */
export function getFareBadgeText(productClass: string | null | undefined, bundleCode: string | null | undefined) {
  if (productClass !== ProductClass.G) return FARES[productClass ?? ''] ?? '';
  if (!bundleCode) return `Fare: ${getFareTypeLabel(productClass)}`;
  return hasBundle(bundleCode) ? `Bundle: ${getBundleName(bundleCode)}` : '';
}

/** Like `getFareBadgeText`, for the fare and bundle of a journey's first guest. A given bundle replaces the guest's own. */
export function bundleBadgeText({ segments }: Journey, bundleCode?: string | null) {
  const [first] = segments;
  return getFareBadgeText(first?.fares?.[0]?.productClass, bundleCode || first?.passengerSegment?.[0]?.value.bundleCode);
}
