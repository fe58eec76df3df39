import { Injectable } from '@angular/core';
import { Preferences } from '@capacitor/preferences';
import type { Observable } from 'rxjs';
import { AsyncSubject, from } from 'rxjs';
import { keepSessionText, removeSession, sessionText } from './session-storage';
import { AppStorageKey } from './storage-keys';

/** The trip being chosen. Who compares flights in two tabs of a browser has two, and each tab finds its own again after a reload. */
const OF_ONE_TAB = new Set<string>([
  AppStorageKey.AvailabilityRequest,
  AppStorageKey.InfantCount,
  AppStorageKey.OutboundFlightKey,
  AppStorageKey.OutboundBundleKey,
  AppStorageKey.InboundFlightKey,
  AppStorageKey.InboundBundleKey,
]);

/**
 * Keeps values on the device beyond the end of the app.
 * The work starts with the call: whoever only writes needs no answer. What the device doesn't take is kept as long as the app runs.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly memory = new Map<string, string>();

  /** The value under the key; null when there is none or it can't be read. */
  getItem<T>(key: string): Observable<T | null> {
    const own = OF_ONE_TAB.has(key) ? sessionText(key) : null;
    const stored = Preferences.get({ key }).catch(() => ({ value: null }));
    return begun(stored.then(({ value }) => parse<T>(key, own ?? this.memory.get(key) ?? value)));
  }

  setItem(key: string, value: unknown): Observable<void> {
    const text = JSON.stringify(value ?? null);
    if (OF_ONE_TAB.has(key)) keepSessionText(key, text);
    this.memory.delete(key);
    return begun(Preferences.set({ key, value: text }).catch(() => void this.memory.set(key, text)));
  }

  removeItem(key: string): Observable<void> {
    if (OF_ONE_TAB.has(key)) removeSession(key);
    this.memory.delete(key);
    // What can't be reached isn't there.
    return begun(Preferences.remove({ key }).catch(() => undefined));
  }

  /** Empties the whole store, whoever wrote to it. */
  clear(): Observable<void> {
    for (const key of OF_ONE_TAB) removeSession(key);
    this.memory.clear();
    return begun(Preferences.clear());
  }

  getAllKeys(): Observable<string[]> {
    return begun(Preferences.keys().then(({ keys }) => keys));
  }
}

/** The result of work under way, for whoever asks. Unasked, a failure goes unheard. */
export function begun<T>(work: Promise<T>): Observable<T> {
  const result = new AsyncSubject<T>();
  from(work).subscribe(result);
  return result.asObservable();
}

function parse<T>(key: string, text: string | null): T | null {
  if (text === null) return null;
  try {
    return JSON.parse(text) as T;
  } catch {
    console.warn(`The stored value of "${key}" can't be read.`);
    return null;
  }
}
