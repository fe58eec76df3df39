import { TestBed } from '@angular/core/testing';
import { firstValueFrom, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { getPaxCounts } from '../../core/guests/guest-counts';
import { keepTickedCompanions, keepTickedInfants, tickedCompanions, tickedInfants } from '../../core/guests/ticked-companions';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { StorageService } from '../../platform/storage/storage-service';
import { buildWithParams } from '../results/availability/build-with-params';
import { moveSearch } from './guests/move-search';
import { SearchService } from './search-service';

const search: AvailabilityRequest = {
  origin: 'BOS',
  destination: 'SAN',
  beginDate: '2099-06-11',
  endDate: null,
  passengers: { types: [{ type: 'ADT', count: 2 }] },
};

beforeEach(() => TestBed.configureTestingModule({ providers: new TestAirline().providers }));

it('passes all codes on to the results', () => {
  const codes = { currency: 'USD', sourceOrganization: 'ota', promotionCode: 'SKY20' };
  expect(buildWithParams(TestBed.inject(SearchService).getAvailability({ ...search, codes })).codes).toEqual(codes);
});

it('writes a search into the address in the format that the results read', () => {
  const service = TestBed.inject(SearchService);
  const plain = {
    origin: 'BOS',
    destination: 'SAN',
    beginDate: '2099-06-11',
    searchDestinationMacs: 'false',
    searchOriginMacs: 'false',
    passengers: '{"types":[{"type":"ADT","count":2}]}',
    infantCount: '0',
  };
  expect(service.getAvailability(search)).toEqual(plain);
  expect(service.getAvailability({ ...search, endDate: '2099-06-17', infantCount: 1, codes: { sourceOrganization: null } })).toEqual({
    ...plain,
    endDate: '2099-06-17',
    infantCount: '1',
  });
});

it('stores a search for the next pages, but only on subscription', async () => {
  const storage = TestBed.inject(StorageService);
  const service = TestBed.inject(SearchService);
  const kept = service.persistSearchRequest({ ...search, infantCount: 1 });
  expect(await firstValueFrom(storage.getItem('availabilityRequest'))).toBeNull();
  await firstValueFrom(kept);
  await firstValueFrom(service.persistSearchRequest({ ...search, destination: '' }));
  expect(await firstValueFrom(storage.getItem('availabilityRequest'))).toMatchObject({ destination: '' });
  expect(await firstValueFrom(storage.getItem('infantCount'))).toBe(0);
  expect(await firstValueFrom(service.getPastSearches())).toEqual([{ search: { ...search, infantCount: 1 }, passengerTotal: 3 }]);
});

it("searches even if the recent searches can't be read", async () => {
  vi.spyOn(TestBed.inject(StorageService), 'getItem').mockReturnValue(throwError(() => new Error('no storage')));
  const service = TestBed.inject(SearchService);
  await expect(firstValueFrom(service.persistSearchRequest(search))).resolves.toBeUndefined();
  expect(await firstValueFrom(service.getPastSearches())).toEqual([]);
});

it('keeps only as many companions as the new search has guests', async () => {
  const [maya, noah, priya] = ['maya', 'noah', 'priya'].map((id) => ({ id, birthdate: '1988-03-14' }));
  keepTickedCompanions([maya!, noah!, priya!]);
  await firstValueFrom(TestBed.inject(SearchService).persistSearchRequest(search));
  expect(tickedCompanions()).toEqual([maya, noah]);
});

it('counts a lap infant once when the search moves to another day, even if the infant had a seat on the previous trip', async () => {
  const companions = ['1988-03-14', '2098-03-14'].map((birthdate, id) => ({ id: `${id}`, birthdate }));
  keepTickedCompanions(companions);
  const withInfant = { ...search, infantCount: 1 };
  await firstValueFrom(TestBed.inject(SearchService).persistSearchRequest(withInfant));
  expect(getPaxCounts(withInfant, tickedCompanions(), withInfant.beginDate)).toEqual({ adultCount: 2, childCount: 0, infantCount: 1 });
});

it('sells a baby no seat after a look at a day on which a child with a seat is also under 2', async () => {
  const service = TestBed.inject(SearchService);
  const [maya, theo, lily] = ['1988-03-14', '2097-06-11', '2098-12-01'].map((birthdate, id) => ({ id: `${id}`, birthdate }));
  keepTickedCompanions([maya!, theo!]);
  keepTickedInfants([lily!]);
  const types = ['ADC', 'CHD'].map((type) => ({ type, count: 1 }));
  let moved: AvailabilityRequest = { ...search, passengers: { types }, infantCount: 1 };
  for (const beginDate of ['2099-06-10', '2099-06-11']) {
    moved = moveSearch(moved, { beginDate, endDate: null })!;
    await firstValueFrom(service.persistSearchRequest(moved));
    expect(moved).toMatchObject({ beginDate, passengers: { types }, infantCount: 1 });
    expect([tickedCompanions(), tickedInfants()]).toEqual([[maya, theo], [lily]]);
  }
});
