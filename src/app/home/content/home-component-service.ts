import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, forkJoin, map, of, timeout } from 'rxjs';
import type * as content from '../../core/cms/cms-content';
import { PromoType } from '../../core/cms/cms-content';
import { fixMarkdownImageUrls } from '../../core/cms/fix-markdown-image-urls';
import { HomeCmsService } from '../../core/cms/home-cms-service';
import { taskAfterPaint } from '../../ui/after-paint';
import { choosePromotions, pickOne } from './choose-promotions';
import { RouteMapService } from './route-map-service';

/** Keeps one slow source from holding back the others. */
const LONGEST_WAIT = 10_000;

type Loaded<T> = T extends Observable<infer Value> ? Value : never;
export type ShownContent = Loaded<ReturnType<HomeComponentService['getShownContent']>>;
export type HomePageData = Loaded<ReturnType<HomeComponentService['getHomePageCMS']>>;

const withWholeAddresses = (banner: content.SinglePromoBannerEntry | undefined) =>
  banner ? fixMarkdownImageUrls(['iconsAndBenefits'], banner) : null;

/** Loads the editors' content for the home page and holds it. What the page shows comes first and is applied as a whole. */
@Injectable({ providedIn: 'root' })
export class HomeComponentService {
  private readonly cms = inject(HomeCmsService);
  private readonly router = inject(Router);
  readonly routeMapService = inject(RouteMapService);
  private readonly afterDrawing = taskAfterPaint();

  readonly singlePromoBanner = signal<content.SinglePromoBannerEntry | null>(null);
  readonly cobrandApplyBanner = signal<content.SinglePromoBannerEntry | null>(null);
  readonly cobrandEarnBanner = signal<content.SinglePromoBannerEntry | null>(null);
  readonly secondaryPromoComponents = signal<readonly content.SecondaryPromo[]>([]);
  readonly ourPerks = signal<readonly content.SecondaryPromo[]>([]);
  readonly cobrandSkinnyBannerCollection = signal<readonly content.CobrandSkinnyBannerEntry[] | null>(null);
  readonly flightSearchMedia = signal<content.FlightSearchMediaEntry | null>(null);
  /** Everything that was loaded, including content that no screen shows. */
  readonly others = signal<Partial<HomePageData>>({});

  /** Calls `done` once there is new content. If every source failed, it doesn't, so that the caller can try again. */
  setUpHomePageCms(done?: (data: ShownContent) => void) {
    this.getShownContent().subscribe((data) => {
      const { fragment: _, ...sources } = data;
      if (Object.values(sources).every((source) => source === null)) return;
      this.setHomePageData(data);
      done?.(data);
      // The rest would hold up the pictures.
      this.afterDrawing(() => this.loadOthers(data));
    });
  }

  /** Loads only what the page shows. */
  getShownContent() {
    return forkJoin({
      singlePromoBanners: inTime(this.cms.getHomeSinglePromoBannerCollection()),
      secondaryPromo: inTime(this.cms.getSecondaryPromoComponentsCollection()),
      ourPerks: inTime(this.cms.getHomeOurPerksCollection()),
      fragment: of(this.router.parseUrl(this.router.url).fragment),
      flightSearchMedia: inTime(this.getFlightSearchVideo()),
      cobrandSkinnyBanners: inTime(this.cms.getCobrandSkinnyBannerCollection()),
    });
  }

  getHomePageCMS(shown = this.getShownContent()) {
    return forkJoin({
      shown,
      searchHeader: inTime(this.cms.getHomePageSearchHeaderCollection()),
      routeMap: inTime(this.cms.getFrontPageRouteMapCollection()),
      aboutUs: inTime(this.cms.getHomeAboutUsCollection()),
      crisisBanner: inTime(this.cms.getCrisisBannerCollection()),
      newsletterSignup: inTime(this.cms.getNewsletterSignupCollection()),
      staticFlightSearchMedia: inTime(this.getStaticFlightSearchMedia()),
    }).pipe(map(({ shown, ...others }) => ({ ...shown, ...others })));
  }

  getFlightSearchVideo() {
    return this.cms.getFlightSearchVideo();
  }

  getStaticFlightSearchMedia() {
    return this.cms.getStaticFlightSearchMedia();
  }

  mountSecondaryPromoComponents(items: readonly content.SecondaryPromo[] | null) {
    return choosePromotions(items, Math.random);
  }

  setHomePageData(data: ShownContent) {
    this.flightSearchMedia.set(data.flightSearchMedia ?? null);
    this.cobrandSkinnyBannerCollection.set(data.cobrandSkinnyBanners);
    this.ourPerks.set(data.ourPerks ?? []);
    this.secondaryPromoComponents.set(this.mountSecondaryPromoComponents(data.secondaryPromo));
    // If the list failed to load, the banners stay as they are.
    if (!data.singlePromoBanners) return;
    this.setCobrandBanners(data.singlePromoBanners);
    const regular = data.singlePromoBanners.filter(({ promoType }) => promoType === PromoType.REGULAR_PROMO);
    this.singlePromoBanner.set(withWholeAddresses(pickOne(regular, Math.random)));
  }

  setCobrandBanners(banners: readonly content.SinglePromoBannerEntry[]) {
    const first = (type: PromoType) => withWholeAddresses(banners.find(({ promoType }) => promoType === type));
    this.cobrandApplyBanner.set(first(PromoType.COBRAND_APPLY));
    this.cobrandEarnBanner.set(first(PromoType.COBRAND_EARN));
  }

  private loadOthers(shown: ShownContent) {
    this.getHomePageCMS(of(shown)).subscribe((all) => {
      this.others.set(all);
      this.loadRouteMap(all.routeMap);
    });
  }

  /** Comes last, because nothing waits for the map and the page works without it. */
  private loadRouteMap(routeMap: HomePageData['routeMap']) {
    const url = routeMap?.routeMapImage?.url;
    if (!url) return;
    this.routeMapService
      .retrieveAndParseRouteMap(url)
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }
}

/** A source that is too slow counts as failed, and a failed source is null. */
const inTime = <T>(source: Observable<T>): Observable<T | null> =>
  source.pipe(
    timeout(LONGEST_WAIT),
    map((value): T | null => value),
    catchError(() => of(null)),
  );
