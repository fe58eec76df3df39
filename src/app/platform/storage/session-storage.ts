import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import type { DeviceKey, SessionKey } from './storage-keys';
import { keysIn, placeOf } from './storage-keys';

/**
 * A phone may close the app while the bank or another provider asks for a confirmation, and the session storage ends with the app. So a
 * phone also stores some entries on the device. The web view's own local storage isn't enough, because Android writes it to disk late.
 */
const outlivesApp = (key: string) => Capacitor.isNativePlatform() && placeOf(key) === 'session and phone';

/** Used if the browser stores nothing, because its owner has forbidden it or there is no space left. It is lost with the page. */
const memory = new Map<string, string>();

/** The text stored under a key in the web view's session. */
export function sessionText(key: string): string | null {
  const kept = memory.get(key);
  if (kept !== undefined) return kept;
  try {
    return sessionStorage.getItem(key);
  } catch {
    return null;
  }
}

export function keepSessionText(key: SessionKey | DeviceKey, text: string) {
  // If the device can't store it, it lasts as long as the session.
  if (outlivesApp(key)) Preferences.set({ key, value: text }).catch(() => undefined);
  memory.delete(key);
  try {
    sessionStorage.setItem(key, text);
  } catch {
    memory.set(key, text);
  }
}

export function removeSession(key: string) {
  if (outlivesApp(key)) Preferences.remove({ key }).catch(() => undefined);
  memory.delete(key);
  try {
    sessionStorage.removeItem(key);
  } catch {
    // Then there is nothing to remove.
  }
}

export function sessionKeys(): string[] {
  try {
    return [...memory.keys(), ...Object.keys(sessionStorage)];
  } catch {
    return [...memory.keys()];
  }
}

/** The value stored under a key in the web view's session, or null if it is missing or unreadable. */
export function readSession<T>(key: string): T | null {
  try {
    return JSON.parse(sessionText(key) ?? 'null') as T | null;
  } catch {
    return null;
  }
}

export const writeSession = (key: SessionKey, value: unknown) => keepSessionText(key, JSON.stringify(value));

/** Puts back what the session has lost because the phone has closed the app. Must end before anything reads the session. */
export async function restoreLostSession() {
  const lost = keysIn('session and phone').filter((key) => outlivesApp(key) && sessionText(key) === null);
  await Promise.all(
    lost.map(async (key) => {
      const { value } = await Preferences.get({ key }).catch(() => ({ value: null }));
      if (value !== null) keepSessionText(key, value);
    }),
  );
}
