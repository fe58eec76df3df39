import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of, switchMap } from 'rxjs';
import { keepTickedCompanions, keepTickedInfants } from '../../core/guests/ticked-companions';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { StoreService } from '../../core/state/store-service';
import { StationClock } from '../../core/stations/station-clock';
import { AppStorageKey, StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { SearchRecord } from '../results/availability/search-record';
import { lapInfantsOf } from './guests/guest-selection';
import { allTicked, guestsOfSearch, tripDaysOf } from './guests/move-search';
import type { PastSearchEntry } from './past-searches';
import { addPastSearch, toPastSearchEntries } from './past-searches';

/** Stores searches, and writes them into the address of their results. */
@Injectable({ providedIn: 'root' })
export class SearchService {
  private readonly record = inject(SearchRecord);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly clock = inject(StationClock);

  /** The address parameters for a search's results. Also clears the old results, so that new ones are loaded. */
  getAvailability({ codes, ...request }: AvailabilityRequest): Params {
    this.store.availabilitySubject.next(null);
    return {
      origin: request.origin,
      destination: request.destination,
      beginDate: request.beginDate,
      ...(request.endDate && { endDate: request.endDate }),
      searchDestinationMacs: String(!!request.searchDestinationMacs),
      searchOriginMacs: String(!!request.searchOriginMacs),
      passengers: JSON.stringify(request.passengers),
      infantCount: String(request.infantCount ?? 0),
      ...Object.fromEntries(Object.entries(codes ?? {}).filter(([, code]) => code)),
    };
  }

  /** Stores the search for the next pages. */
  persistSearchRequest(request: AvailabilityRequest): Observable<void> {
    return defer(() =>
      forkJoin([
        this.record.keep(request),
        this.storage.setItem(AppStorageKey.InfantCount, request.infantCount ?? 0),
        this.recordPastSearch(request),
      ]),
    ).pipe(map(() => this.keepFittingCompanions(request)));
  }

  /** The recent searches, latest first; empty if they can't be read. */
  getPastSearches(): Observable<PastSearchEntry[]> {
    return this.readPastSearches().pipe(
      map((past) => toPastSearchEntries(past, this.clock.today)),
      catchError(() => of([])),
    );
  }

  private recordPastSearch(request: AvailabilityRequest): Observable<void> {
    if (!request.origin || !request.destination) return of(undefined);
    return this.readPastSearches().pipe(
      switchMap((past) => this.storage.setItem(StorageKey.PastSearches, addPastSearch(past, request, this.clock.today))),
      catchError(() => of(undefined)),
    );
  }

  /**
   * Keeps only the companions who fit this search. Others from an earlier trip would be counted as guests once the search moves to another
   * day. By then, a lap infant may also have become a child with a seat, or the other way round.
   */
  keepFittingCompanions(request: AvailabilityRequest) {
    if (!allTicked().length) return;
    const fitting = guestsOfSearch(request);
    const infants = lapInfantsOf(fitting, tripDaysOf(request));
    keepTickedCompanions(fitting.selectedCompanions.filter((companion) => !infants.includes(companion)));
    keepTickedInfants(infants);
  }

  private readPastSearches() {
    return defer(() => this.storage.getItem<AvailabilityRequest[]>(StorageKey.PastSearches)).pipe(
      map((past) => (Array.isArray(past) ? past : [])),
    );
  }
}
