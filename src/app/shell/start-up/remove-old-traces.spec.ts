import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import { removeOldTraces } from './remove-old-traces';

const trip = '_cache_my-trips-booking-cache-ABC123';

afterEach(() => vi.restoreAllMocks());

it.each([
  ['a browser', false, ['pastSearches']],
  ['a phone', true, [trip, 'boardingPassCache', 'pastSearches']],
])('removes what earlier versions have left in %s, and nothing that is still read', async (_, isPhone, left) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
  const keys = [trip, 'boardingPassCache', 'adjustSelectedCompanions', 'selectedCompanions', 'appliedPromoCode', 'pastSearches'];
  for (const key of keys) await Preferences.set({ key, value: '[]' });
  sessionStorage.setItem(trip, '{}');
  await removeOldTraces();
  expect((await Preferences.keys()).keys.sort()).toEqual(left);
  expect(sessionStorage.getItem(trip)).toBe('{}');
});
