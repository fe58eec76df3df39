/*
 * Plays the end of an app or a tab by clearing `sessionStorage`, and checks what
 * `restoreLostSession` brings back from the device.
 */
import { Capacitor } from '@capacitor/core';
import { readSession, removeSession, restoreLostSession, writeSession } from './session-storage';
import { StorageKey } from './storage-keys';

afterEach(() => vi.restoreAllMocks());

/**
 * The first two are kept in 'session and phone', the last one only in 'session', so even a phone
 * can't restore it.
 */
const [paid, settlement, typed] = [StorageKey.PendingCommit, StorageKey.ChangeSettlement, StorageKey.PassengerForms] as const;

it.each([
  ['a phone has closed the app', true, ['sent', null, null]],
  ['a browser has closed the tab', false, [null, null, null]],
])('after %s, has what the next start must know, and nothing that was removed', async (_, isPhone, left) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
  for (const key of [paid, settlement, typed]) writeSession(key, 'sent');
  // On a phone this must also remove the device's copy, or the restore would bring the entry back.
  removeSession(settlement);
  sessionStorage.clear();
  await restoreLostSession();
  expect([paid, settlement, typed].map(readSession)).toEqual(left);
});

it('changes nothing that the session still has', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  writeSession(paid, 'earlier');
  // Bypasses `writeSession`, so that the device still has the earlier value while the session has
  // a later one.
  sessionStorage.setItem(paid, '"later"');
  await restoreLostSession();
  expect(readSession(paid)).toBe('later');
});
