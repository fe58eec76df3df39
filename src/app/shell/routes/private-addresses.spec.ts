import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, UrlHandlingStrategy } from '@angular/router';
import type { User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { PrivateAddresses } from './private-addresses';

const maya = { profile: { lastName: 'Kline' } } as User;

function start() {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }]), { provide: UrlHandlingStrategy, useExisting: PrivateAddresses }],
  });
  const [router, location, store] = [TestBed.inject(Router), TestBed.inject(Location), TestBed.inject(StoreService)];
  TestBed.inject(PrivateAddresses).follow(router);
  return { router, location, store };
}

it.each([
  ['/trip/AHEADX?lastName=Kline', '/trip/AHEADX'],
  ['/trip/AHEADX?lastName=kline%20&tab=hotel#top', '/trip/AHEADX?tab=hotel#top'],
  ['/trip/AHEADX?lastName=Bennett', '/trip/AHEADX?lastName=Bennett'],
  ['/trip/AHEADX', '/trip/AHEADX'],
])('shows a member the address %s as %s', async (asked, shown) => {
  const { router, location, store } = start();
  store.userSubject.next(maya);
  await router.navigateByUrl(asked);
  expect([router.url, location.path(true)]).toEqual([shown, shown]);
});

it('cleans the address that the app was opened with once the member is known, and leaves a guest’s as it is', async () => {
  const { router, location, store } = start();
  await router.navigateByUrl('/trip/AHEADX?lastName=Kline');
  expect(location.path()).toBe('/trip/AHEADX?lastName=Kline');
  store.userSubject.next(maya);
  await vi.waitFor(() => expect(location.path()).toBe('/trip/AHEADX'));
});
