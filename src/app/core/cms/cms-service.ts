import type { Observable } from 'rxjs';
import type { GraphqlResult } from '../api/graphql-client';

export interface PromoCodeBannerAnswer {
  promoCodeBannerCollection?: {
    items: {
      bannerText?: string | null;
      promoCode?: string | null;
      detailsCollection?: { items: { header?: string | null; paragraphText?: string | null }[] } | null;
    }[];
  } | null;
}

/** Brings the texts and pictures that the airline edits. */
export abstract class CmsService {
  abstract getPromoCodeBanner(): Observable<GraphqlResult<PromoCodeBannerAnswer>>;
}
