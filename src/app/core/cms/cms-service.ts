/*
 * Gives each kind of editorial content a method that picks the document, its variables and how far
 * the answer is unwrapped. Of the inherited helpers, query hands on the whole answer, items a
 * list, and first and entry a single entry. Landing pages and news articles also pass through
 * describingPage, which writes their metadata to the document's head as they arrive. Where a
 * screen cannot do without the entry, found turns its absence into an error.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { map, tap } from 'rxjs';
import type { Answer, Collection } from './cms-answers';
import { contentOf, found, orNull } from './cms-answers';
import type * as content from './cms-content';
import { PromoLocation, PromoType } from './cms-content';
import { CmsMetadataService } from './cms-metadata-service';
import * as queries from './cms-queries';
import { HomeCmsService } from './home-cms-service';

/** Reads all content that editors write. Failures reach the caller, except for the home page's content. */
@Injectable({ providedIn: 'root' })
export class CmsService extends HomeCmsService {
  private readonly metadata = inject(CmsMetadataService);
  private readonly router = inject(Router);

  // Banners and promotions

  getPromoCodeBanner() {
    // Callers get the answer still wrapped, and read the banner from
    // data.promoCodeBannerCollection.items.
    return this.query<{ promoCodeBannerCollection?: Collection<content.PromoCodeBannerEntry> | null }>(queries.promoCodeBannerQuery);
  }

  /**
   * Without arguments this looks for a regular promotion on the home page. Up to ten banners are
   * requested, but a single one is returned.
   */
  getSinglePromoBanner(promoLocation = PromoLocation.HOME_PAGE, promoType = PromoType.REGULAR_PROMO, limit = 10) {
    const variables = { promoLocation, promoType, limit };
    return this.first<content.SinglePromoBannerEntry>(queries.singlePromoBannerCollectionQuery, variables);
  }

  getAvailabilityPromoBannerCollection() {
    return this.items<content.AvailabilityPromo>(queries.availabilityPromoCollectionQuery);
  }

  getCobrandPaymentPageContent() {
    return this.items<content.CobrandPaymentPageContent>(queries.cobrandPaymentPageCollectionQuery);
  }

  /** The content about the airline's card on the loyalty dashboard. */
  getDashboardCobrand(isCardHolder: boolean, isNonProduction: boolean) {
    const { cobrandForCardholders, cobrandForCardholdersTest, cobrandForOthers, cobrandForOthersTest } = this.entries;
    // Chooses the pair of ids by cardholder first, and the environment then picks from the pair. A
    // cardholder in production gets cobrandForCardholders, and anyone else outside production gets
    // cobrandForOthersTest.
    const [id, testId] = isCardHolder ? [cobrandForCardholders, cobrandForCardholdersTest] : [cobrandForOthers, cobrandForOthersTest];
    return this.entry<content.Cobrand5050>(queries.cobrand5050ComponentQuery, isNonProduction ? testId : id).pipe(
      map((entry) => found(entry, 'No cobrand 50/50 found')),
    );
  }

  // Whole pages, which also set the document's metadata

  /** Returns the page even if some of its linked content is missing. */
  getLandingPageBySlug(slug: string) {
    // Keeps the data that arrives together with errors. Under the default policy one broken link
    // would cost the whole page, as it does in getLandingPageByEntryId.
    const options = { errorPolicy: 'all' } as const;
    const load = this.query<Answer<Collection<content.LandingPageEntry>>>(queries.getLandingPageBySlugQuery, { slug }, options);
    // Covers both an answer without content and an empty list. The error arises before
    // describingPage sees a value, so the head keeps its current metadata.
    return this.describingPage(load.pipe(map((result) => found(contentOf(result)?.items[0], 'No landing page found'))));
  }

  getLandingPageByEntryId(id: string) {
    const load = this.entry<content.LandingPageEntry>(queries.getLandingPageByEntryIdQuery, id);
    return this.describingPage(load.pipe(map((page) => found(page, 'No landing page found'))));
  }

  /**
   * A news article that does not exist arrives here as an empty value, and the head is then left
   * alone.
   */
  applyPageMetadata(entry: content.PageEntry | null | undefined, url: string) {
    if (entry) this.metadata.setContentfulEntryMetadata(entry, url);
  }

  // Content that no screen shows yet

  getErrorPage() {
    // A failed read ends as null, so whoever shows the error page does not have to handle another
    // error.
    return orNull(this.first<object>(queries.errorPageQuery, { limit: 1 }));
  }

  getDestinationPostcards(): Observable<content.Postcard[]> {
    // An image without a station code is dropped, as its empty list adds nothing: three images,
    // one without a code, make two postcards. A missing picture only leaves its address null. The
    // mobile image supplies the large address and the other image the small one.
    const toPostcards = (images: PostcardImage[]) =>
      images.flatMap(({ stationCode, mobileImage, image }) =>
        stationCode ? [{ airport: stationCode, city: null, largeUrl: mobileImage?.url ?? null, smallUrl: image?.url ?? null }] : [],
      );
    // Replaces null after a failed read with an empty list, so callers can loop over the result
    // either way.
    return orNull(this.items<PostcardImage>(queries.postcardImagesQuery).pipe(map(toPostcards))).pipe(map((postcards) => postcards ?? []));
  }

  getArticle(id: string) {
    return this.query<Answer<object>>(queries.articleQuery, { id });
  }

  /**
   * The default is taken from the configured entries at the time of the call, and also applies if
   * undefined is passed.
   */
  getAppAd(id = this.entries.appAd) {
    return this.query<Answer<object>>(queries.appAdQuery, { id });
  }

  getOptInEmail() {
    return this.query<Answer<object>>(queries.emailSignUpQuery, { id: this.entries.emailSignUp });
  }

  getFleetInfoLite() {
    return this.query<Answer<Collection<object>>>(queries.aircraftConfigCollectionQuery, { limit: 5 });
  }

  getAircraftLayout(id: string) {
    return this.query<Answer<object>>(queries.aircraftLayoutQuery, { id });
  }

  getNewsArticleById(id: string) {
    // Unlike the landing pages, a missing article is no error here. The caller receives the empty
    // value and has to check for it.
    return this.describingPage(this.entry<content.PageEntry>(queries.newsArticleByIdQuery, id));
  }

  getNewsArticleBySlug(slug: string) {
    return this.describingPage(this.first<content.PageEntry>(queries.newsArticleBySlugQuery, { slug }));
  }

  getNewsArticles() {
    return this.items<object>(queries.newsArticleCollectionQuery);
  }

  getSupportFooter() {
    return this.collection<object>(queries.supportFooterQuery);
  }

  getPostcardImageByStationCode(stationCode: string) {
    const load = this.first<PostcardImage>(queries.postcardImageByStationCodeQuery, { stationCode });
    // Turns undefined into null, so callers have one value to test for when a station has no
    // postcard.
    return load.pipe(map((image) => image ?? null));
  }

  getDynamicRouteMapData() {
    return this.first<object>(queries.dynamicRouteMapQuery);
  }

  getHomeAboutUsEarnMostRecent() {
    return this.getHomeAboutUsMostRecent(PromoType.COBRAND_EARN);
  }

  getHomeAboutUsApplyMostRecent() {
    return this.getHomeAboutUsMostRecent(PromoType.COBRAND_APPLY);
  }

  getProfileHeaderPromo() {
    return this.first<object>(queries.profileHeaderPromoQuery);
  }

  /**
   * The key has to be spelled like the document's $promotionType, a required variable without
   * which the CMS rejects the request.
   */
  private getHomeAboutUsMostRecent(promotionType: PromoType) {
    return this.first<content.HomeAboutUs>(queries.homeAboutUsMostRecentQuery, { promotionType });
  }

  /** Describes the page that requested the content, even if the traveller has left it when the content arrives. */
  private describingPage<T extends content.PageEntry | undefined>(load: Observable<T>): Observable<T> {
    // Read here and not inside tap, because by the time the entry arrives the router may already
    // hold the next page's address.
    const { url } = this.router;
    // The entry passes through unchanged. An exception thrown while writing the metadata would,
    // however, fail the load itself.
    return load.pipe(tap((entry) => this.applyPageMetadata(entry, url)));
  }
}

/**
 * Fits the answers of both postcard queries. Editors may leave any field empty, so readers have to
 * allow for null as well as undefined.
 */
interface PostcardImage {
  stationCode?: string | null;
  image?: content.CmsAsset | null;
  mobileImage?: content.CmsAsset | null;
}
