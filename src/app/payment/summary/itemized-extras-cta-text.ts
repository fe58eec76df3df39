import type { AncillaryDifferences } from '../../core/model/booking/ancillary-differences';

const TRIP_PROTECTION = 'Travel Guard® Trip Protection';

/** Trip protection is chosen on the payment page, so the extras page has nothing to edit for it. */
export function itemizedExtrasCtaText(changes: AncillaryDifferences | null | undefined) {
  const protections = changes?.addedAncillaryDetails.filter(({ title }) => title === TRIP_PROTECTION) ?? [];
  return (changes?.totalCount ?? 0) - protections.length > 0 ? 'Edit Extras' : 'Add Additional Extras';
}
