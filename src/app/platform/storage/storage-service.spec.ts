/*
 * Checks that `StorageService` puts values where the table of keys says, and that they can be read
 * back when a write isn't awaited, the text is broken or the browser refuses to store.
 * `Preferences` writes to `localStorage` here, so the tests use it to play another tab, and the
 * two web storages to see where a value went.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import { firstValueFrom } from 'rxjs';
import { readSession, removeSession, writeSession } from './session-storage';
import { StorageService } from './storage-service';

it('returns a stored value even if nobody waited for the write', async () => {
  const storage = TestBed.inject(StorageService);
  // The result is ignored on purpose: the write must begin without a subscriber, and the read that
  // follows must already see it.
  storage.setItem('primaryResources', { stations: { values: ['BOS'] } });
  expect(await firstValueFrom(storage.getItem('primaryResources'))).toEqual({ stations: { values: ['BOS'] } });
  storage.removeItem('primaryResources');
  expect(await firstValueFrom(storage.getItem('primaryResources'))).toBeNull();
});

it('returns null for a value that is not JSON, and logs a warning', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await Preferences.set({ key: 'pastSearches', value: '[{"origin":' });
  expect(await firstValueFrom(TestBed.inject(StorageService).getItem('pastSearches'))).toBeNull();
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
});

// The place of this key is 'device and tab'. Writing directly to `Preferences` changes only the
// device's value, as another tab would: a tab without a value of its own reads that, but after
// `setItem` its own "maya" counts, not the later "noah".
it('tells a new tab who was last signed in, and an older one who was when it was last used', async () => {
  const storage = TestBed.inject(StorageService);
  const lastMember = () => firstValueFrom(storage.getItem('lastMember'));
  await Preferences.set({ key: 'lastMember', value: '"maya"' });
  expect(await lastMember()).toBe('maya');
  storage.setItem('lastMember', 'maya');
  await Preferences.set({ key: 'lastMember', value: '"noah"' });
  expect(await lastMember()).toBe('maya');
});

// The second key has no row of its own in `STORED`. It gets the place 'tab' from the prefix
// `_cache_`.
it.each(['boardingPassCache', '_cache_my-trips-booking-cache-ABC123', 'OUTBOUND_FLIGHT', 'SELECTED_EXPEDIA_HOTEL'] as const)(
  'keeps "%s" on a phone, but in a browser only in the tab',
  async (key) => {
    const storage = TestBed.inject(StorageService);
    storage.setItem(key, 1);
    expect([await firstValueFrom(storage.getItem(key)), await firstValueFrom(storage.getAllKeys())]).toEqual([1, [key]]);
    expect(localStorage).toHaveLength(0);
    storage.removeItem(key);
    expect([await firstValueFrom(storage.getItem(key)), sessionStorage.length]).toEqual([null, 0]);

    // From here on the same key belongs on the device, so `sessionStorage` must stay empty.
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    storage.setItem(key, 2);
    expect([await firstValueFrom(storage.getItem(key)), sessionStorage.length]).toEqual([2, 0]);
    vi.restoreAllMocks();
  },
);

it('keeps search and session while the app runs if the browser stores nothing', async () => {
  const refuse = () => {
    throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
  };
  // `localStorage` and `sessionStorage` share this prototype, so both refuse writes, while reading
  // and removing still work.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse);
  const storage = TestBed.inject(StorageService);
  // One key is kept on the device and the other in the tab, so both ways of storing need a
  // substitute.
  for (const key of ['pastSearches', 'OUTBOUND_FLIGHT'] as const) {
    storage.setItem(key, ['BOS']);
    expect(await firstValueFrom(storage.getItem(key))).toEqual(['BOS']);
    storage.removeItem(key);
    expect(await firstValueFrom(storage.getItem(key))).toBeNull();
  }
  writeSession('tavroSession', { expiry: 1 });
  expect(readSession('tavroSession')).toEqual({ expiry: 1 });

  vi.restoreAllMocks();
  // Once the browser stores again, the write must also drop the copy in memory. `sessionText`
  // looks there first and would go on returning the expiry 1.
  writeSession('tavroSession', { expiry: 2 });
  expect([readSession('tavroSession'), sessionStorage.getItem('tavroSession')]).toEqual([{ expiry: 2 }, '{"expiry":2}']);
  removeSession('tavroSession');
  expect(readSession('tavroSession')).toBeNull();
});
