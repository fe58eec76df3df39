/*
 * Checks how gateway results become suggestions, how a search sends its text and country, and
 * which analytics name a provider gets. The mapping cases call mapResults directly, while the
 * search case goes through a test airline that records the requests and can be told to fail.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { addressProviderDetail, AddressSearchService } from './address-search-service';

const town = { city: 'Cancun', state: 'Quintana Roo', zipcode: '77500', country: 'Mexico' };

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  return { airline, service: TestBed.inject(AddressSearchService) };
}

// Only the listed fields are compared. In the last case there is neither street nor name, so
// mapResults returns an empty list and the destructured suggestion is undefined.
it.each([
  [
    'a hotel with its street',
    { name: 'Casa Coral', address: '12 Playa', ...town },
    { name: 'Casa Coral', addressOne: '12 Playa', label: 'Casa Coral — 12 Playa, Cancun, Quintana Roo, 77500, Mexico' },
  ],
  [
    'a hotel without a street',
    { name: 'Casa Coral', city: 'Cancun' },
    { name: 'Casa Coral', addressOne: 'Casa Coral', label: 'Casa Coral, Cancun' },
  ],
  [
    'a street without repeating it as the name',
    { name: '12 Playa', address: '12 Playa' },
    { name: '', addressOne: '12 Playa', label: '12 Playa' },
  ],
  ['nothing for a town alone', { ...town }, undefined],
])('offers %s', (_, result, expected) => {
  const [suggestion] = start().service.mapResults([result]);
  if (expected) expect(suggestion).toMatchObject(expected);
  else expect(suggestion).toBeUndefined();
});

it('searches in the chosen country, and finds nothing when the search fails', async () => {
  const { airline, service } = start();
  // The spaces must not reach the request: ' coral ' is sent as query=coral.
  const found = await firstValueFrom(service.search(' coral ', 'MX'));
  expect(new Set(found.map(({ country }) => country))).toEqual(new Set(['Mexico']));
  const [call] = await airline.calls('api/address-search');
  expect(call?.url).toContain('query=coral&countryCode=MX');
  // The 503 ends in catchError, so the observable still emits a list and firstValueFrom doesn't
  // reject.
  await airline.trouble({ operation: 'api/address-search', status: 503 });
  expect(await firstValueFrom(service.search('coral'))).toEqual([]);
});

// Part of a name is enough and case doesn't matter: 'google_maps' contains 'google'.
it.each([
  ['Photon', 'photon_api'],
  ['google_maps', 'google_maps_api'],
  ['another', 'api_lookup'],
  [undefined, 'api_lookup'],
])('reports the provider %o as "%s"', (provider, detail) => {
  expect(addressProviderDetail(provider)).toBe(detail);
});
