import { SecureStorage } from '@aparajita/capacitor-secure-storage';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import { forgetDeletedApp } from './secure-token-store';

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
