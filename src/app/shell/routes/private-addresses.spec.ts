import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, UrlHandlingStrategy } from '@angular/router';
import { lastNameFor } from '../../core/state/last-names';
import { PrivateAddresses } from './private-addresses';

const trip = '/tabs/my-trips/trip';

it.each([
  [`${trip}/AHEADX?lastName=Kline`, `${trip}/AHEADX`],
  [`${trip}/aheadx/Q3~1?lastName=Kline&tab=hotel#top`, `${trip}/aheadx/Q3~1?tab=hotel#top`],
  [`${trip}/AHEADX?lastName=Kline&lastName=Kline`, `${trip}/AHEADX`],
  ['/tabs/my-trips-offline/trip/AHEADX?lastName=Kline', '/tabs/my-trips-offline/trip/AHEADX'],
  [`${trip}/cancel/select-flights/AHEADX?lastName=Kline`, `${trip}/cancel/select-flights/AHEADX`],
  [`${trip}/modify/bags?recordLocator=AHEADX&lastName=Kline`, `${trip}/modify/bags?recordLocator=AHEADX`],
])('shows the address %s as %s, and remembers the name for the trip', async (asked, shown) => {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }]), { provide: UrlHandlingStrategy, useExisting: PrivateAddresses }],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl(asked);
  expect([router.url, TestBed.inject(Location).path(true), lastNameFor('AHEADX')]).toEqual([shown, shown, 'Kline']);
  // Back and a reload open the address without the name.
  await router.navigateByUrl('/');
  await router.navigateByUrl(shown);
  expect(lastNameFor('AHEADX')).toBe('Kline');
});
