import type { LevelChoiceBenefit } from '../../core/model/select-benefits';

export interface OfferMetadata {
  amount?: number;
  percentage?: number;
  quantity?: number;
  discountCode?: string;
}

/** What an offer holds. The service tells some of it as a text, and one that can't be read as good as nothing. */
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
