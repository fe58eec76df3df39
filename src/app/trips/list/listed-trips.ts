import type { Signal } from '@angular/core';
import { inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  forkJoin,
  map,
  merge,
  of,
  Subject,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { dateOf } from '../../core/model/time/calendar-day';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { OfflineCacheService } from '../../platform/storage/offline-cache-service';
import { MyTripsCacheKey } from '../../platform/storage/storage-keys';
import { pageVisits } from '../../ui/page/page-visits';
import { ChangedTripsNotice } from '../changed-flight/changed-trips-notice';
import { followResolutions } from '../changed-flight/follow-resolutions';
import { MyTripsCacheKeys } from '../trip/my-trips-cache-keys';
import { orSavedCopy } from '../trip/or-saved-copy';
import { TripCopies } from '../trip/trip-copies';
import { listedCopy } from './listed-copy';
import { MyTripsService } from './my-trips-service';
import type { TripListItem, TripLists } from './transform-trips';

const NO_TRIPS: TripLists = { upcomingTrips: [], pastTrips: [] };

const startOf = ({ startDate }: TripListItem) => dateOf(startDate) ?? '';

/** The trips that a page lists. */
export interface ListedTrips {
  /** Null until the trips are loaded, and while nobody is signed in. */
  readonly lists: Signal<TripLists | null>;
  /** True during a load that the traveller has started. */
  readonly loading: Signal<boolean>;
  readonly hasFailed: Signal<boolean>;
  refresh(): void;
}

/**
 * Lists the signed-in member's trips. Reloads them at each visit, after each sign-in and when the traveller returns to the app, and keeps a
 * copy of the upcoming ones on the device. A failed load leaves the list and the copy as they are. If no list is on screen, the copy opens.
 * Offline it lists what is on the device, even if nobody is signed in.
 */
export function listTrips(isOffline: () => boolean): ListedTrips {
  const service = inject(MyTripsService);
  const notice = inject(ChangedTripsNotice);
  const cache = inject(OfflineCacheService);
  const copies = inject(TripCopies);
  const store = inject(StoreService);
  const orCopy = orSavedCopy();
  const message = failureMessage();
  const { entered$, left$, cameBack$ } = pageVisits();
  const wanted = new Subject<void>();
  const lists = signal<TripLists | null>(null);
  const loading = signal(false);
  const hasFailed = signal(false);

  const isSignedIn$ = store.authenticated$.pipe(
    filter((isSignedIn) => isSignedIn !== null),
    distinctUntilChanged(),
  );
  const readOwnCopy = () => cache.getItem<TripListItem[]>(MyTripsCacheKey.MyTripsCache);
  /** Trips that were opened by their code aren't on the member's list. */
  const readCopy = (): Observable<TripLists> =>
    forkJoin([readOwnCopy(), copies.readAll()]).pipe(
      map(([saved, opened]) => {
        const own = saved ?? [];
        const others = opened.map(listedCopy).filter(({ recordLocator }) => !own.some((trip) => trip.recordLocator === recordLocator));
        const upcomingTrips = [...own, ...others].sort((one, other) => startOf(one).localeCompare(startOf(other)));
        return { upcomingTrips, pastTrips: [] };
      }),
    );
  const readTrips = () =>
    service
      .tavroTrips()
      .pipe(tap(({ upcomingTrips }) => cache.setItem(MyTripsCacheKey.MyTripsCache, MyTripsCacheKeys.OverridePostcardURLs(upcomingTrips))));

  const load = <Lists extends TripLists>(read: () => Observable<Lists>) =>
    defer(() => {
      hasFailed.set(false);
      message.close();
      return read();
    }).pipe(
      tap((loaded) => lists.set(loaded)),
      catchError((failure: unknown) => {
        hasFailed.set(true);
        message.tell('Could not load your trips at this time.', { failure, timeout: 5000 });
        return EMPTY;
      }),
      finalize(() => loading.set(false)),
    );

  /** Without the member's own list, a trip that was opened by its code would look like all that the member has. */
  const isSaved = () =>
    lists() ? of(false) : forkJoin([readOwnCopy(), readCopy()]).pipe(map(([own, { upcomingTrips }]) => !!own && upcomingTrips.length > 0));
  const loadAndTell = () =>
    load(() => orCopy(readTrips(), isSaved)).pipe(switchMap(({ openCases }) => notice.handleChangedTrips(openCases)));
  const visit = (): Observable<unknown> =>
    isOffline() ? load(readCopy) : isSignedIn$.pipe(switchMap((isSignedIn) => (isSignedIn ? loadAndTell() : EMPTY)));

  merge(entered$, cameBack$, wanted)
    .pipe(
      switchMap(() => visit().pipe(takeUntil(left$))),
      takeUntilDestroyed(),
    )
    .subscribe();

  merge(store.onLogOut$, isSignedIn$.pipe(filter((isSignedIn) => !isSignedIn && !isOffline())))
    .pipe(takeUntilDestroyed())
    .subscribe(() => lists.set(isOffline() ? NO_TRIPS : null));

  const refresh = () => {
    loading.set(true);
    wanted.next();
  };
  followResolutions(() => loading.set(true), refresh);

  return {
    lists: lists.asReadonly(),
    loading: loading.asReadonly(),
    hasFailed: hasFailed.asReadonly(),
    refresh,
  };
}
