import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';
import type { Observable } from 'rxjs';
import { AsyncSubject, from } from 'rxjs';
import { keepSessionText, removeSession, sessionKeys, sessionText } from './session-storage';
import type { DeviceKey, Removal } from './storage-keys';
import { keysUntil, placeOf } from './storage-keys';

/**
 * Whether the value belongs to one browser tab and is gone with it. The trip in hand does, because each tab has its own session with the
 * airline, and travellers compare trips in two tabs. So do boarding passes and copies of trips, because the next person who uses the
 * browser must not find them. A phone keeps them all.
 */
export const isGoneWithTab = (key: string) => !Capacitor.isNativePlatform() && placeOf(key) === 'tab';

/**
 * Whether the tab keeps its own value beside the one that all tabs share. A new tab learns from the shared value who was last signed in,
 * and an older one may learn late that somebody else has signed in since.
 */
const isAlsoInTab = (key: string) => placeOf(key) === 'device and tab';

/**
 * Keeps values on the device after the app has closed. Each call starts its work at once, so callers that only write don't have to
 * subscribe. Values that the device can't store are kept while the app runs.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly memory = new Map<string, string>();

  /** The value stored under the key, or null if it is missing or unreadable. */
  getItem<T>(key: string): Observable<T | null> {
    const own = isAlsoInTab(key) || isGoneWithTab(key) ? sessionText(key) : null;
    const stored = isGoneWithTab(key) ? Promise.resolve({ value: null }) : Preferences.get({ key }).catch(() => ({ value: null }));
    return begun(stored.then(({ value }) => parse<T>(key, own ?? this.memory.get(key) ?? value)));
  }

  setItem(key: DeviceKey, value: unknown): Observable<void> {
    const text = JSON.stringify(value ?? null);
    if (isAlsoInTab(key) || isGoneWithTab(key)) keepSessionText(key, text);
    this.memory.delete(key);
    if (isGoneWithTab(key)) return begun(Promise.resolve());
    return begun(Preferences.set({ key, value: text }).catch(() => void this.memory.set(key, text)));
  }

  removeItem(key: string): Observable<void> {
    if (isAlsoInTab(key) || isGoneWithTab(key)) removeSession(key);
    this.memory.delete(key);
    // An entry that can't be reached counts as removed.
    return begun(Preferences.remove({ key }).catch(() => undefined));
  }

  /**
   * Removes everything that must not outlast the event, wherever it is kept. The services that store it may not have been used since the app
   * started. Only copies of trips are left to theirs (`TripCopies`), because their keys are computed.
   */
  removeAfter(event: Removal) {
    for (const key of keysUntil(event)) {
      if (placeOf(key)?.startsWith('session')) removeSession(key);
      else this.removeItem(key);
    }
  }

  /** Clears the whole store, including entries written by other code. */
  clear(): Observable<void> {
    for (const key of sessionKeys().filter((each) => isAlsoInTab(each) || isGoneWithTab(each))) removeSession(key);
    this.memory.clear();
    return begun(Preferences.clear());
  }

  getAllKeys(): Observable<string[]> {
    return begun(Preferences.keys().then(({ keys }) => [...keys, ...sessionKeys().filter(isGoneWithTab)]));
  }
}

/** The result of work that has already started. Without a subscriber, its failure is ignored. */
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
