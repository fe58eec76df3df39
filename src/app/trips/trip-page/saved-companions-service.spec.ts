import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import type { Profile, User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { SavedCompanionsService } from './saved-companions-service';

const person = (firstName: string, lastName = 'Kline') => ({ firstName, lastName }) as Profile;

it('saves which of the member’s companions are on the trip, and keeps those of the next search', async () => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers] });
  const storage = TestBed.inject(StorageService);
  storage.setItem(AppStorageKey.SelectedCompanions, ['for the search']);
  TestBed.inject(StoreService).userSubject.next({ profile: person('Maya') } as User);
  const guests = ['Maya', 'Theo'].map((first) => ({ name: { first, last: 'Kline' } }));
  const companions = [person('Theo'), person('theo'), person('Theo', 'Klein'), person('Lily')];
  TestBed.inject(SavedCompanionsService).storeSelectedCompanionsOnBooking(aBooking({ guests }), companions);
  const stored = (key: AppStorageKey) => firstValueFrom(storage.getItem<unknown>(key));
  expect(await stored(AppStorageKey.AdjustSelectedCompanions)).toEqual([person('Theo'), person('Maya')]);
  expect(await stored(AppStorageKey.SelectedCompanions)).toEqual(['for the search']);
});
