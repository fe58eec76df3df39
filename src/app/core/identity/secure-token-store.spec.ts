import { SecureStorage } from '@aparajita/capacitor-secure-storage';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import { firstValueFrom } from 'rxjs';
import { forgetDeletedApp, SecureTokenStore } from './secure-token-store';

afterEach(() => vi.restoreAllMocks());

it.each([
  ['removes the tokens that a deleted app has left', true, false, null],
  ['keeps the tokens when the app starts again', true, true, 'token'],
  ['keeps the tokens in a browser', false, false, 'token'],
])('%s', async (_, isPhone, hasData, left) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
  if (hasData) await Preferences.set({ key: 'previousUrl', value: '"/"' });
  await SecureStorage.set('tokens', 'token');
  await forgetDeletedApp();
  expect(await SecureStorage.get('tokens')).toBe(left);
  await SecureStorage.set('tokens', 'token');
  await forgetDeletedApp();
  expect(await SecureStorage.get('tokens')).toBe('token');
});

it('keeps renewed tokens that the device refuses, until another tab logs out', async () => {
  const tokens = new SecureTokenStore();
  const read = () => firstValueFrom(tokens.getItem('tokens'));
  await firstValueFrom(tokens.setItem('tokens', { refreshToken: 'old' }));
  localStorage.setItem('photos', 'x'.repeat(5_000_000 - JSON.stringify(localStorage).length));
  await firstValueFrom(tokens.setItem('tokens', { refreshToken: 'new'.repeat(50) }));
  expect(await read()).toEqual({ refreshToken: 'new'.repeat(50) });
  // Another tab must not use the old token again, because that would end the session.
  expect(await firstValueFrom(new SecureTokenStore().getItem('tokens'))).toBeNull();

  const [key] = Object.keys(localStorage).filter((each) => each.endsWith('tokens'));
  localStorage.removeItem(key!);
  dispatchEvent(new StorageEvent('storage', { key }));
  expect(await read()).toBeNull();
});
