import { Injectable } from '@angular/core';
import { SecureStorage } from '@aparajita/capacitor-secure-storage';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import type { Observable } from 'rxjs';
import { of } from 'rxjs';
import type { DeviceKey } from '../../platform/storage/storage-keys';
import { begun } from '../../platform/storage/storage-service';

const INSTALLED: DeviceKey = 'installed';

/**
 * An iPhone deletes the app's data with the app, but not its credentials. Without any data, the app has just been installed, so this
 * removes the credentials of whoever used it before. Must end before anything reads them.
 */
export async function forgetDeletedApp() {
  if (!Capacitor.isNativePlatform()) return;
  try {
    const { keys } = await Preferences.keys();
    if (keys.length) return;
    await SecureStorage.clear(false);
    await Preferences.set({ key: INSTALLED, value: 'true' });
  } catch (error) {
    console.warn('The credentials of an earlier installation could not be removed.', error);
  }
}

/**
 * Keeps tokens in the phone's own store for credentials, or in local storage in a browser, which has nothing better. Tokens that the device
 * refuses, because a browser's storage is full for example, last as long as the page.
 */
@Injectable({ providedIn: 'root' })
export class SecureTokenStore {
  /** The tokens that the device hasn't stored, or not yet, as JSON. */
  private readonly memory = new Map<string, string>();

  constructor() {
    // All tabs of a browser share their tokens. If another tab replaces or removes them, nobody may use the ones that only this tab has.
    addEventListener('storage', ({ key }) => {
      if (!key || [...this.memory.keys()].some((own) => key.endsWith(own))) this.memory.clear();
    });
  }

  /** Returns null if there is no value or it can't be read, as after a move to another phone. */
  getItem<T>(key: string): Observable<T | null> {
    const kept = this.memory.get(key);
    if (kept) return of(JSON.parse(kept) as T);
    return begun(
      SecureStorage.get(key, false).then(
        (value) => (value || null) as T | null,
        (error: unknown) => {
          console.warn(`The stored credential "${key}" can't be read.`, error);
          return null;
        },
      ),
    );
  }

  /** Never fails, because the tokens also work without being stored. */
  setItem(key: string, value: object): Observable<void> {
    const text = JSON.stringify(value);
    this.memory.set(key, text);
    const forget = () => {
      if (this.memory.get(key) === text) this.memory.delete(key);
    };
    // An empty text replaces the outdated tokens. When another tab logs out, it removes that, and this tab hears of it.
    const clear = () => SecureStorage.set(key, '').catch(() => undefined);
    return begun(SecureStorage.set(key, value as Record<string, unknown>).then(forget, clear));
  }

  removeItem(key: string): Observable<boolean> {
    this.memory.delete(key);
    return begun(SecureStorage.remove(key));
  }

  getAllKeys(): Observable<string[]> {
    const stored = SecureStorage.keys().catch((): string[] => []);
    return begun(stored.then((keys) => [...new Set([...keys, ...this.memory.keys()])]));
  }
}
