import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, map, of, take, tap } from 'rxjs';
import type { GraphqlResult } from '../api/graphql-client';
import { CmsConfig } from '../config/config-tokens';
import type { CmsQueryOptions } from './cms-client';
import { CmsClient } from './cms-client';
import type * as content from './cms-content';
import { PromoLocation, PromoType } from './cms-content';
import { CmsMetadataService } from './cms-metadata-service';
import * as queries from './cms-queries';

/** Each query requests one field. */
type Answer<T> = Partial<Record<string, T | null>>;
const contentOf = <T>({ data }: GraphqlResult<Answer<T>>) => Object.values(data ?? {})[0];

interface Collection<T> {
  items: T[];
}

/** The home page waits for all of its content together, so failed content is left out. */
const orNull = <T>(load: Observable<T>): Observable<T | null> =>
  load.pipe(
    take(1),
    catchError(() => of(null)),
    defaultIfEmpty(null),
  );

/** Reads all content that editors write. Failures reach the caller, except for the home page's content. */
@Injectable({ providedIn: 'root' })
export class CmsService {
  private readonly client = inject(CmsClient);
  private readonly metadata = inject(CmsMetadataService);
  private readonly router = inject(Router);
  private readonly entries = inject(CmsConfig).entries;

  query<T>(document: string, variables?: object, options?: CmsQueryOptions): Observable<GraphqlResult<T>> {
    return this.client.query(document, variables, options);
  }

  // Banners, promotions and notices

  getSkinnyBanner() {
    return this.query<{ skinnyBannerCollection?: Collection<content.SkinnyBanner> | null }>(queries.skinnyBannerQuery);
  }

  getPromoCodeBanner() {
    return this.query<{ promoCodeBannerCollection?: Collection<content.PromoCodeBanner> | null }>(queries.promoCodeBannerQuery);
  }

  getSinglePromoBanner(promoLocation = PromoLocation.HOME_PAGE, promoType = PromoType.REGULAR_PROMO, limit = 10) {
    const variables = { promoLocation, promoType, limit };
    return this.first<content.SinglePromoBanner>(queries.singlePromoBannerCollectionQuery, variables);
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
    const [id, testId] = isCardHolder ? [cobrandForCardholders, cobrandForCardholdersTest] : [cobrandForOthers, cobrandForOthersTest];
    return this.entry<content.Cobrand5050>(queries.cobrand5050ComponentQuery, isNonProduction ? testId : id).pipe(
      map((entry) => found(entry, 'No cobrand 50/50 found')),
    );
  }

  getAppUpdateInfo(id = this.entries.appUpdate) {
    return this.entry<content.BookingAppUpdate>(queries.bookingAppUpdateQuery, id);
  }

  // Whole pages, which also set the document's metadata

  /** Returns the page even if some of its linked content is missing. */
  getLandingPageBySlug(slug: string) {
    const options = { errorPolicy: 'all' } as const;
    const load = this.query<Answer<Collection<content.LandingPage>>>(queries.getLandingPageBySlugQuery, { slug }, options);
    return this.describingPage(load.pipe(map((result) => found(contentOf(result)?.items[0], 'No landing page found'))));
  }

  getLandingPageByEntryId(id: string) {
    const load = this.entry<content.LandingPage>(queries.getLandingPageByEntryIdQuery, id);
    return this.describingPage(load.pipe(map((page) => found(page, 'No landing page found'))));
  }

  applyPageMetadata(entry: content.PageEntry | null | undefined, url: string) {
    if (entry) this.metadata.setContentfulEntryMetadata(entry, url);
  }

  // The home page

  getHomePageSearchHeaderCollection() {
    return orNull(this.first<content.HomePageSearchHeader>(queries.homePageSearchHeaderCollectionQuery));
  }

  getHomeSinglePromoBannerCollection(singlePromoBannerLimit = 10, singlePromoBannerLocation: string = PromoLocation.HOME_PAGE) {
    const variables = { singlePromoBannerLimit, singlePromoBannerLocation };
    return orNull(this.items<content.SinglePromoBanner>(queries.homeSinglePromoBannerCollectionQuery, variables));
  }

  getFrontPageRouteMapCollection() {
    return orNull(this.first<content.FrontPageRouteMap>(queries.frontPageRouteMapCollectionQuery));
  }

  getSecondaryPromoComponentsCollection() {
    return orNull(this.items<content.SecondaryPromo>(queries.secondaryPromoComponentsCollectionQuery));
  }

  getHomeOurPerksCollection() {
    return orNull(this.items<content.SecondaryPromo>(queries.homeOurPerksCollectionQuery));
  }

  getHomeAboutUsCollection() {
    return orNull(this.items<content.HomeAboutUs>(queries.homeAboutUsCollectionQuery));
  }

  getCrisisBannerCollection() {
    return orNull(this.first<content.CrisisBanner>(queries.crisisBannerCollectionQuery));
  }

  getNewsletterSignupCollection() {
    return orNull(this.first<content.NewsletterSignup>(queries.newsletterSignupCollectionQuery));
  }

  getFlightSearchVideo() {
    return orNull(this.first<content.FlightSearchMedia>(queries.flightSearchMediaQuery));
  }

  getStaticFlightSearchMedia() {
    return orNull(this.first<content.StaticSearchMedia>(queries.staticSearchMediaQuery));
  }

  getCobrandSkinnyBannerCollection() {
    return orNull(this.items<content.CobrandSkinnyBanner>(queries.cobrandSkinnyBannerCollectionQuery));
  }

  // Content that no screen shows yet

  getErrorPage() {
    return orNull(this.first<object>(queries.errorPageQuery, { limit: 1 }));
  }

  getDestinationPostcards(): Observable<content.Postcard[]> {
    const toPostcards = (images: PostcardImage[]) =>
      images.flatMap(({ stationCode, mobileImage, image }) =>
        stationCode ? [{ airport: stationCode, city: null, largeUrl: mobileImage?.url ?? null, smallUrl: image?.url ?? null }] : [],
      );
    return orNull(this.items<PostcardImage>(queries.postcardImagesQuery).pipe(map(toPostcards))).pipe(map((postcards) => postcards ?? []));
  }

  getArticle(id: string) {
    return this.query<Answer<object>>(queries.articleQuery, { id });
  }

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

  private getHomeAboutUsMostRecent(promotionType: PromoType) {
    return this.first<content.HomeAboutUs>(queries.homeAboutUsMostRecentQuery, { promotionType });
  }

  private entry<T>(document: string, id: string): Observable<T | undefined> {
    return this.query<Answer<T>>(document, { id }).pipe(map((result) => contentOf(result) ?? undefined));
  }

  private collection<T>(document: string, variables?: object): Observable<Collection<T>> {
    return this.query<Answer<Collection<T>>>(document, variables).pipe(map((result) => found(contentOf(result), 'No collection found')));
  }

  private items<T>(document: string, variables?: object): Observable<T[]> {
    return this.collection<T>(document, variables).pipe(map(({ items }) => items));
  }

  private first<T>(document: string, variables?: object): Observable<T | undefined> {
    return this.items<T>(document, variables).pipe(map(([first]) => first));
  }

  /** Describes the page that requested the content, even if the traveller has left it when the content arrives. */
  private describingPage<T extends content.PageEntry | undefined>(load: Observable<T>): Observable<T> {
    const { url } = this.router;
    return load.pipe(tap((entry) => this.applyPageMetadata(entry, url)));
  }
}

interface PostcardImage {
  stationCode?: string | null;
  image?: content.CmsAsset | null;
  mobileImage?: content.CmsAsset | null;
}

function found<T>(entry: T | null | undefined, otherwise: string): T {
  if (!entry) throw new Error(otherwise);
  return entry;
}
