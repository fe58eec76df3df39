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

/** The oldest version of the app that still works, and where the next one is. */
export interface PlatformVersion {
  /** The store's page. */
  url: string;
  /** Such as "2.4.0". */
  minVersion: string;
}

/** What a traveller reads whose app is too old. */
export interface AppUpdateInfo {
  title?: string | null;
  message?: string | null;
  updateButtonText?: string | null;
  cancelButtonText?: string | null;
  ios?: PlatformVersion | null;
  android?: PlatformVersion | null;
}

/** Brings the texts and pictures that the airline edits. */
export abstract class CmsService {
  abstract getPromoCodeBanner(): Observable<GraphqlResult<PromoCodeBannerAnswer>>;
  abstract getAppUpdateInfo(id?: string): Observable<AppUpdateInfo | null | undefined>;
}
