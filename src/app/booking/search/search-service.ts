import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of, switchMap } from 'rxjs';
import { getPaxCounts } from '../../core/guests/guest-counts';
import { keepTickedCompanions, tickedCompanions } from '../../core/guests/ticked-companions';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { StoreService } from '../../core/state/store-service';
import { StationClock } from '../../core/stations/station-clock';
import { AppStorageKey, StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { SearchRecord } from '../results/availability/search-record';
import { fitCompanions } from './guests/guest-selection';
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
   * day.
   */
  private keepFittingCompanions(request: AvailabilityRequest) {
    const selectedCompanions = tickedCompanions();
    if (!selectedCompanions?.length) return;
    const { adultCount, childCount } = getPaxCounts(request, null, request.beginDate);
    // Drops infants, even if they had a seat on the earlier trip. On a lap, they would later count as children and take an adult's place.
    const guestCounts = { adultCount, childCount, infantCount: 0 };
    const trip = { first: request.beginDate, last: request.endDate ?? request.beginDate };
    keepTickedCompanions(fitCompanions({ guestCounts, selectedCompanions }, trip).selectedCompanions);
  }

  private readPastSearches() {
    return defer(() => this.storage.getItem<AvailabilityRequest[]>(StorageKey.PastSearches)).pipe(
      map((past) => (Array.isArray(past) ? past : [])),
    );
  }
}
