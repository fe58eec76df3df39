/*
 * Fetches content for the first screen by pairing each document from `home-queries.ts` with the
 * type of its answer. The getters share a short chain: `first` takes the head of `items`, `items`
 * unpacks `collection`, and `collection` and `entry` send their document through `query`, the one
 * place that calls the client. The home page getters then pass their stream through `orNull`. The
 * class itself keeps no answers.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import type { GraphqlResult } from '../api/graphql-client';
import { CmsConfig } from '../config/config-tokens';
import type { Answer, Collection } from './cms-answers';
import { contentOf, found, orNull } from './cms-answers';
import type { CmsQueryOptions } from './cms-client';
import { CmsClient } from './cms-client';
import type * as content from './cms-content';
import { PromoLocation } from './cms-content';
import * as queries from './home-queries';

/** Reads the editors' content that the first screen shows. `CmsService` has all the rest, which loads with the pages that show it. */
@Injectable({ providedIn: 'root' })
export class HomeCmsService {
  private readonly client = inject(CmsClient);
  protected readonly entries = inject(CmsConfig).entries;

  query<T>(document: string, variables?: object, options?: CmsQueryOptions): Observable<GraphqlResult<T>> {
    return this.client.query(document, variables, options);
  }

  /**
   * Hands over the whole result instead of the items, and without `orNull`: `SkinnyBannerService`
   * picks the message itself, and takes a failure as the sign to keep the last one and ask again
   * later.
   */
  getSkinnyBanner() {
    return this.query<{ skinnyBannerCollection?: Collection<content.SkinnyBannerEntry> | null }>(
      queries.skinnyBannerQuery,
      {},
      { isKept: false },
    );
  }

  /**
   * The default is read at each call, so an `id` given by the caller replaces the configured entry
   * for that call only.
   */
  getAppUpdateInfo(id = this.entries.appUpdate) {
    return this.entry<content.BookingAppUpdate>(queries.bookingAppUpdateQuery, id);
  }

  // The home page

  getHomePageSearchHeaderCollection() {
    return orNull(this.first<content.HomePageSearchHeader>(queries.homePageSearchHeaderCollectionQuery));
  }

  /**
   * The names of these variables must equal the `$` names in the document, because the object is
   * sent as it is. Without arguments it asks for at most 10 banners of the home page.
   */
  getHomeSinglePromoBannerCollection(singlePromoBannerLimit = 10, singlePromoBannerLocation: string = PromoLocation.HOME_PAGE) {
    const variables = { singlePromoBannerLimit, singlePromoBannerLocation };
    return orNull(this.items<content.SinglePromoBannerEntry>(queries.homeSinglePromoBannerCollectionQuery, variables));
  }

  getFrontPageRouteMapCollection() {
    return orNull(this.first<content.FrontPageRouteMap>(queries.frontPageRouteMapCollectionQuery));
  }

  getSecondaryPromoComponentsCollection() {
    return orNull(this.items<content.SecondaryPromo>(queries.secondaryPromoComponentsCollectionQuery));
  }

  /**
   * Shares its type with the secondary promos, but its document doesn't request `restrictionText`,
   * `restrictionLink` or `evergreen`, so these are absent here.
   */
  getHomeOurPerksCollection() {
    return orNull(this.items<content.SecondaryPromo>(queries.homeOurPerksCollectionQuery));
  }

  /**
   * Gives a list, although the document limits it to one entry.
   */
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
    return orNull(this.first<content.FlightSearchMediaEntry>(queries.flightSearchMediaQuery));
  }

  getStaticFlightSearchMedia() {
    return orNull(this.first<content.StaticSearchMedia>(queries.staticSearchMediaQuery));
  }

  getCobrandSkinnyBannerCollection() {
    return orNull(this.items<content.CobrandSkinnyBannerEntry>(queries.cobrandSkinnyBannerCollectionQuery));
  }

  /**
   * An entry that is null in the answer becomes undefined, so callers have one empty value to test
   * for.
   */
  protected entry<T>(document: string, id: string): Observable<T | undefined> {
    return this.query<Answer<T>>(document, { id }).pipe(map((result) => contentOf(result) ?? undefined));
  }

  protected collection<T>(document: string, variables?: object): Observable<Collection<T>> {
    return this.query<Answer<Collection<T>>>(document, variables).pipe(map((result) => found(contentOf(result), 'No collection found')));
  }

  protected items<T>(document: string, variables?: object): Observable<T[]> {
    return this.collection<T>(document, variables).pipe(map(({ items }) => items));
  }

  /**
   * An empty collection gives undefined, not an error: taking the first of `[]` yields nothing.
   */
  protected first<T>(document: string, variables?: object): Observable<T | undefined> {
    return this.items<T>(document, variables).pipe(map(([first]) => first));
  }
}
