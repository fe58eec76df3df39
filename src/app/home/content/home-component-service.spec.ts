import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { NEVER, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import type { SecondaryPromo, SinglePromoBannerEntry } from '../../core/cms/cms-content';
import { PromoType } from '../../core/cms/cms-content';
import { HomeCmsService } from '../../core/cms/home-cms-service';
import { choosePromotions } from './choose-promotions';
import { HomeComponentService } from './home-component-service';
import { routeMapMarkup } from './route-map-markup';

const { REGULAR_PROMO, COBRAND_APPLY, COBRAND_EARN } = PromoType;
const promo = (headerTitle: string, promoType: PromoType, more: SinglePromoBannerEntry = {}): SinglePromoBannerEntry => ({
  headerTitle,
  promoType,
  ...more,
});

/** Sources that aren't passed in count as failed. */
function start(sources: Partial<Record<keyof HomeCmsService, Observable<unknown>>>) {
  const cms = new Proxy(sources, { get: (given, name: keyof HomeCmsService) => () => given[name] ?? of(null) });
  const router = { url: '/tabs/home#our-perks', parseUrl: () => ({ fragment: 'our-perks' }) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: HomeCmsService, useValue: cms },
      { provide: Router, useValue: router },
    ],
  });
  const done = vi.fn();
  const content = TestBed.inject(HomeComponentService);
  content.setUpHomePageCms(done);
  return { content, done, http: TestBed.inject(HttpTestingController) };
}

it('loads the editors’ content', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const content = TestBed.inject(HomeComponentService);
  await new Promise<unknown>((resolve) => content.setUpHomePageCms(resolve));
  expect(content.secondaryPromoComponents().slice(0, 2)).toMatchObject([{ title: 'Up where it’s cool' }, { title: 'City lights' }]);
  expect(content.ourPerks()).toHaveLength(3);
  // The narrow banner already offers the airline's card.
  expect(content.singlePromoBanner()).not.toBeNull();
  expect([content.cobrandApplyBanner(), content.cobrandEarnBanner()]).toEqual([null, null]);
  await vi.waitFor(() => expect(content.routeMapService.svgInteriorHtml()).toMatch(/^<g ><g class="outline" >/));
});

it('ignores a load without any content, so that the page tries again', () => {
  const { content, done } = start({});
  expect(done).not.toHaveBeenCalled();
  expect(content.ourPerks()).toEqual([]);
});

it('shows the rest when a source is slow and the route map fails', async () => {
  vi.useFakeTimers();
  const { content, done, http } = start({
    getSecondaryPromoComponentsCollection: NEVER,
    getHomeOurPerksCollection: of([{ title: 'Room for knees' }]),
    getFrontPageRouteMapCollection: of({ routeMapImage: { url: 'https://pictures.example/map.svg' } }),
  });
  expect(done).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(done).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ fragment: 'our-perks' }));
  await vi.advanceTimersByTimeAsync(500);
  http.expectOne('https://pictures.example/map.svg').error(new ProgressEvent('error'));
  expect([content.ourPerks(), content.routeMapService.svgInteriorHtml()]).toEqual([[{ title: 'Room for knees' }], '']);
});

it('takes the first card promotion for each kind of traveller, and completes the addresses of its pictures', () => {
  const iconsAndBenefits = '![bag](//images.example/bag.svg) A bag';
  const banners = [
    promo('apply', COBRAND_APPLY),
    promo('earn', COBRAND_EARN, { iconsAndBenefits }),
    promo('earn more', COBRAND_EARN),
    promo('sea', REGULAR_PROMO),
  ];
  const { content } = start({ getHomeSinglePromoBannerCollection: of(banners) });
  expect(content.cobrandApplyBanner()?.headerTitle).toBe('apply');
  expect(content.cobrandEarnBanner()).toMatchObject({
    headerTitle: 'earn',
    iconsAndBenefits: '![bag](https://images.example/bag.svg) A bag',
  });
  expect(content.singlePromoBanner()?.headerTitle).toBe('sea');
  expect(banners[1]!.iconsAndBenefits).toBe(iconsAndBenefits);
});

it.each([
  ['a b', '', ''],
  ['A B C', 'last', 'C B A'],
  ['a b c d e F G', 'first', 'a b c'],
  ['a b c d e F G', 'last', 'e d c'],
  ['F a G b H', 'last', 'a b H'],
])('chooses from "%s" (capitals are evergreen), drawing the %s: "%s"', (all, drawn, chosen) => {
  const items: SecondaryPromo[] = all.split(' ').map((title) => ({ title, evergreen: title === title.toUpperCase() }));
  const titles = choosePromotions(items, () => (drawn === 'last' ? 0.999 : 0)).map(({ title }) => title);
  expect(titles.join(' ')).toBe(chosen);
});

it.each([
  [
    '<svg><g id="map" ><g id="label_12" ><path id="route BOS" d="M0 0"></path></g></g></svg>',
    '<g ><g class="label" ><path class="BOS" d="M0 0"></path></g></g>',
  ],
  [
    '<g id="a" ><g id="stop new" ></g><g id="stop new-york" ></g><g id="x newport" ></g></g>',
    '<g ><g class="stop" ></g><g class="stop new-york" ></g><g class="xport" ></g></g>',
  ],
  ['<g id="a" ><text >Boston</text></g>', ''],
  ['<g id="a" ><path/></g>', ''],
  ['<g id="a" ><path\n d="M0 0"></path></g>', ''],
  ['<g id="a" onclick="alert(1)"></g>', ''],
  ['<g id="a" ><path \tonLoad = "alert(1)"></path></g>', ''],
  ['<g id="a>" onclick="alert(1)"></g>', ''],
  ['<g id="a" ><path d=""onclick="alert(1)"></path></g>', ''],
  ['nothing', ''],
])('accepts a route map only if it consists of plain shapes: %s', (svg, markup) => expect(routeMapMarkup(svg)).toBe(markup));
