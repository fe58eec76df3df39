import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, switchMap } from 'rxjs';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** The results of one search, with their status at the time. */
export interface RecentFlightStatusSearch {
  results: FlightStatusResult[];
  /** As ISO text. */
  timestamp: string;
}

const SEARCHES_LIMIT = 5;

const keyOf = ({ results }: RecentFlightStatusSearch) => results[0]?.journey.journeyKey;

/** Adds a search in front of the earlier ones, and replaces one that found the same. */
const addRecentSearch = (past: readonly RecentFlightStatusSearch[], search: RecentFlightStatusSearch) =>
  [search, ...past.filter((each) => keyOf(each) !== keyOf(search))].slice(0, SEARCHES_LIMIT);

/** Stores the results of recent flight searches on the device. */
@Injectable({ providedIn: 'root' })
export class RecentFlightSearches {
  private readonly storage = inject(StorageService);

  /** The newest first, without unreadable entries. */
  read(): Observable<RecentFlightStatusSearch[]> {
    return this.storage
      .getItem<RecentFlightStatusSearch[]>(AppStorageKey.RecentSearches)
      .pipe(map((stored) => (Array.isArray(stored) ? stored.filter((each) => Array.isArray(each.results) && keyOf(each)) : [])));
  }

  storeInRecentSearches(results: FlightStatusResult[]) {
    if (!results.length) return;
    const search = { results, timestamp: new Date().toISOString() };
    this.read()
      .pipe(switchMap((past) => this.storage.setItem(AppStorageKey.RecentSearches, addRecentSearch(past, search))))
      .subscribe(() => console.log('Recent searches updated.'));
  }
}
