import type { Journey } from '../../../core/model/booking/booking';
import { getBundleName } from '../../../core/model/booking/booking-predicates';
import { hasBundle, ProductClass } from '../../../core/model/booking/bundles';
import { getFareTypeLabel } from '../../../core/model/flights/fare-type-label';

const STAFF_FARES: Readonly<Partial<Record<string, string>>> = {
  [ProductClass.SA]: 'NRSA',
  [ProductClass.PS]: 'NRPS',
  [ProductClass.MR]: 'NRMR',
};

/** The name of a guest's fare or bundle. Undefined if the name has to come from the airline's own list. */
export function guestBundleText(productClass: string, bundleCode: string | null | undefined): string | undefined {
  const isOfClass = (wanted: ProductClass) => productClass === (wanted as string);
  const isNamed = hasBundle(bundleCode);
  if (isOfClass(ProductClass.BY)) return 'TavroCorp';
  if (bundleCode ? !isNamed : isOfClass(ProductClass.G)) return `Fare: ${getFareTypeLabel(ProductClass.G)}`;
  if (productClass in STAFF_FARES) return STAFF_FARES[productClass];
  if (isOfClass(ProductClass.NO)) return 'Fare: No Flex';
  return isNamed ? `Bundle: ${getBundleName(bundleCode)}` : undefined;
}

/** A guest's fare and bundle on a journey, which are the same on all its flights. */
export function guestBundleOf(journey: Journey | undefined, passengerKey: string) {
  const segment = journey?.segments[0];
  const stay = segment?.passengerSegment.find(({ value }) => value.passengerKey === passengerKey);
  return { productClass: segment?.fares?.[0]?.productClass ?? '', bundleCode: stay?.value.bundleCode };
}
