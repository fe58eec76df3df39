import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import dayjs from 'dayjs';
import { firstValueFrom, lastValueFrom, NEVER, of, throwError } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import type { FlightForSale } from '../../../../testing/availability';
import { anAvailability } from '../../../../testing/availability';
import { comeBackAfter } from '../../../../testing/page-visit';
import { recordEvents } from '../../../../testing/recorded-events';
import { shownText } from '../../../../testing/shown-text';
import { TestFlags } from '../../../../testing/test-flags';
import { AvailabilityService } from '../../../core/availability/availability-service';
import type { ExternalReferral } from '../../../core/booking/booking-commit-service';
import { PromoCodeService } from '../../../core/booking/promo-code-service';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { keepTickedCompanions, keepTickedInfants, tickedCompanions } from '../../../core/guests/ticked-companions';
import type { Profile } from '../../../core/model/account';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { inCurrency } from '../../../core/model/flights/availability-request';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import type { DeviceKey } from '../../../platform/storage/storage-keys';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { buildWithParams } from '../availability/build-with-params';
import { EditSearchService } from '../edit-search-service';
import { getSelectedFare } from '../fares/available-fares';
import { LowFareService } from '../low-fares/low-fare-service';
import { FLIGHT_GONE } from '../notices/changed-choice';
import { AvailabilitySelectionService } from '../sale/availability-selection-service';
import { AvailabilityPage } from './availability-page';

const { MonetaryOnly, PointsOnly } = LoyaltyFilter;
const prices = { noFlex: 80, branded: 95, bundles: { EZU: 0, BZU: 110 } };
const out: FlightForSale[] = ['morning', 'noon'].map((key) => ({ ...prices, key }));
const back: FlightForSale[] = [{ ...prices, key: 'home', origin: 'DEN', destination: 'BOS', departure: '2030-03-09T10:00:00' }];
const days = ['2030-03-05', '2030-03-06', '2030-03-09', '2030-03-10'].map((date) => ({ date, available: 4, price: 80 }));

const address = '?origin=BOS&destination=DEN&beginDate=2030-03-05&endDate=2030-03-09';
const ways = ['/tabs/booking/availability/outbound', '/tabs/booking/availability/return'] as const;
const [outbound, inbound] = ways;

async function start(flags: Partial<Record<FeatureFlag, unknown>> = {}) {
  const airline = new TestAirline();
  const getAvailability = vi.fn<AvailabilityService['getAvailability']>(() => {
    const found = anAvailability(out, back);
    TestBed.inject(StoreService).availabilitySubject.next(found);
    return of(found);
  });
  const events = recordEvents();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      events.provider,
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      new TestFlags(flags).provider,
      provideRouter(['outbound', 'return'].map((path) => ({ path: `tabs/booking/availability/${path}`, component: AvailabilityPage }))),
      { provide: AvailabilityService, useValue: { getAvailability } },
      { provide: LowFareService, useValue: { getLowFaresEstimate: () => of({ data: { lowfareEstimate: { lowFares: days } } }) } },
      { provide: PromoCodeService, useValue: { promoCodeBannerData$: of({ bannerText: '20% off!', promoCode: 'SKY20', details: [] }) } },
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification } },
      { provide: BrowserService, useValue: {} },
    ],
  });
  // The return page needs an outbound flight.
  await keep(AppStorageKey.OutboundFlightKey, { journeyKey: 'morning' });
  const harness = await RouterTestingHarness.create();
  const element = () => harness.routeNativeElement!;
  const text = () => shownText(element());
  const settled = async () => {
    await vi.waitFor(() => expect(text()).not.toContain('Loading...'));
    await harness.fixture.whenStable();
  };
  /** Enters the page the way Ionic does. */
  const enter = async (url: string) => {
    const page = await harness.navigateByUrl(url, AvailabilityPage);
    element().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    page.ionViewWillEnter();
    return page;
  };
  const visit = async (url: string) => {
    const page = await enter(url);
    await settled();
    return page;
  };
  const press = async (name: string) => {
    const button = [...element().querySelectorAll('button')].find(({ textContent }) =>
      textContent.replaceAll('\u00a0', ' ').includes(name),
    );
    button!.click();
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve, 20)));
    await settled();
  };
  const search = TestBed.inject(AvailabilityHelperService);
  const asked = () => getAvailability.mock.calls.map(([{ beginDate, endDate }]) => [beginDate, endDate]);
  return { airline, events, showNotification, getAvailability, element, settled, enter, visit, press, text, search, asked };
}
const keep = (key: DeviceKey, value: unknown) => firstValueFrom(TestBed.inject(StorageService).setItem(key, value));
const onDevice = () => firstValueFrom(TestBed.inject(StorageService).getItem<AvailabilityRequest>(AppStorageKey.AvailabilityRequest));

it('searches again on every visit, but not after it is left', async () => {
  const { visit, asked, text } = await start();
  const page = await visit(outbound + address);
  expect(text()).toContain('BOS → DEN · 1 Guest');
  page.ionViewWillLeave();
  page.ionViewWillEnter();
  expect(asked()).toHaveLength(2);
  page.ionViewWillLeave();
  await TestBed.inject(Router).navigateByUrl(`${outbound}${address}&infantCount=1`);
  expect(asked()).toHaveLength(2);
});

it('searches again behind the shown flights when the traveller comes back to the app after half an hour', async () => {
  const { visit, asked, text, getAvailability, settled, element } = await start();
  await visit(outbound + address);
  element().dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settled();
  const [before, shown] = [asked().length, text()];
  comeBackAfter(29);
  expect(asked()).toHaveLength(before);
  getAvailability.mockReturnValueOnce(throwError(() => new Error('503')));
  comeBackAfter(31);
  await vi.waitFor(() => expect(asked()).toHaveLength(before + 1));
  await settled();
  expect(text()).toBe(shown);
  getAvailability.mockReturnValueOnce(of(anAvailability(out.slice(1), back)));
  comeBackAfter(31);
  await vi.waitFor(() => expect(asked()).toHaveLength(before + 2));
  await settled();
  const count = (page: string) => page.split('Flight Details').length - 1;
  expect([count(shown), count(text())]).toEqual([2, 1]);

  // By now, the outbound flight's day has passed.
  comeBackAfter((Date.parse('2030-03-06T12:00') - Date.now()) / 60_000);
  await settled();
  expect(asked().at(-1)).toEqual(['2030-03-20', '2030-03-27']);
});

it('shows its own search again after the traveller looked at other flights for a booked trip on the same route', async () => {
  const { visit, asked, search } = await start();
  const page = await visit(outbound + address);
  search.outbound.choose(search.outbound.journeys()[0]);
  page.ionViewWillLeave();
  const booked = buildWithParams({ origin: 'BOS', destination: 'DEN', beginDate: '2030-06-01', endDate: '2030-06-04' });
  await lastValueFrom(search.setUp(booked, { passengerKeys: ['a'] }));
  search.outbound.choose(search.outbound.journeys()[0]);
  expect(TestBed.inject(AvailabilitySelectionService).hasRequiredDataForBundleSelection(true)).toBe(false);
  page.ionViewWillEnter();
  await vi.waitFor(() => expect(asked().at(-1)).toEqual(['2030-03-05', '2030-03-09']));
  expect(search.outbound.fare()).toBeNull();
});

it.each(ways)('shows on %s that a day is sold out, or that the search failed and can be repeated', async (way) => {
  const { visit, press, text, events, getAvailability } = await start();
  const [soldOut, failed] = ['Flights are sold out for this day', "Oops, we weren't able to find any flights. Please try again."];
  // Only the direction shown matters.
  getAvailability.mockReturnValueOnce(of(way === outbound ? anAvailability([], back) : anAvailability(out)));
  await visit(way + address);
  expect(text()).toMatch(way === outbound ? /for this day Wed, Mar 6 \$80 Edit/ : /for this day Wed, Mar 6 \$80 Sun, Mar 10 \$80 Edit/);
  getAvailability.mockReturnValueOnce(throwError(() => new Error('offline')));
  await press(way === outbound ? 'Mar 6' : 'Mar 10');
  expect(text()).toContain(failed);
  expect(text()).not.toContain(soldOut);
  await press('Try Again');
  expect(text()).toContain('Prices from $80 Select Flight');
  const reported = events.sent.filter(({ event }) => event === 'flights_unavailable');
  expect(reported).toMatchObject([{ flight_direction: way === outbound ? 'outbound' : 'inbound' }]);
});

it('leads to the search form if there is no search to repeat', async () => {
  const { visit, press, text } = await start();
  const edit = vi.spyOn(TestBed.inject(EditSearchService), 'editSearchCriteria').mockReturnValue();
  await visit(outbound);
  expect(text()).toContain("Oops, we weren't able to find any flights.");
  await press('Try Again');
  expect(edit).toHaveBeenCalledOnce();
});

it.each([
  [outbound, 'Mar 6', ['2030-03-06', '2030-03-09']],
  [inbound, 'Mar 10', ['2030-03-05', '2030-03-10']],
])('searches once for another day chosen on %s, and returns to the day before on the way back', async (way, day, dates) => {
  const { visit, press, text, asked } = await start();
  const router = TestBed.inject(Router);
  router.setUpLocationChangeListener();
  await visit(way + address);
  await press(day);
  expect(asked()).toEqual([['2030-03-05', '2030-03-09'], dates]);
  expect(router.parseUrl(router.url).queryParams).toMatchObject({ origin: 'BOS', beginDate: dates[0], endDate: dates[1] });
  // A login leads back to this page without the address's parameters.
  expect(await onDevice()).toMatchObject({ beginDate: dates[0], endDate: dates[1] });

  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(asked()).toHaveLength(3));
  expect(asked().at(-1)).toEqual(['2030-03-05', '2030-03-09']);
  await vi.waitFor(() => expect(text()).toContain('Select Flight'));
});

/** Theo turns 13 on March 6, and Lily turns 2 on March 10. */
const [maya, theo, lily] = Object.entries({ maya: '1990-06-21', theo: '2017-03-06', lily: '2028-03-10' }).map(([id, birthdate]) => ({
  id,
  birthdate,
  firstName: id,
})) as [Profile, Profile, Profile];
const withGuests = (types: Record<string, number>, infantCount: number) => {
  const passengers = { types: Object.entries(types).map(([type, count]) => ({ type, count })) };
  return `&infantCount=${infantCount}&passengers=${JSON.stringify(passengers)}`;
};
const guestsOf = ({ passengers, infantCount }: AvailabilityRequest) =>
  [...passengers.types.map(({ type, count }) => `${count} ${type}`), `${infantCount} INFT`].join(' ');

it.each([
  { way: outbound, day: 'Mar 6', guests: '2 ADT 1 INFT', seated: ['maya', 'theo'], isOutgrown: false },
  { way: inbound, day: 'Mar 10', guests: '1 ADC 2 CHD 0 INFT', seated: ['maya', 'theo', 'lily'], isOutgrown: true },
])('counts the companions by their ages on the days when $day is chosen, and as before on the way back', async (chosen) => {
  const { visit, press, getAvailability, text } = await start();
  const searched = () => getAvailability.mock.calls.map(([request]) => guestsOf(request));
  const seated = () => tickedCompanions()!.map(({ id }) => id);
  TestBed.inject(Router).setUpLocationChangeListener();
  keepTickedCompanions([maya, theo]);
  keepTickedInfants([lily]);
  await visit(chosen.way + address + withGuests({ ADC: 1, CHD: 1 }, 1));
  await press(chosen.day);
  expect(searched()).toEqual(['1 ADC 1 CHD 1 INFT', chosen.guests]);
  expect(guestsOf((await onDevice())!)).toBe(chosen.guests);
  expect(seated()).toEqual(chosen.seated);
  const needsSeat = 'lily turns 2 before the way back and needs a seat.';
  await vi.waitFor(() => expect(text().includes(needsSeat)).toBe(chosen.isOutgrown));

  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(searched().slice(2)).toEqual(['1 ADC 1 CHD 1 INFT']));
  expect(seated()).toEqual(['maya', 'theo']);
  await vi.waitFor(() => expect(text()).not.toContain(needsSeat));
});

it('says nothing about a companion who was ticked for another trip than the one in the link', async () => {
  const { visit, text } = await start();
  keepTickedCompanions([maya, lily]);
  await visit(outbound + address.replace('03-09', '03-12') + withGuests({ ADT: 1 }, 0));
  expect(text()).toContain('Select Flight');
  expect(text()).not.toContain('needs a seat');
});

it('counts a companion who has grown up since the days of an old link as an adult', async () => {
  const { visit, getAvailability } = await start();
  keepTickedCompanions([maya, { id: 'noah', birthdate: '2010-01-01' }]);
  await visit(`${outbound}?origin=BOS&destination=DEN&beginDate=2020-12-04${withGuests({ ADC: 1, CHD: 1 }, 0)}`);
  expect(guestsOf(getAvailability.mock.lastCall![0])).toBe('2 ADT 0 INFT');
});

it('stays on the day if a lap infant would have no adult on the chosen one', async () => {
  const { visit, press, asked, element } = await start();
  keepTickedCompanions([maya, theo]);
  await visit(outbound + address.replace('03-05', '03-06') + withGuests({ ADT: 2 }, 2));
  await press('Mar 5');
  await vi.waitFor(() => expect(document.querySelector('ion-modal')?.textContent).toContain('Invalid Guest'));
  expect(asked()).toEqual([['2030-03-06', '2030-03-09']]);
  expect(element().querySelector('[aria-current=date]')!.textContent).toContain('Mar 6');
});

it('returns to the day before also if a login has left the address without the search', async () => {
  const { visit, press, asked } = await start();
  TestBed.inject(Router).setUpLocationChangeListener();
  await keep(AppStorageKey.AvailabilityRequest, buildWithParams(Object.fromEntries(new URLSearchParams(address))));
  await visit(outbound);
  await press('Mar 6');
  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(asked()).toHaveLength(3));
  expect(asked()).toEqual([5, 6, 5].map((day) => [`2030-03-0${day}`, '2030-03-09']));
});

it('shows no day as sold out while its flights are still loading, even if the page is left in the meantime', async () => {
  const { visit, text, getAvailability } = await start();
  const page = await visit(inbound + address);
  page.ionViewWillLeave();
  getAvailability.mockReturnValue(NEVER);
  TestBed.inject(AvailabilityHelperService).resetValues();
  page.ionViewWillEnter();
  const shows = (part: string) => vi.waitFor(() => expect(text()).toContain(part));
  await shows('Loading...');
  page.ionViewWillLeave();
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(text()).toContain('Loading...');
});

it('tells screen readers how many flights a search has found', async () => {
  const { visit, press, element, getAvailability } = await start();
  const status = () => element().querySelector('.sr-only[role=status]')!;
  await visit(outbound + address);
  expect(status().textContent).toBe('2 Available Results');

  // A screen reader only announces a change in an element that stays.
  const before = status();
  getAvailability.mockReturnValue(of(anAvailability(out.slice(1), back)));
  await press('Mar 6');
  expect(status()).toBe(before);
  expect(before.textContent).toBe('1 Available Result');
});

it('explains why no return flight can be chosen on the day of arrival', async () => {
  const { visit, text, search, getAvailability } = await start();
  getAvailability.mockReturnValue(of(anAvailability(out, [{ ...back[0], departure: '2030-03-05T05:00:00' }])));
  await visit(outbound + address);
  search.outbound.choose(search.outbound.journeys()[0]);
  await visit(inbound + address);
  expect(text()).toContain('Your return flight must be after your selected departure flight.');
});

it('asks for the outbound flight first if somebody opens a copied link to the return flights', async () => {
  const { enter, asked } = await start();
  TestBed.inject(StorageService).removeItem(AppStorageKey.OutboundFlightKey);
  await enter(inbound + address);
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(outbound + address));
  expect(asked()).toEqual([]);
});

it('shows the outbound flight and the price so far beside the return flights, but no rules of a return flight chosen before', async () => {
  const { visit, text, search } = await start();
  await visit(outbound + address);
  expect(text()).not.toContain('Trip Total');
  const [[first], [home]] = [search.outbound.journeys(), search.inbound.journeys()];
  const availability = search.availability()!;
  search.outbound.choose(first, getSelectedFare({ availability, journey: first!, guests: 1 }, 'BZU'));
  search.inbound.choose(home, getSelectedFare({ availability, journey: home!, guests: 1 }, 'NO'));
  await visit(inbound + address);
  expect(text()).toMatch(/Trip Total · 1 Guest \$ ?205 ?\.00 Out: Tue, Mar 5 · \d+:\d\d [ap]m - \d+:\d\d [ap]m$/);
  expect(text()).not.toContain("can't change either flight");
});

it('says on the return page that the chosen outbound flight has become dearer, or that it is gone', async () => {
  const { visit, text, search, getAvailability, showNotification } = await start();
  await visit(outbound + address);
  const [journey] = search.outbound.journeys();
  search.outbound.choose(journey, getSelectedFare({ availability: search.availability()!, journey: journey!, guests: 1 }, 'BZU'));
  const dearer = out.map((flight) => ({ ...flight, branded: 295 }));
  getAvailability.mockReturnValueOnce(of(anAvailability(dearer, back)));
  const page = await visit(inbound + address);
  expect(text()).toContain('Your outbound flight now costs $405 instead of $205.');
  page.ionViewWillLeave();
  getAvailability.mockReturnValueOnce(of(anAvailability([out[1]!], back)));
  page.ionViewWillEnter();
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(outbound + address));
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(FLIGHT_GONE, expect.anything());
});

it.each([
  ['2020-12-04', '2020-12-11', [14, 21]],
  ['2020-12-04', '', [14, null]],
])('searches later flights for an old link from %s to %s, and says so once', async (beginDate, endDate, days) => {
  const { visit, asked, showNotification } = await start();
  const old = `?origin=BOS&destination=DEN&beginDate=${beginDate}&endDate=${endDate}`;
  const page = await visit(outbound + old);
  page.ionViewWillLeave();
  await visit(outbound + old);
  const expected = days.map((count) => count && dayjs().add(count, 'day').format(ISO_DATE_FORMAT));
  expect(asked()).toEqual([expected, expected]);
  expect(showNotification).toHaveBeenCalledOnce();
});

it('moves a return before the outbound flight to the same day', async () => {
  const { visit, asked } = await start();
  await visit(outbound + address.replace('03-09', '03-01'));
  expect(asked()).toEqual([['2030-03-05', '2030-03-05']]);
});

it('announces only once that a flight costs nothing but taxes', async () => {
  const { visit, press, getAvailability } = await start({ [FeatureFlag.TavroBirthday]: true });
  const announcements = () => document.querySelectorAll('booking-mobile-tavro-birthday-modal').length;
  const page = await visit(outbound + address);
  expect(announcements()).toBe(0);
  getAvailability.mockReturnValue(of(anAvailability([{ ...prices, noFlex: 0 }], back)));
  await press('Mar 6');
  await vi.waitFor(() => expect(announcements()).toBe(1));
  page.ionViewWillEnter();
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(announcements()).toBe(1);
});

it('remembers the referring site for a day', async () => {
  const { visit } = await start();
  await visit(`${outbound}${address}&kayakclickid=click-7`);
  const stored = await firstValueFrom(TestBed.inject(StorageService).getItem<ExternalReferral>(AppStorageKey.ExternalReferral));
  expect(stored).toMatchObject({ sid: 'click-7', externalReferralType: 'KAYAK' });
  expect(Math.round((Date.parse(stored!.expiry!) - Date.now()) / 3_600_000)).toBe(24);
});

it("shows the same trip after a login, which returns without the address's parameters", async () => {
  const { visit, asked } = await start();
  const page = await visit(outbound + address);
  page.ionViewWillLeave();
  await visit(outbound);
  expect(asked()).toEqual([
    ['2030-03-05', '2030-03-09'],
    ['2030-03-05', '2030-03-09'],
  ]);
});

it.each([
  ['stays in points after a reload, without the advert for a discount in dollars', address, PointsOnly],
  ['stays in points after a login', '', PointsOnly],
  ['starts a different search in dollars', address.replace('DEN', 'LAS'), MonetaryOnly],
])('%s', async (_, params, currency) => {
  const { visit, getAvailability, text } = await start();
  const search = inCurrency(
    buildWithParams({ origin: 'BOS', destination: 'DEN', beginDate: '2030-03-05', endDate: '2030-03-09' }),
    PointsOnly,
  );
  await keep(AppStorageKey.AvailabilityRequest, search);
  await visit(inbound + params);
  expect(getAvailability.mock.lastCall![0].filters?.loyalty).toBe(currency);
  expect(text().includes('SKY20')).toBe(currency === MonetaryOnly);
});

it('still knows the outbound flight, its bundle and the agreed price after a restart on the return page', async () => {
  const { visit, search } = await start();
  await keep(AppStorageKey.OutboundFlightKey, { journeyKey: 'noon', fareAvailabilityKey: 'old' });
  await keep(AppStorageKey.OutboundAgreedFare, { farePrice: 1, farePoints: 0, bundlePrice: 110 });
  await keep(AppStorageKey.OutboundBundleKey, 'BZU');
  await visit(inbound + address);
  expect(search.outbound.fare()).toEqual({ journeyKey: 'noon', fareAvailabilityKey: 'EZ noon' });
  expect(search.outbound.selectedFare()).toMatchObject({ bundleCode: 'BZU', bundlePrice: 110 });
  expect(search.outbound.priceRise()).not.toBeNull();
});
