/*
 * Runs CmsService against a TestAirline that answers its requests, and checks what callers
 * receive, what is requested again and what ends up in the document's head. start builds a new
 * airline and service for a test. trouble makes a named operation fail, and calls lists the
 * requests made so far. Content for the home page comes back empty after a failure, whereas a
 * landing page rejects, and separate tests hold each behaviour in place.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom, forkJoin, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { GraphqlClient } from '../api/graphql-client';
import { PromoLocation, PromoType } from './cms-content';
import { bundleCollectionQuery } from './cms-queries';
import { CmsService } from './cms-service';

/**
 * The extra providers come last because Angular uses the last one given for a token, which lets a
 * test replace what the airline provides. The wildcard route accepts any address without needing a
 * component.
 */
function start(providers: unknown[] = []) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, provideRouter([{ path: '**', children: [] }]), providers] });
  return { airline, service: TestBed.inject(CmsService) };
}

it('reads everything that the screens show', async () => {
  const { service } = start();
  // forkJoin waits for all reads to complete and fails as soon as one does, so a single broken
  // query fails the test.
  const content = await firstValueFrom(
    forkJoin({
      skinnyBanner: service.getSkinnyBanner(),
      promoCodeBanner: service.getPromoCodeBanner(),
      bundles: service.query(bundleCollectionQuery),
      onboardPromo: service.getSinglePromoBanner(PromoLocation.INFLIGHT_PAGE, PromoType.COBRAND_APPLY),
      availabilityPromo: service.getAvailabilityPromoBannerCollection(),
      paymentPage: service.getCobrandPaymentPageContent(),
      dashboard: service.getDashboardCobrand(true, false),
      appUpdate: service.getAppUpdateInfo(),
    }),
  );
  // An empty object matches any entry, while the length of each list still has to agree. The
  // dashboard was asked for a cardholder in production, hence the entry cobrandForCardholders.
  expect(content).toMatchObject({
    skinnyBanner: { data: { skinnyBannerCollection: { items: [{ operationalAlert: false }, { relevantStations: 'DEN,COS' }] } } },
    promoCodeBanner: { data: { promoCodeBannerCollection: { items: [{ promoCode: 'SKY20', detailsCollection: { items: [{}, {}] } }] } } },
    bundles: { data: { bundleModalCollection: { items: [{ bundleType: 'No Flex Fare' }, {}, {}, {}] } } },
    onboardPromo: { offerId: 'inflight' },
    availabilityPromo: [{ promoType: 'COBRAND_APPLY' }, { promoType: 'COBRAND_EARN' }],
    paymentPage: [{ contentState: 'APPLY' }, {}, {}, {}, {}],
    dashboard: { entryTitle: 'cobrandForCardholders', title: { json: { nodeType: 'document' } } },
    appUpdate: { ios: { minVersion: '1.0.0' } },
  });
});

/**
 * Builds new observables on each call, so that a second call shows what the service kept from the
 * first. The keys serve as the names of missing content.
 */
const homeSources = (service: CmsService) =>
  forkJoin({
    searchHeader: service.getHomePageSearchHeaderCollection(),
    singlePromoBanners: service.getHomeSinglePromoBannerCollection(),
    routeMap: service.getFrontPageRouteMapCollection(),
    secondaryPromos: service.getSecondaryPromoComponentsCollection(),
    ourPerks: service.getHomeOurPerksCollection(),
    aboutUs: service.getHomeAboutUsCollection(),
    crisisBanner: service.getCrisisBannerCollection(),
    newsletterSignup: service.getNewsletterSignupCollection(),
    flightSearchMedia: service.getFlightSearchVideo(),
    staticSearchMedia: service.getStaticFlightSearchMedia(),
    cobrandSkinnyBanners: service.getCobrandSkinnyBannerCollection(),
  });

it('leaves failed content out of the home page, and requests only that again', async () => {
  const { airline, service } = start();
  // Covers both an error status and a lost connection. Each affects the first read only, as the
  // second one succeeds.
  await airline.trouble({ operation: 'homeOurPerksCollection', status: 503 });
  await airline.trouble({ operation: 'crisisBannerCollection', lost: true });
  const first = await firstValueFrom(homeSources(service));
  // Keeps the names whose content came back empty, in the order of homeSources.
  const missing = Object.entries(first).flatMap(([name, content]) => (content ? [] : [name]));
  expect(missing).toEqual(['ourPerks', 'crisisBanner']);
  const before = await airline.calls();
  const second = await firstValueFrom(homeSources(service));
  expect(second).toMatchObject({ ourPerks: [{ title: 'Plans change' }, {}, {}], crisisBanner: { display: false } });
  // Skips the calls counted before the second read, which leaves just the repeated ones. They are
  // sorted below because their order does not matter.
  const asked = (await airline.calls()).slice(before.length).map(({ operation }) => operation);
  expect(asked.sort()).toEqual(['crisisBannerCollection', 'homeOurPerksCollection']);
});

it('returns a copy to each caller, so that one may sort it', async () => {
  const { airline, service } = start();
  const [first, second] = await firstValueFrom(forkJoin([service.getHomeOurPerksCollection(), service.getHomeOurPerksCollection()]));
  // Reversing tests that the list itself is a copy, and changing a title tests the same for the
  // entries in it. A copy of the list alone would fail the second check.
  first!.reverse();
  first![0]!.title = 'changed';
  expect(second).not.toContainEqual(expect.objectContaining({ title: 'changed' }));
  // A later read still matches the unchanged copy, and one request has served all three reads.
  expect(await firstValueFrom(service.getHomeOurPerksCollection())).toEqual(second);
  expect(await airline.calls('homeOurPerksCollection')).toHaveLength(1);
});

it('describes the page that requested a landing page', async () => {
  const { service } = start();
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/tabs/page/wifi?from=home#top');
  // The observable is created on the wifi page but subscribed to only after the traveller has
  // moved on. The canonical address below still has to be that of the wifi page, so the URL must
  // be read when the method is called.
  const load = service.getLandingPageBySlug('connect-to-wifi');
  await router.navigateByUrl('/tabs/elsewhere');
  const page = await firstValueFrom(load);
  expect(page.landingPageSubcomponentsCollection?.items.map((block) => block?.__typename)).toEqual([
    'TextSectionComponent',
    'FiftyFiftyComponent',
  ]);
  expect(document.title).toBe(`${page.seoMetadata?.pageTitle} | Tavro Airways`);
  expect(document.querySelector('link[rel="canonical"]')?.getAttribute('href')).toBe('https://www.tavroairways.example/tabs/page/wifi');
  // Both queries share one selection, which is why the two pages can be compared as a whole.
  expect(await firstValueFrom(service.getLandingPageByEntryId('connectToWifiLandingPage'))).toEqual(page);
});

it('fails when there is no landing page, or no connection', async () => {
  const { airline, service } = start();
  await expect(firstValueFrom(service.getLandingPageBySlug('nowhere'))).rejects.toThrow('No landing page found');
  await expect(firstValueFrom(service.getLandingPageByEntryId('nowhere'))).rejects.toThrow('No landing page found');
  // By slug, a lost connection ends in the same message as an unknown page. The read after it
  // succeeds, so the failure was not kept.
  await airline.trouble({ operation: 'getLandingPageBySlug', lost: true });
  await expect(firstValueFrom(service.getLandingPageBySlug('connect-to-wifi'))).rejects.toThrow('No landing page found');
  expect(await firstValueFrom(service.getLandingPageBySlug('connect-to-wifi'))).toBeTruthy();
});

it('returns a page with a broken link by its slug, but not by its id', async () => {
  const page = { headerTitle: 'Half of it' };
  const errors = [{ message: 'A link cannot be resolved' }];
  // Both answers carry data as well as errors, so only the way of reading them differs. They are
  // handed out in turn, and the calls below have to keep this order: slug first, then id.
  const answers = [{ landingPageCollection: { items: [page] } }, { landingPage: page }];
  const { service } = start([{ provide: GraphqlClient, useValue: { send: () => of({ data: answers.shift(), errors }) } }]);
  expect(await firstValueFrom(service.getLandingPageBySlug('a'))).toEqual(page);
  await expect(firstValueFrom(service.getLandingPageByEntryId('a'))).rejects.toThrow('A link cannot be resolved');
});
