import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of, switchMap } from 'rxjs';
import { getPaxCounts } from '../../core/guests/guest-counts';
import type { Profile } from '../../core/model/account';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey, StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { SearchRecord } from '../results/availability/search-record';
import { fitCompanions } from './guests/guest-selection';
import type { PastSearchEntry } from './past-searches';
import { addPastSearch, toPastSearchEntries } from './past-searches';

/** Keeps what was searched for, and puts a search into the address that shows its flights. */
@Injectable({ providedIn: 'root' })
export class SearchService {
  private readonly record = inject(SearchRecord);
  private readonly storage = inject(StorageService);
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);

  /** The address's parameters for the flights of a search, which are then loaded afresh. */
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

  /** Makes it the search that the following pages go by, and forgets the guests of the booking before. */
  persistSearchRequest(request: AvailabilityRequest): Observable<void> {
    return defer(() => {
      this.session.clearPassengerData();
      return forkJoin([
        this.record.keep(request),
        this.storage.setItem(AppStorageKey.InfantCount, request.infantCount ?? 0),
        this.recordPastSearch(request),
        this.keepFittingCompanions(request),
      ]);
    }).pipe(map(() => undefined));
  }

  /** The recent searches, the newest first. No search fails for want of them. */
  getPastSearches(): Observable<PastSearchEntry[]> {
    return this.readPastSearches().pipe(
      map(toPastSearchEntries),
      catchError(() => of([])),
    );
  }

  private recordPastSearch(request: AvailabilityRequest): Observable<void> {
    if (!request.origin || !request.destination) return of(undefined);
    return this.readPastSearches().pipe(
      switchMap((past) => this.storage.setItem(StorageKey.PastSearches, addPastSearch(past, request))),
      catchError(() => of(undefined)),
    );
  }

  /** Companions chosen for an earlier trip would count as guests of this one as soon as it is moved to another day. */
  private keepFittingCompanions(request: AvailabilityRequest): Observable<void> {
    const { adultCount, childCount } = getPaxCounts(request, null, request.beginDate);
    // An infant among them had a seat on that trip. Kept for one on a lap, it would count as a child, and take an adult's place.
    const guestCounts = { adultCount, childCount, infantCount: 0 };
    return defer(() => this.storage.getItem<Profile[]>(AppStorageKey.SelectedCompanions)).pipe(
      switchMap((selectedCompanions) => {
        if (!selectedCompanions?.length) return of(undefined);
        const trip = { first: request.beginDate, last: request.endDate ?? request.beginDate };
        const fitting = fitCompanions({ guestCounts, selectedCompanions }, trip);
        return this.storage.setItem(AppStorageKey.SelectedCompanions, fitting.selectedCompanions);
      }),
      catchError(() => of(undefined)),
    );
  }

  private readPastSearches() {
    return defer(() => this.storage.getItem<AvailabilityRequest[]>(StorageKey.PastSearches)).pipe(
      map((past) => (Array.isArray(past) ? past : [])),
    );
  }
}
