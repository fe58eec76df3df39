import { Location } from '@angular/common';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Params } from '@angular/router';
import { ActivatedRoute, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { BehaviorSubject, EMPTY, firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { recordEvents } from '../../../../testing/recorded-events';
import { shownText } from '../../../../testing/shown-text';
import { TestFlags } from '../../../../testing/test-flags';
import { keepTickedCompanions } from '../../../core/guests/ticked-companions';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { afterPaint } from '../../../ui/after-paint';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { SearchRecord } from '../../results/availability/search-record';
import { LowFareService } from '../../results/low-fares/low-fare-service';
import { FlexibleSearch } from './flexible-search';

const roundTrip = { origin: 'BOS', destination: 'DEN', beginDate: '2030-06-10', endDate: '2030-06-20' };
const days = { '2030-06-10': 79, '2030-06-12': 60.2, '2030-06-25': 99 };

async function show(params: Record<string, string>) {
  vi.stubEnv('TZ', 'America/New_York');
  vi.useFakeTimers({ now: new Date('2030-06-01T12:00:00-04:00'), toFake: ['Date'] });
  const loyaltyType = signal(LoyaltyFilter.MonetaryOnly);
  const search = {
    loyaltyType,
    isCardholderDiscount: signal(false),
    isLoading: signal(false),
    isLoadingAvailability: signal(false),
    stationInformation: signal({ BOS: { locationName: 'Boston' }, DEN: { locationName: 'Denver' } }),
    setUp: () => EMPTY,
  };
  const getLowFare: LowFareService['getLowFare'] = ({ origin, destination, beginDate }) => {
    const lowFareDateMarkets = Object.entries(days).map(([departureDate, fareAmount]) => ({
      departureDate,
      origin,
      destination,
      lowestFareAmount: { fareAmount, farePointAmount: Math.round(fareAmount * 150), taxesAndFeesAmount: 5.6 },
    }));
    return of({ data: { lowfare: { lowFareDateMarkets: beginDate < '2030-07' ? lowFareDateMarkets : [] } } });
  };
  const queryParams = new BehaviorSubject(params);
  const router = { navigate: vi.fn(), navigateByUrl: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      recordEvents().provider,
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      new TestFlags().provider,
      { provide: AvailabilityHelperService, useValue: search },
      { provide: LowFareService, useValue: { getLowFare } },
      { provide: ActivatedRoute, useValue: { queryParams } },
      { provide: Router, useValue: router },
      { provide: NotificationService, useValue: {} },
      { provide: BrowserService, useValue: {} },
    ],
  });
  await firstValueFrom(TestBed.inject(SearchRecord).kept());
  const fixture = TestBed.createComponent(FlexibleSearch);
  /** Fares are requested after the screen has been rendered. */
  const settle = async () => {
    await fixture.whenStable();
    await new Promise<void>(afterPaint);
    await fixture.whenStable();
  };
  await settle();
  const root = fixture.nativeElement as HTMLElement;
  const press = async (name: string, calendar = 0) => {
    const place = name.includes(',') ? root.querySelectorAll('ui-calendar')[calendar]! : root;
    const button = [...place.querySelectorAll('button')].find((each) => (each.ariaLabel ?? each.textContent).includes(name));
    button!.click();
    await settle();
  };
  const nameOf = (day: string) => root.querySelector(`[data-date="${day}"] button`)!.getAttribute('aria-label');
  const alerts = () => [...root.querySelectorAll('[role=alert]')].map((each) => each.textContent.trim());
  return { settle, root, press, nameOf, alerts, router, loyaltyType, queryParams };
}

it('names each day with its price in the current currency', async () => {
  const { settle, nameOf, loyaltyType } = await show(roundTrip);
  expect(nameOf('2030-06-10')).toBe('Monday, June 10, 2030, $85, depart date');
  expect(nameOf('2030-06-12')).toBe('Wednesday, June 12, 2030, $66, Best value');
  expect(nameOf('2030-06-11')).toBe('Tuesday, June 11, 2030, unavailable');
  loyaltyType.set(LoyaltyFilter.PointsOnly);
  await settle();
  expect(nameOf('2030-06-10')).toBe('Monday, June 10, 2030, 11,850 points, plus $6, depart date');
});

it('asks for missing days one at a time, then continues with the chosen ones', async () => {
  const { root, press, alerts, router } = await show({ ...roundTrip, beginDate: '2030-05-01', endDate: '2030-05-02' });
  await press('Continue');
  expect(alerts()).toEqual(['Select a Depart Date']);
  await press('June 12,');
  expect(alerts()).toEqual([]);
  await press('Continue');
  expect(alerts()).toEqual(['Select a Return Date']);
  await press('June 11,', 1);
  expect(alerts(), 'nothing is sold that day').toEqual(['Select a Return Date']);
  await press('June 25,', 1);
  expect(shownText(root.querySelector('shared-flexible-search-footer')!)).toContain(
    'Depart: June 12 Starting at $66 Return: June 25 Starting at $105',
  );
  expect(router.navigate).not.toHaveBeenCalled();
  await press('Continue');
  const queryParams = expect.objectContaining({ origin: 'BOS', beginDate: '2030-06-12', endDate: '2030-06-25' }) as object;
  await vi.waitFor(() => expect(router.navigate).toHaveBeenCalledOnce());
  expect(router.navigate).toHaveBeenCalledWith(['/tabs/booking/availability/outbound'], { queryParams });
  expect(TestBed.inject(Location).path(), 'for whoever comes back').toMatch(/beginDate=2030-06-12&endDate=2030-06-25/);
});

it('counts the companions by their ages on the chosen days, unless a lap infant would have no adult', async () => {
  const aDay = { ...roundTrip, endDate: '', beginDate: '2030-06-12', passengers: '{"types":[{"type":"ADT","count":2}]}' };
  const { settle, press, router, queryParams } = await show({ ...aDay, infantCount: '2' });
  // Theo turns 13 on June 12.
  keepTickedCompanions([
    { id: 'maya', birthdate: '1990-06-21' },
    { id: 'theo', birthdate: '2017-06-12' },
  ]);
  await press('June 10,');
  await press('Continue');
  await vi.waitFor(() => expect(document.querySelector('ion-modal')?.textContent).toContain('Invalid Guest'));
  expect(router.navigate).not.toHaveBeenCalled();

  queryParams.next({ ...aDay, infantCount: '1' });
  await settle();
  await press('June 10,');
  await press('Continue');
  await vi.waitFor(() => expect(router.navigate).toHaveBeenCalledOnce());
  const { queryParams: found } = router.navigate.mock.lastCall![1] as { queryParams: Params };
  expect(found).toMatchObject({ passengers: '{"types":[{"count":1,"type":"ADC"},{"count":1,"type":"CHD"}]}', infantCount: '1' });
});

it('shows no price for a chosen day without a fare, but still leads to its flights', async () => {
  const { root, press, router } = await show({ ...roundTrip, beginDate: '2030-06-11', endDate: '' });
  expect(root.querySelectorAll('ui-calendar')).toHaveLength(1);
  expect(shownText(root.querySelector('shared-flexible-search-footer')!)).toContain('Depart: June 11 No fares found');
  await press('Continue');
  await vi.waitFor(() => expect(router.navigate.mock.calls[0]?.[1]).toMatchObject({ queryParams: { beginDate: '2030-06-11' } }));
});

it('starts over when the address contains another search', async () => {
  const { settle, press, nameOf, queryParams } = await show(roundTrip);
  await press('Next month');
  queryParams.next({ ...roundTrip, beginDate: '2030-06-12' });
  await settle();
  expect(nameOf('2030-06-12')).toContain('depart date');
});

it('returns to the search form when the address contains no search', async () => {
  const { root, router } = await show({ origin: 'BOS' });
  expect(router.navigateByUrl).toHaveBeenCalledExactlyOnceWith('/tabs/booking', { replaceUrl: true });
  expect(root.querySelector('ui-calendar')).toBeNull();
});
