import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withRouterConfig } from '@angular/router';
import { PageHistory } from '../header/page-history';
import { FlowNavigation } from './flow-navigation';

const [HOME, PAYMENT] = ['/tabs/home', '/tabs/booking/payment'];
const step = { route: PAYMENT, keepQuery: false };

async function visit(...pages: string[]) {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }], withRouterConfig({ canceledNavigationResolution: 'computed' }))],
  });
  TestBed.inject(PageHistory);
  const router = TestBed.inject(Router);
  router.initialNavigation();
  const go = async (...urls: string[]) => {
    for (const url of urls) await router.navigateByUrl(url);
  };
  await go(...pages);
  const back = () => TestBed.inject(Location).back();
  return { router, go, back, next: TestBed.inject(FlowNavigation) };
}

it('leaves nothing in the history after edits that were begun on the payment page', async () => {
  const { router, go, back, next } = await visit(HOME, PAYMENT, '/tabs/booking/seats?flow=quickEdit');
  expect(await next.open(step)).toBe(true);
  expect(router.url).toBe(PAYMENT);
  await go('/tabs/booking/extras?flow=quickEdit', '/tabs/booking/hotels?flow=quickEdit');
  await next.open(step);
  expect(router.url).toBe(PAYMENT);
  back();
  await vi.waitFor(() => expect(router.url).toBe(HOME));
});

it('replaces an edited page if the payment page is not known to be behind it', async () => {
  const { router, back, next } = await visit(HOME, '/tabs/booking/seats?flow=quickEdit');
  await next.open(step);
  expect(router.url).toBe(PAYMENT);
  back();
  await vi.waitFor(() => expect(router.url).toBe(HOME));
});

it('moves on in a new booking, also to a page that was open earlier', async () => {
  const { router, back, next } = await visit(PAYMENT, HOME, '/tabs/booking/extras?origin=BOS');
  await next.open({ ...step, keepQuery: true });
  expect(router.url).toBe(`${PAYMENT}?origin=BOS`);
  back();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/extras?origin=BOS'));
});
