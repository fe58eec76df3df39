import { Injectable } from '@angular/core';
import { SecureStorage } from '@aparajita/capacitor-secure-storage';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import type { Observable } from 'rxjs';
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

/** Keeps tokens in the phone's own store for credentials, or in local storage in a browser, which has nothing better. */
@Injectable({ providedIn: 'root' })
export class SecureTokenStore {
  /** Returns null if there is no value or it can't be read, as after a move to another phone. */
  getItem<T>(key: string): Observable<T | null> {
    return begun(
      SecureStorage.get(key, false).catch((error: unknown) => {
        console.warn(`The stored credential "${key}" can't be read.`, error);
        return null;
      }) as Promise<T | null>,
    );
  }

  setItem(key: string, value: object): Observable<void> {
    return begun(SecureStorage.set(key, value as Record<string, unknown>));
  }

  removeItem(key: string): Observable<boolean> {
    return begun(SecureStorage.remove(key));
  }

  getAllKeys(): Observable<string[]> {
    return begun(SecureStorage.keys().catch(() => []));
  }
}
