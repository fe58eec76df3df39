import { computed, inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { concatMap, map, of, startWith, Subject, switchMap, tap } from 'rxjs';
import type { Designator, Journey } from '../../core/model/booking/booking';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import type { BoardingPassCacheRecord, ShownPasses } from './boarding-pass';
import type { KnownFlights, KnownJourney } from './saved-pass-rules';
import { findAgain, isOfJourney, recordOf, savedRecordsOf, savedTripOf, validBoardingPass, withRecord } from './saved-pass-rules';

type Records = readonly BoardingPassCacheRecord[];

/** A journey with saved passes. */
export interface SavedFlight extends Designator {
  journeyKey: string;
  segments: Journey['segments'];
  recordLocator?: string | null;
}

const flightOf = ({ flightStatusResult: { journey }, boardingPasses }: BoardingPassCacheRecord): SavedFlight => ({
  ...journey.designator,
  journeyKey: journey.journeyKey,
  segments: journey.segments,
  recordLocator: boardingPasses.recordLocator,
});

/** Saves the passes of the traveller's next journeys on the device, for a gate without a connection. */
@Injectable({ providedIn: 'root' })
export class BoardingPassCacheService {
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly savedFlights = signal<readonly SavedFlight[]>([]);
  private readonly edits = new Subject<(saved: Records) => Records>();
  private readonly emptied = new Subject<void>();

  /** The journeys with saved passes, the next to leave first. */
  readonly flights = this.savedFlights.asReadonly();
  readonly cachedBoardingPassJourneyKeys = computed(() => this.flights().map(({ journeyKey }) => journeyKey));
  readonly hasCachedBoardingPass = computed(() => this.flights().length > 0);

  constructor() {
    // Runs one edit after another, or the second would overwrite what the first has saved.
    const edited$ = this.edits.pipe(concatMap((edit) => this.read().pipe(switchMap((saved) => this.keep(saved, edit(saved))))));
    this.emptied
      .pipe(
        startWith(undefined),
        switchMap(() => edited$),
      )
      .subscribe();
    this.loadCachedBoardingPasses();
    this.store.customerNumber$.subscribe((member) =>
      this.edits.next((saved) => saved.filter(({ customerNumber }) => !customerNumber || customerNumber === member)),
    );
  }

  /** Reads the saved passes, and drops those that are incomplete or expired. */
  loadCachedBoardingPasses() {
    this.edits.next((saved) => saved.filter((record) => savedTripOf(record) && validBoardingPass(record)));
  }

  refreshCachedBoardingPasses() {
    this.loadCachedBoardingPasses();
  }

  /**
   * The passes of this journey, or of the next one to leave if no key is given. If its `flights` are given, also finds passes that were saved
   * again under a newer key.
   */
  getCachedBoardingPass(
    journeyKey?: string,
    recordLocator?: string | null,
    flights: KnownFlights = {},
  ): Observable<BoardingPassCacheRecord | null> {
    return this.read().pipe(
      map((saved) => {
        const known = saved
          .filter((record) => savedTripOf(record)?.request.recordLocator === recordLocator)
          .map(({ flightStatusResult }) => flightStatusResult.journey);
        const key = journeyKey && (findAgain({ ...flights, journeyKey }, known)?.journeyKey ?? journeyKey);
        return saved.find((record) => !key || isOfJourney(record, { journeyKey: key }, recordLocator)) ?? null;
      }),
    );
  }

  /** The key under which the trip's passes for a journey are saved. It is an older one if the journey has a new time since. */
  savedKeyOf(journey: KnownJourney, recordLocator: string): string | undefined {
    const saved = this.flights().filter((flight) => flight.recordLocator === recordLocator);
    const known = saved.map(({ journeyKey, segments, ...designator }) => ({ journeyKey, segments, designator }));
    return findAgain(journey, known)?.journeyKey;
  }

  /** Saves the passes next to those of other journeys. `journeys` are all those of the booking. */
  cacheBoardingPasses(shown: ShownPasses, journeys: readonly KnownJourney[]) {
    const { statusPacks, journey } = shown.flightStatusResult;
    if (statusPacks[journey.journeyKey]?.status === FlightStatus.Past) return;
    const { boardingPasses, recordLocator } = shown.boardingPasses;
    // Nobody is checked in any more.
    if (!boardingPasses?.length) return this.forget(journey, recordLocator);
    const record = recordOf(shown, this.store.customerNumberSubject.value);
    this.edits.next((saved) => withRecord(saved, record, journeys));
  }

  /** Deletes the passes of a journey that are no longer valid, including those from before it got a new time or number. */
  forget({ journeyKey, designator }: KnownJourney, recordLocator?: string | null) {
    this.edits.next((saved) => saved.filter((record) => !isOfJourney(record, { journeyKey, designator }, recordLocator)));
  }

  /** Cancels a save in progress too, so that no pass remains after the traveller signs out. */
  deleteCachedBoardingPasses() {
    this.emptied.next();
    this.storage.removeItem(AppStorageKey.BoardingPassCache).subscribe(() => this.savedFlights.set([]));
  }

  private read(): Observable<Records> {
    return this.storage
      .getItem<BoardingPassCacheRecord | BoardingPassCacheRecord[]>(AppStorageKey.BoardingPassCache)
      .pipe(map((stored) => savedRecordsOf(stored)));
  }

  private keep(before: Records, after: Records): Observable<unknown> {
    const isSame = before.length === after.length && after.every((record, i) => record === before[i]);
    const key = AppStorageKey.BoardingPassCache;
    const kept$: Observable<unknown> = isSame ? of(null) : after.length ? this.storage.setItem(key, after) : this.storage.removeItem(key);
    return kept$.pipe(tap(() => this.savedFlights.set(after.filter(savedTripOf).map(flightOf))));
  }
}
