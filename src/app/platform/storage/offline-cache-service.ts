import { inject, Injectable } from '@angular/core';
import { Preferences } from '@capacitor/preferences';
import type { Observable } from 'rxjs';
import { firstValueFrom, forkJoin, map, of, switchMap } from 'rxjs';
import { DAY } from '../../core/model/time/time-lengths';
import { CACHE_PREFIX } from './storage-keys';
import { begun, StorageService } from './storage-service';

interface CacheEntry<T> {
  data: T;
  /** Milliseconds since 1970. */
  date_modified?: number;
}

const CACHE_LIFETIME_MILLIS = 30 * DAY;

/** Keeps copies of services' answers for travellers without a network. Removes copies older than thirty days at the next start. */
@Injectable({ providedIn: 'root' })
export class OfflineCacheService {
  private readonly storage = inject(StorageService);
  /** Moves what an early version of the app kept in another store. If that fails, the copies in this store still work. */
  private readonly migration = Preferences.migrate()
    .then(() => Preferences.removeOld())
    .catch(() => undefined);

  constructor() {
    this.cleanCache().catch(() => {
      // Old copies do no harm until the next start.
    });
  }

  /** The copy with this key, or null if there is none. */
  getItem<T>(key: string): Observable<T | null> {
    return this.migrated(() => this.storage.getItem<CacheEntry<T>>(CACHE_PREFIX + key)).pipe(map((entry) => entry?.data ?? null));
  }

  /** All copies whose key begins with the prefix. */
  getAll<T>(prefix: string): Observable<T[]> {
    return this.migrated(() =>
      this.storage.getAllKeys().pipe(
        map((keys) => keys.filter((key) => key.startsWith(CACHE_PREFIX + prefix))),
        switchMap((keys) => (keys.length ? forkJoin(keys.map((key) => this.storage.getItem<CacheEntry<T>>(key))) : of([]))),
        map((entries) => entries.flatMap((entry) => (entry ? [entry.data] : []))),
      ),
    );
  }

  setItem(key: string, data: unknown): Observable<void> {
    const entry = { data, date_modified: Date.now() };
    return this.migrated(() => this.storage.setItem(`${CACHE_PREFIX}${key}`, entry));
  }

  removeItem(key: string): Observable<void> {
    return this.migrated(() => this.storage.removeItem(CACHE_PREFIX + key));
  }

  /** Removes every copy whose key begins with one of the prefixes. */
  removeAll(prefixes: readonly string[]): Observable<void> {
    return this.migrated(() =>
      begun(
        firstValueFrom(this.storage.getAllKeys()).then((keys) => {
          const gone = keys.filter((key) => prefixes.some((prefix) => key.startsWith(CACHE_PREFIX + prefix)));
          for (const key of gone) this.storage.removeItem(key);
        }),
      ),
    );
  }

  /** Clears the device's whole storage, not only the copies. */
  clear(): Observable<void> {
    return this.migrated(() => this.storage.clear());
  }

  private migrated<T>(step: () => Observable<T>): Observable<T> {
    return begun(this.migration.then(() => firstValueFrom(step())));
  }

  private async cleanCache() {
    const keys = await firstValueFrom(this.migrated(() => this.storage.getAllKeys()));
    for (const key of keys.filter((each) => each.startsWith(CACHE_PREFIX))) {
      const entry = await firstValueFrom(this.storage.getItem<CacheEntry<unknown>>(key));
      if (entry?.date_modified && Date.now() - entry.date_modified > CACHE_LIFETIME_MILLIS) this.storage.removeItem(key);
    }
  }
}
