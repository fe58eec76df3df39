/*
 * Runs the cache on top of the real `StorageService` to check reading, the migration from the old
 * store and the cleanup at the start. The last two begin when the service is created, so each test
 * fills the storage before it injects the service.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { OfflineCacheService } from './offline-cache-service';
import type { DeviceKey } from './storage-keys';
import { StorageService } from './storage-service';

const hoursAgo = (hours: number) => Date.now() - hours * 3_600_000;

it('opens a saved trip that has no hotel', async () => {
  const cache = TestBed.inject(OfflineCacheService);
  // Nobody subscribes, yet the write comes before the reads, because all of them wait in order for
  // the same migration promise.
  cache.setItem('my-trips-booking-cache-ABC123', { recordLocator: 'ABC123' });
  expect(await firstValueFrom(cache.getItem('my-trips-booking-cache-ABC123'))).toEqual({ recordLocator: 'ABC123' });
  expect(await firstValueFrom(cache.getItem('my-trips-hotel-cache-ABC123'))).toBeNull();
});

it('moves what an early version has kept, so that nothing comes back once it is removed', async () => {
  // In a browser, `Preferences.migrate()` copies entries whose key begins with `_cap_`.
  localStorage.setItem('_cap_pastSearches', '["BOS"]');
  const start = async () => {
    // New service instances stand for a new start of the app, while `localStorage` keeps its
    // content.
    const storage = TestBed.resetTestingModule().inject(StorageService);
    // The key doesn't matter: any read ends only after the migration.
    await firstValueFrom(TestBed.inject(OfflineCacheService).getItem('any'));
    return storage;
  };
  const storage = await start();
  expect(await firstValueFrom(storage.getItem('pastSearches'))).toEqual(['BOS']);
  await firstValueFrom(storage.removeItem('pastSearches'));
  expect(await firstValueFrom((await start()).getItem('pastSearches'))).toBeNull();
});

// The limit is 30 * 24 = 720 hours, so 721 is too old and 719 is not. A copy without a date stays,
// and a key without the cache prefix isn't considered.
it('removes only copies older than thirty days when it starts', async () => {
  const storage = TestBed.inject(StorageService);
  await Promise.all(
    Object.entries({
      _cache_old: { data: 1, date_modified: hoursAgo(721) },
      _cache_recent: { data: 2, date_modified: hoursAgo(719) },
      _cache_undated: { data: 3 },
      feature_flag_id: 'k3x9',
    }).map(([key, value]) => firstValueFrom(storage.setItem(key as DeviceKey, value))),
  );
  TestBed.inject(OfflineCacheService);
  await vi.waitFor(async () =>
    expect((await firstValueFrom(storage.getAllKeys())).sort()).toEqual(['_cache_recent', '_cache_undated', 'feature_flag_id']),
  );
});
