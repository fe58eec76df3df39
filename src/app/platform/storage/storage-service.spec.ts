import { TestBed } from '@angular/core/testing';
import { Preferences } from '@capacitor/preferences';
import { firstValueFrom } from 'rxjs';
import { StorageService } from './storage-service';

it('gives back what was stored, though nobody waited for the write', async () => {
  const storage = TestBed.inject(StorageService);
  storage.setItem('primaryResources', { stations: { values: ['BOS'] } });
  expect(await firstValueFrom(storage.getItem('primaryResources'))).toEqual({ stations: { values: ['BOS'] } });
  storage.removeItem('primaryResources');
  expect(await firstValueFrom(storage.getItem('primaryResources'))).toBeNull();
});

it('reads null from a value that is no JSON, and says so', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await Preferences.set({ key: 'pastSearches', value: '[{"origin":' });
  expect(await firstValueFrom(TestBed.inject(StorageService).getItem('pastSearches'))).toBeNull();
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
});

it('keeps the flight chosen in this tab, whatever is chosen in another one', async () => {
  const storage = TestBed.inject(StorageService);
  storage.setItem('OUTBOUND_FLIGHT', { journeyKey: 'morning' });
  await Preferences.set({ key: 'OUTBOUND_FLIGHT', value: '{"journeyKey":"evening"}' });
  expect(await firstValueFrom(storage.getItem('OUTBOUND_FLIGHT'))).toEqual({ journeyKey: 'morning' });
  storage.removeItem('OUTBOUND_FLIGHT');
  expect(await firstValueFrom(storage.getItem('OUTBOUND_FLIGHT'))).toBeNull();
});
