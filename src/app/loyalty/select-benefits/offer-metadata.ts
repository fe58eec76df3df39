import type { LevelChoiceBenefit } from '../../core/model/select-benefits';

export interface OfferMetadata {
  amount?: number;
  percentage?: number;
  quantity?: number;
  discountCode?: string;
}

/** The contents of an offer. The service sends some of them as JSON text. If that can't be parsed, the offer counts as empty. */
export function offerMetadata(offer?: LevelChoiceBenefit): OfferMetadata {
  const { amount, percentage, quantity = offer?.quantity, discountCode } = read(offer?.metadata);
  return { amount, percentage, quantity, discountCode };
}

function read(metadata: LevelChoiceBenefit['metadata']): OfferMetadata {
  if (typeof metadata !== 'string') return metadata ?? {};
  try {
    return (JSON.parse(metadata) as OfferMetadata | null) ?? {};
  } catch {
    return {};
  }
}
